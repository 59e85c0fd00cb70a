#pragma once
#include "engine/base/Result.h"
#include "engine/device/Window.h"
#include <memory>

struct SDL_Window;

namespace engine {

// What the game draws into: a window or an off-screen buffer, with its OpenGL context. Only Window.cpp uses this class.
class Surface {
public:
    enum class Place { OnScreen, OffScreen };

    // The scale of the desktop: 1 at 96 dots per inch, 2 at 192. Must be called before StartDriver.
    static float DesktopScale();
    static Result<std::unique_ptr<Surface>> StartDriver(Place place);
    Surface(const Surface&) = delete;
    ~Surface();

    int DesktopHeight() const; // greatest height for a window on the desktop; 0 if unknown

    Result<> Open(int width, int height);
    bool IsOpen() const { return m_context; }
    void Resize(int width, int height);
    int Width() const { return m_width; }
    int Height() const { return m_height; }
    void FollowWindow(); // updates Width and Height after the player has resized the window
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
    // The OpenGL buffers of an off-screen surface. The game draws into these buffers and not into the surface's hidden
    // window, because the size of a hidden window can't be changed.
    unsigned m_framebuffer = 0, m_colour = 0, m_depth = 0;
};

}
