/*
 * Builds, finds and removes the page's timelines. `mTracks` owns them through unique pointers, so
 * a `Track*` handed out stays valid when the list grows or shifts, and ends when its track is
 * removed. The lookups return null when nothing matches.
 */
#include "book_runtime/player/Page.h"
#include "book_runtime/player/Track.h"

Track* Page::LoadTrack(std::shared_ptr<Xml::Track> aData, int aIndex) {
    // A negative index appends; any other must lie between 0 and the number of tracks, and the new
    // one goes before it.
    const auto place = aIndex < 0 ? mTracks.end() : mTracks.begin() + aIndex;
    return mTracks.insert(place, std::make_unique<Track>(this, std::move(aData)))->get();
}

Track* Page::CreateTrack(Xml::TrackType aType) {
    const auto data = std::make_shared<Xml::Track>();
    data->type = static_cast<int>(aType);
    // The record joins the page's data first, then the track is built on that same record.
    mData->tracks.push_back(data);
    Track* track = LoadTrack(data, -1);
    EventTrackAdded();
    return track;
}

// The guid is ignored: all tracks look up their targets again.
void Page::ReloadTrack(std::string_view) {
    for (const auto& track : mTracks) track->LoadTarget();
}

// Takes out the last match, and raises the event even when there was none.
void Page::RemoveTrack(std::string_view aGuid) {
    const auto found = std::find_if(mTracks.rbegin(), mTracks.rend(),
                                    [&](const auto& track) { return track->GetGuid() == aGuid; });
    if (found != mTracks.rend()) mTracks.erase(std::next(found).base());
    EventTrackDeleted();
}

Track* Page::GetTrack(std::string_view aGuid) const {
    const auto found = std::find_if(mTracks.begin(), mTracks.end(),
                                    [&](const auto& track) { return track->GetGuid() == aGuid; });
    return found == mTracks.end() ? nullptr : found->get();
}

// If several tracks of that type share the layer, the first in the list is returned.
Track* Page::GetTrack(std::string_view aLayerGuid, Xml::TrackType aType) const {
    const auto found = std::find_if(mTracks.begin(), mTracks.end(), [&](const auto& track) {
        return track->GetData()->target == aLayerGuid && track->GetType() == aType;
    });
    return found == mTracks.end() ? nullptr : found->get();
}

bool Page::HasTrack(std::string_view aLayerGuid, Xml::TrackType aType) const {
    return GetTrack(aLayerGuid, aType) != nullptr;
}

Xml::Track* Page::GetTrackData(std::string_view aGuid) const {
    const Track* track = GetTrack(aGuid);
    return track ? track->GetData().get() : nullptr;
}
