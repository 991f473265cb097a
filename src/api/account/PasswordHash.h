#pragma once

#include "base/Base64.h"
#include "base/Crypto.h"
#include "data_model/DatabaseItem.h"

// Passwords leave the program in this form only.
inline Model::Text ComputePasswordHash(const Model::Text& password) {
    return password ? Model::Text(ToHex(Crypto::GetMd5(*password))) : std::nullopt;
}
