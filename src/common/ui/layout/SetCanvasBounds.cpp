/*
 * Moves the anchors of a screen inwards to keep its edges free. Each edge uses the larger of the
 * screen's own offset and the room requested for all screens, both in pixels. Handlers change the
 * shared request through their events, and RequestedRoom then tells every screen that has started
 * to run SetSafeArea again.
 */
#include "common/ui/layout/SetCanvasBounds.h"
#include "core/platform/QVCore.h"
#include "engine/device/Screen.h"
#include "engine/ui/Rectangle.h"
#include <algorithm>

REGISTER_TYPE(SetCanvasBounds);

namespace {

using Offsets = SetCanvasBounds::Offsets;

constexpr float topSafeAreaPercentage = 0.75f, bottomSafeAreaPercentage = 0.39f;

Offsets Larger(const Offsets& a, const Offsets& b) {
    return {std::max(a.top, b.top), std::max(a.bottom, b.bottom), std::max(a.left, b.left), std::max(a.right, b.right)};
}

// The margins that all screens must keep free, for example for the advert banner. Screens that are created later use
// them too.
struct RequestedRoom : Tracked {
    RequestedRoom() { World::During(Stage::Input, Bind<&RequestedRoom::WatchScreen>(this)); }

    // Requests only ever grow. An edge shrinks again only through Restore, which drops the
    // requests of all handlers at once.
    void Grow(Offsets request) {
        offsets = Larger(offsets, request);
        onChanged();
    }
    void Restore() {
        offsets = {};
        onChanged();
    }
    void WatchScreen() {
        // The anchors are shares of the screen size, so a new size makes them out of date even if
        // no offset has changed.
        if (Screen::Size() == screen) return;
        screen = Screen::Size();
        onChanged();
    }

    Offsets offsets;
    Vector2 screen = Screen::Size();
    Listeners<> onChanged;
};

}

void SetCanvasBounds::SetCanvasBoundHandler(ICanvasBoundsHandler& handler) {
    // Binds to the shared object and not to a screen, so a request made before a screen starts
    // still reaches it.
    handler.OnCanvasBoundsChanged.Add(Bind<&RequestedRoom::Grow>(&Shared<RequestedRoom>()));
    handler.OnRestoreInitialCanvasBounds.Add(Bind<&RequestedRoom::Restore>(&Shared<RequestedRoom>()));
}

void SetCanvasBounds::OnStart() {
    // Replaces the described top offset with the full distance: a height of 2400 and a safe area
    // up to 2300 give 100 pixels. SetOffsets would keep 75 of them.
    if (GetObject().Parent() && QVCore::DoesThisDeviceHaveATopNotch())
        m_topOffset = Screen::Height() - Screen::SafeArea().YMax();
    Shared<RequestedRoom>().onChanged.Add(Bind<&SetCanvasBounds::SetSafeArea>(this));
    SetSafeArea();
}

void SetCanvasBounds::SetSafeArea() {
    const Offsets insets =
        Larger({m_topOffset, m_bottomOffset, m_leftOffset, m_rightOffset}, Shared<RequestedRoom>().offsets);
    const Vector2 screen = Screen::Size();
    const Vector2 min = Vector2(insets.left, insets.bottom) / screen;
    // Anchors are measured from the bottom left: 100 pixels at the top of a screen 2000 high give
    // 1 - 100 / 2000 = 0.95.
    const Vector2 max = 1.0f - Vector2(insets.right, insets.top) / screen;
    Rectangle& zone = GetRectangle();
    if (zone.AnchorMin() != min || zone.AnchorMax() != max) zone.SetAnchors(min, max);
}

Offsets SetCanvasBounds::GetSafeAreaOffsets() const {
    const Rectangle& zone = GetRectangle();
    // The parent must have a rectangle. With a height of 1000 and an upper anchor of 0.95, the top
    // distance is 50.
    const Vector2 parent = zone.ParentRectangle()->Size();
    const Vector2 before = parent * zone.AnchorMin(), after = parent * (1.0f - zone.AnchorMax());
    return {.top = after.y, .bottom = before.y, .left = before.x, .right = after.x};
}

// Starts from the safe area and not from the previous offsets, so repeated calls don't add up. An
// edge without a notch keeps its offset.
void SetCanvasBounds::SetOffsets() {
    const Rect safe = Screen::SafeArea();
    if (QVCore::DoesThisDeviceHaveATopNotch())
        m_topOffset = Round((Screen::Height() - safe.YMax()) * topSafeAreaPercentage);
    if (QVCore::DoesThisDeviceHaveABottomNotch()) m_bottomOffset = Round(safe.y * bottomSafeAreaPercentage);
    SetSafeArea();
}
