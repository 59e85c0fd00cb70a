#include "engine/device/Window.h"
#include "engine/base/Shared.h"
#include "engine/device/Surface.h"
#include "engine/device/WindowEvents.h"
#include "engine/scene/World.h"
#include <algorithm>
#include <fmt/format.h>

namespace engine {
namespace {

struct WindowState : Tracked {
    bool HasContext() const { return surface && surface->IsOpen(); }

    bool StartDriver() {
        auto started = Surface::StartDriver(shown ? Surface::Place::OnScreen : Surface::Place::OffScreen);
        if (!started) return GiveUp(started.error());
        surface = std::move(*started);
        return true;
    }

    bool Open() {
        if (HasContext()) return true;
        if (hopeless || (!surface && !StartDriver())) return false;
        if (const Result<> opened = surface->Open(width, height); !opened) return GiveUp(opened.error());
        TakeSize();
        return true;
    }

    // Without a window there may still be pictures off screen. It is said past the log, which the game may have
    // silenced.
    bool GiveUp(std::string_view reason) {
        fmt::print(stderr, "The game runs on without {}: {}\n", shown ? "a window" : "drawing", reason);
        surface.reset();
        hopeless = !shown;
        shown = false;
        return false;
    }

    void TakeSize() {
        width = surface->Width();
        height = surface->Height();
    }

    void FitDesktop() {
        const int room = surface->DesktopHeight();
        if (sizeChosen || room <= 0 || room >= height) return;
        width = width * room / height;
        height = room;
    }

    void OnPause(bool isPaused) { hidden = isPaused; }

    int width = 720, height = 1280;
    bool sizeChosen = false, shown = false, hidden = false, hopeless = false, pictureWanted = false;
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
    state.sizeChosen = true;
    if (!state.HasContext()) return;
    state.surface->Resize(state.width, state.height);
    state.TakeSize();
}

void Window::Show() {
    WindowState& state = State();
    if (state.surface) return;
    state.shown = true;
    if (!state.StartDriver()) return;
    state.FitDesktop();
    World::OnPause().Add(Bind<&WindowState::OnPause>(&state));
}

bool Window::Shown() { return State().shown; }

bool Window::FrameIsDrawn() {
    WindowState& state = State();
    return (state.shown && !state.hidden && state.Open()) || (state.pictureWanted && state.Open());
}

bool Window::HasContext() {
    const WindowState* state = SharedIfMade<WindowState>();
    return state && state->HasContext();
}

unsigned Window::Framebuffer() { return HasContext() ? State().surface->Framebuffer() : 0; }

void Window::Present() {
    WindowState& state = State();
    if (!state.HasContext()) return;
    if (std::exchange(state.pictureWanted, false)) state.picture = state.surface->Read();
    state.surface->Swap();
}

void Window::RequestPicture() {
    State().pictureWanted = true;
    State().picture.reset();
}

std::optional<FramePixels> Window::TakePicture() {
    State().pictureWanted = false;
    return std::exchange(State().picture, std::nullopt);
}

void Window::PollEvents() {
    WindowState& state = State();
    if (!state.shown || !state.HasContext()) return;
    PassOnWindowEvents();
    state.surface->FollowWindow();
    state.TakeSize();
}

}
