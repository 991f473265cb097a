#pragma once

#include "book_runtime/BookTest.h"
#include "book_runtime/game_base/BookStatistics.h"
#include "book_runtime/game_base/Game.h"

// Pages that carry games, open on the book screen, and the results that leave them.
class GameTest : public BookTest {
protected:
    GameTest() {
        BookStatistics::ResultSent().Add(mSubscriber, [this](const std::shared_ptr<GamePlayResult>& result) {
            results.push_back(result->ToString());
        });
    }
    ~GameTest() override { Scene::Clear(); }

    // The data may hold no characters that XML needs. It can name the sound "ding".
    template <class Kind = Game>
    Kind& OpenGame(const std::string& type, const std::string& data, const std::string& layers = "") {
        const Page& page = Open(WritePage(type, data, layers) + "<page/>");
        WaitForTouches();
        auto* game = dynamic_cast<Kind*>(page.GetGame());
        if (!game) throw std::runtime_error("no game " + type);
        return *game;
    }
    static std::string WritePage(const std::string& type, const std::string& data,
                                 const std::string& layers = "") {
        const std::string sounds =
            "<effects><effect><guid>ding</guid><resource>sound</resource></effect></effects>";
        return "<page><layers>" + layers + "</layers><gametype>" + type + "</gametype><gamedata>" + data +
               "</gamedata>" + sounds + "</page>";
    }

    // A layer of this type, in one of eight places side by side.
    static std::string WriteLayer(const std::string& guid, int type, int place,
                                  const std::string& more = "") {
        const std::string x = std::to_string(-875 + 250 * place);
        const std::string pictures =
            "<resources><string>picture</string><string>picture</string></resources>";
        return "<layer guid='" + guid + "' type='" + std::to_string(type) + "'><position x='" + x +
               "'/><size x='200' y='200'/>" + pictures + more + "</layer>";
    }
    static std::string WritePictures(const std::vector<std::string>& guids) {
        std::string layers;
        for (std::size_t i = 0; i < guids.size(); ++i) layers += WriteLayer(guids[i], 1, static_cast<int>(i));
        return layers;
    }
    // An animation of half a second that moves nothing, or fades out.
    static std::string WriteAnimation(const std::string& guid, bool fades = false) {
        const char* fading =
            "<properties><property type='103'><keys><key time='0' value='1'/>"
            "<key time='0.5' value='0'/></keys></property></properties>";
        return "<animations><animation><guid>" + guid + "</guid><length>0.5</length>" +
               (fades ? fading : "") + "</animation></animations>";
    }
    static std::string WriteFadingLayer(const std::string& guid, int place) {
        return WriteLayer(guid, 1, place,
                          "<variables><Variable name='color' value='#FFFFFF'/></variables>" +
                              WriteAnimation("leave", true));
    }

    static Vec2 GetCenter(const Component& component) { return component.GetRect().GetScreenRect().Center(); }

    std::vector<std::string> results;  // as they are logged

private:
    Subscriber mSubscriber;
};
