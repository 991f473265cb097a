#pragma once

#include <functional>
#include <memory>
#include <string>

// Shows what is playing in the desktop's media controls (MPRIS) for as long as it lives, and hears their
// keys. Without such a service it does nothing.
class MediaSession {
public:
    struct Track {
        std::string title;
        std::string author;
        float length = 0;       // seconds
        std::string coverFile;  // may be empty
    };
    // Called on the main loop.
    struct Player {
        std::function<void()> play;
        std::function<void()> pause;
        std::function<void(float seconds)> seek;
        std::function<float()> getPosition;
    };

    MediaSession(Track track, Player player);
    ~MediaSession();

    void SetTrack(Track track);
    void SetPlaying(bool isPlaying);
    void TellSeek();  // the position has jumped

private:
    class Service;
    std::unique_ptr<Service> mService;
};
