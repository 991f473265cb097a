/*
 * Declares the upload of a user's claim for a playlist badge; either callback may be empty.
 */
#pragma once

#include "data_model/ErrorCode.h"
#include "data_model/results/ClaimPlaylistData.h"

namespace ClaimPlaylistBadgeEndpoint {

void ClaimPlaylists(const std::string& userId, const Model::ClaimPlaylistData& data,
                    const std::function<void()>& callback, const ErrorMessage& errorCallback);

}  // namespace ClaimPlaylistBadgeEndpoint
