/*
 * Gives the rest of the program one front for touches and the mouse. Questions about the present
 * state and incoming reports both go to the one PointerStream, while hit tests walk the drawn
 * graphics of CanvasOrder. The drag threshold is the only state kept here.
 */
#include "ui/Pointer.h"

#include "device/Device.h"
#include "scene/SceneObject.h"
#include "ui/CanvasOrder.h"
#include "ui/Graphic.h"
#include "ui/PointerStream.h"
#include "ui/RectTransform.h"

namespace {

int dragThreshold = 15;  // 2.4 mm on tablets, since children roll their fingers

using Report = PointerStream::Report;

bool IsHit(const DrawnGraphic& drawn, Vec2 position) {
    // The clip is tested besides the rectangle, so a part of a graphic that is cut off takes no
    // touch.
    return drawn.isBlocking && drawn.graphic->IsHit() && drawn.clip.Contains(position) &&
           drawn.graphic->GetRect().Contains(position);
}

}  // namespace

Vec2 Pointer::GetPosition() { return PointerStream::Get().GetPosition(); }
bool Pointer::IsDown() { return PointerStream::Get().IsDown(); }
bool Pointer::IsPressedNow() { return PointerStream::Get().IsPressedNow(); }
bool Pointer::IsReleasedNow() { return PointerStream::Get().IsReleasedNow(); }
bool Pointer::IsScrolledNow() { return PointerStream::Get().IsScrolledNow(); }
int Pointer::GetFingerCount() { return PointerStream::Get().GetFingerCount(); }

int Pointer::GetDragThreshold() { return dragThreshold; }
void Pointer::SetDragThreshold(int pixels) { dragThreshold = pixels; }

std::vector<SceneObject*> Pointer::FindHits(Vec2 position) {
    // On a screen 1080 high, a touch at 1080 is tested at 1079.5.
    if (position.y == Device::Get().screenSize.y) position.y -= 0.5f;  // no rectangle holds its top edge
    const auto& order = CanvasOrder::Get();
    std::vector<SceneObject*> hits;
    // Goes backwards through the drawing order, so what was drawn last, on top, comes first in the
    // result. An object with two graphics hit is listed twice.
    for (auto drawn = order.rbegin(); drawn != order.rend(); ++drawn) {
        if (IsHit(*drawn, position)) hits.push_back(&drawn->graphic->GetObject());
    }
    return hits;
}

void Pointer::AllowDoubleTap() { PointerStream::Get().ForgetClick(); }
void Pointer::DropClick() { PointerStream::Get().DropClick(); }

// The time is handed on as given, and may be absent.
void Pointer::Press(Vec2 position, int finger, std::optional<double> time) {
    PointerStream::Get().Add(
        {.kind = Report::Kind::Press, .finger = finger, .position = position, .time = time});
}
void Pointer::Move(Vec2 position, int finger) {
    PointerStream::Get().Add({Report::Kind::Move, finger, position});
}
// Carries no position, only the finger.
void Pointer::Release(int finger) { PointerStream::Get().Add({Report::Kind::Release, finger}); }
void Pointer::Scroll(Vec2 position, Vec2 steps) {
    // Scrolling is reported under the mouse's finger number.
    PointerStream::Get().Add({Report::Kind::Scroll, mouse, position, steps});
}
void Pointer::Cancel() { PointerStream::Get().Add({Report::Kind::Cancel}); }
