#pragma once
#include "engine/base/Result.h"
#include "engine/device/Window.h"
#include <memory>

struct SDL_Window;

namespace engine {

// A video driver, with at most one window and its graphics context. `Window` owns it.
class Surface {
public:
    enum class Place { OnScreen, OffScreen };

    // The desktop's scale: 2 at 192 dots an inch, 1 at 96. Must be called before StartDriver.
    static float DesktopScale();
    static Result<std::unique_ptr<Surface>> StartDriver(Place place);
    Surface(const Surface&) = delete;
    ~Surface();

    int DesktopHeight() const; // what a window may take of it; 0 when unknown

    Result<> Open(int width, int height);
    bool IsOpen() const { return m_context; }
    void Resize(int width, int height);
    int Width() const { return m_width; }
    int Height() const { return m_height; }
    void FollowWindow(); // takes over the size to which the player has dragged it
    void SetIcon(const FramePixels& icon);
    static void ShowMessage(const std::string& text);

    unsigned Framebuffer() const { return m_framebuffer; }
    FramePixels Read() const;
    void Swap();

private:
    explicit Surface(Place place) : m_place(place) {}
    void SizeBuffers();

    const Place m_place;
    SDL_Window* m_window = nullptr;
    void* m_context = nullptr;
    int m_width = 0, m_height = 0;
    // A window off screen cannot change its size, so there we draw into buffers of our own.
    unsigned m_framebuffer = 0, m_colour = 0, m_depth = 0;
};

}
