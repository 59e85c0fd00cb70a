#pragma once
#include "engine/base/Result.h"
#include <optional>
#include <string>

namespace engine {

// A frame as it was drawn.
struct FramePixels {
    int width = 0, height = 0;
    std::string rgba; // four bytes a pixel, the bottom row first
};

// Where the picture goes: a window with an OpenGL ES 3.0 context, or a surface off screen. Off screen nothing is opened
// before the first frame that is drawn, so a run without a display and without pictures needs no graphics driver at
// all. Graphics does this in Stage::Drawing:
//   if (!Window::FrameIsDrawn()) return;
//   ... draw into Window::Framebuffer() ...
//   Window::Present();
namespace Window {

// Its own pixels, in which canvases are drawn. `Screen` has the same or fewer. At least 1 x 1.
int Width();
int Height();
void SetSize(int width, int height);

// Asks for a window that the player sees, before anything has been drawn. It fits the desktop unless a size was set.
Result<> Show();
bool Shown();
void SetIcon(const FramePixels& icon);     // does nothing without a window
void ShowMessage(const std::string& text); // in a window of its own, and waits until it has been read

// Whether this frame is drawn: the window is seen, or a picture was asked for. If so, the context is open and current.
// Where none can be had, that is said once and the answer is no.
bool FrameIsDrawn();
// For destructors that free names of the context: it goes with the world's shared state, and takes all its names along.
bool HasContext();
// What to bind in place of 0: colour, depth and stencil in the window's size, one sample a pixel.
unsigned Framebuffer();
// Ends the drawing of a frame: keeps the picture that was asked for, shows the frame, waits for the display.
void Present();

// Has the next frame drawn and kept. Afterwards it can be taken, once; none where nothing can be drawn.
void RequestPicture();
std::optional<FramePixels> TakePicture();

// For the application, before each frame: hands what has happened to the window on to `Input` and the world.
void PollEvents();

}

}
