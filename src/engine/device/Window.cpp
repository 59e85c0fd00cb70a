/*
 * Keeps the one WindowState behind the Window functions, with a surface that is either the visible
 * window from Show() or an off-screen one, opened when a picture is first wanted. Before a frame,
 * PollEvents takes in events and the current size, and decides whether a frame is due.
 * FrameIsDrawn then answers from that state, and Present stores a requested picture and swaps. The
 * width and height are a wish until a surface is open; from then on they are read back from it.
 */
#include "engine/device/Window.h"
#include "engine/base/Clock.h"
#include "engine/base/Shared.h"
#include "engine/device/Surface.h"
#include "engine/device/WindowEvents.h"
#include "engine/maths/Scalar.h"
#include "engine/scene/World.h"
#include <algorithm>
#include <cstdio>
#include <fmt/format.h>

namespace engine {
namespace {

struct WindowState : Tracked {
    bool HasContext() const { return surface && surface->IsOpen(); }

    Result<> Open(Surface::Place place) {
        const bool fitsDesktop = place == Surface::Place::OnScreen && !sizeChosen;
        const float scale = fitsDesktop ? Surface::DesktopScale() : 1;
        auto started = Surface::StartDriver(place);
        // Try a second time, because the X server may be restarting. It restarts when its last client disconnects, and
        // DesktopScale() has just disconnected.
        if (!started && fitsDesktop) started = Surface::StartDriver(place);
        if (!started) return Failure(started.error());
        if (fitsDesktop) FitDesktop(**started, scale);
        // The surface is stored only after it has opened, so a failure leaves no context behind.
        if (const Result<> opened = (*started)->Open(width, height); !opened) return opened;
        surface = std::move(*started);
        TakeSize();
        return {};
    }

    // Opens an off-screen surface, if there is no surface yet. Returns false if that is impossible.
    bool OpenOffScreen() {
        if (HasContext() || hopeless) return !hopeless;
        const Result<> opened = Open(Surface::Place::OffScreen);
        // Print to stderr, because the game may have disabled the log.
        if (!opened) std::fputs(fmt::format("The game runs on without drawing: {}\n", opened.error()).c_str(), stderr);
        // Remembers the failure, so that later frames neither try again nor repeat the message.
        hopeless = !opened;
        return !hopeless;
    }

    void TakeSize() {
        width = surface->Width();
        height = surface->Height();
    }

    // Scales the wished size, then shrinks it to the desktop's height in proportion. With scale
    // 1.5, 720 x 1280 becomes 1080 x 1920; if there is room for 1000, the result is 562 x 1000. A
    // room of 0 or less sets no limit.
    void FitDesktop(const Surface& desktop, float scale) {
        width = RoundToInt(width * scale);
        height = RoundToInt(height * scale);
        const int room = desktop.DesktopHeight();
        if (room <= 0 || room >= height) return;
        // Needs the old height, so it must come before the height is replaced.
        width = width * room / height;
        height = room;
    }

    // Decides whether the next frame is drawn. A window without focus gets only a few frames per second, because nobody
    // plays.
    void DecideOnDrawing() {
        constexpr double unfocusedPeriod = 0.3;
        // Without focus, a frame is due 0.3 s after the last one that was due, which makes about
        // three per second.
        isDue = focused || Clock::UnscaledTime() >= lastDue + unfocusedPeriod;
        if (isDue) lastDue = Clock::UnscaledTime();
    }

    void OnPause(bool isPaused) { hidden = isPaused; }
    void OnFocus(bool gained) { focused = gained; }

    int width = 720, height = 1280;
    bool sizeChosen = false, shown = false, hidden = false, hopeless = false, pictureWanted = false;
    bool focused = true, isDue = true; // isDue: the next frame should be drawn
    double lastDue = 0;
    std::unique_ptr<Surface> surface;
    std::optional<FramePixels> picture;
};

WindowState& State() { return Shared<WindowState>(); }

}

int Window::Width() { return State().width; }
int Window::Height() { return State().height; }

void Window::SetSize(int width, int height) {
    WindowState& state = State();
    state.width = std::max(width, 1);
    state.height = std::max(height, 1);
    // Keeps Open from fitting the window to the desktop. Before a surface is open, the size is
    // only stored for it.
    state.sizeChosen = true;
    if (!state.HasContext()) return;
    state.surface->Resize(state.width, state.height);
    state.TakeSize();
}

Result<> Window::Show() {
    WindowState& state = State();
    // An off-screen surface ends this too, without a window. That is why Show() must come before
    // any drawing.
    if (state.surface) return {};
    if (const Result<> opened = state.Open(Surface::Place::OnScreen); !opened) return opened;
    state.shown = true;
    // Reached only once, after the window has opened, so the handlers are not added twice.
    World::OnPause().Add(Bind<&WindowState::OnPause>(&state));
    World::OnFocus().Add(Bind<&WindowState::OnFocus>(&state));
    return {};
}

bool Window::Shown() { return State().shown; }

void Window::SetIcon(const FramePixels& icon) {
    if (Shown()) State().surface->SetIcon(icon);
}

void Window::ShowMessage(const std::string& text) { Surface::ShowMessage(text); }

bool Window::FrameIsDrawn() {
    WindowState& state = State();
    // A requested picture is drawn even if the window is hidden or no frame is due. OpenOffScreen
    // is asked only then, and simply agrees if the window's surface is open.
    return (state.shown && !state.hidden && state.isDue) || (state.pictureWanted && state.OpenOffScreen());
}

bool Window::HasContext() {
    const WindowState* state = SharedIfMade<WindowState>();
    return state && state->HasContext();
}

unsigned Window::Framebuffer() { return HasContext() ? State().surface->Framebuffer() : 0; }

void Window::Present() {
    WindowState& state = State();
    if (!state.HasContext()) return;
    // Must read before the swap, after which the contents of the back buffer are undefined. The
    // exchange ends the request, so one request gives one picture.
    if (std::exchange(state.pictureWanted, false)) state.picture = state.surface->Read();
    state.surface->Swap();
}

void Window::RequestPicture() {
    State().pictureWanted = true;
    // Drops an older picture, so that TakePicture can't mistake it for the new one.
    State().picture.reset();
}

std::optional<FramePixels> Window::TakePicture() {
    // A request that no frame has fulfilled by now lapses.
    State().pictureWanted = false;
    return std::exchange(State().picture, std::nullopt);
}

void Window::PollEvents() {
    WindowState& state = State();
    if (!state.shown || !state.HasContext()) return;
    // Events come first, because they can change the focus that DecideOnDrawing looks at. The size
    // is read last, after the surface has followed the window.
    PassOnWindowEvents();
    state.DecideOnDrawing();
    state.surface->FollowWindow();
    state.TakeSize();
}

}
