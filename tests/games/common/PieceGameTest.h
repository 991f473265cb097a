/*
 * Gives tests of movable pieces the layers they need and the gestures to drag them, with the page
 * paused or stopped in between. Positions given to Drag are in the same space as GetPosition.
 */
#pragma once

#include "games/common/GameTest.h"

// Games with layers of the page, each 100 pixels wide and high.
class PieceGameTest : public GameTest {
protected:
    // Further elements can go into more, such as a size for a layer that should be larger.
    static std::string Piece(const std::string& guid, int x, int y, const std::string& more = "") {
        return "<layer guid='" + guid + "' name='" + guid + "' type='1'><position x='" + std::to_string(x) +
               "' y='" + std::to_string(y) + "'/><resources><string>picture</string></resources>" +
               "<variables><Variable name='color' value='#FFFFFF'/></variables>" + more + "</layer>";
    }

    static void Drag(std::string_view piece, Vec2 to) {
        TakeUp(piece);
        Move(to);
        Release();
    }
    static void Drag(std::string_view piece, std::string_view to) { Drag(piece, Get(to).GetPosition()); }
    // Leaves the piece in the air.
    static void TakeUp(std::string_view piece) {
        const Vec2 start = Get(piece).GetPosition();
        Press(start);
        // The short move makes the press a drag before the piece heads for its goal.
        Move(start + Vec2{30, 0});
    }

    static void PauseAndResume() {
        Book::Instance->Pause();
        RunFrames(3);
        Book::Instance->Resume();
        RunFrames(1);
    }
    static void StopPage() {
        Book::Instance->GetCurrentPage()->Stop(false);
        // A result is handed on in the next frame, so it can be checked after this.
        RunFrames(1);
    }

    // Tests drop a piece here to miss the targets.
    static constexpr Vec2 nowhere{1024, 1400};
};

using Texts = std::vector<std::string>;
