#pragma once

#include "book_runtime/BookTest.h"
#include "games/common/BookStatistics.h"
#include "games/common/Game.h"

// Pages that carry games, open on the book screen, and the results that leave them.
class GameTest : public BookTest {
protected:
    GameTest() {
        BookStatistics::ResultSent().Add(mSubscriber, [this](const std::shared_ptr<GamePlayResult>& result) {
            results.push_back(result->ToString());
        });
    }
    ~GameTest() override { Scene::Clear(); }

    // The data may hold no characters that XML needs.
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
        return "<page><layers>" + layers + "</layers><gametype>" + type + "</gametype><gamedata>" + data +
               "</gamedata></page>";
    }

    static Vec2 GetCenter(const Component& component) { return component.GetRect().GetScreenRect().Center(); }

    std::vector<std::string> results;  // as they are logged

private:
    Subscriber mSubscriber;
};
