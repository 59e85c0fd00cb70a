#pragma once
#include "engine/base/Result.h"
#include <optional>
#include <string>

namespace engine {

struct FramePixels {
    int width = 0, height = 0;
    std::string rgba; // four bytes per pixel, the bottom row first
};

// The game's window, with an OpenGL ES 3.0 context. Without a window, frames are drawn only for screenshots, into an
// off-screen surface. In Stage::Drawing, the graphics code does this:
//   if (!Window::FrameIsDrawn()) return;
//   ... draw into Window::Framebuffer() ...
//   Window::Present();
namespace Window {

// The size of the window in pixels, at least 1 x 1. The user interface is drawn at this resolution. The 3D scene can
// have a lower resolution: see Screen::Width().
int Width();
int Height();
void SetSize(int width, int height);

// Opens a visible window. Must be called before anything is drawn. The window fits the desktop, unless a size was set.
Result<> Show();
bool Shown();
void SetIcon(const FramePixels& icon);     // does nothing without a window
void ShowMessage(const std::string& text); // opens its own window, and waits until the player has closed it

// Returns whether this frame must be drawn, for the window or for RequestPicture(). If true, the graphics context is
// open and current.
bool FrameIsDrawn();
// Returns whether the graphics context still exists. Destructors check this before they delete OpenGL objects, because
// the context deletes all its objects when it is destroyed.
bool HasContext();
// The framebuffer to bind in place of 0. Has colour, depth and stencil in the window's size.
unsigned Framebuffer();
// Ends the drawing of a frame. Stores the frame's pixels if RequestPicture was called, shows the frame in the window,
// and waits for the display.
void Present();

// Makes sure that the next frame is drawn, and keeps a screenshot of it for TakePicture().
void RequestPicture();
// Returns the screenshot that RequestPicture() has requested, but only once. Returns nothing if the frame could not be
// drawn.
std::optional<FramePixels> TakePicture();

// Passes the events of the window to Input and the World. Called by the Application before each frame.
void PollEvents();

}

}
