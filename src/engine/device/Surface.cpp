#include "engine/device/Surface.h"
#include "engine/device/Signals.h"
#include "engine/maths/Scalar.h"
#include <GLES3/gl3.h>
#include <SDL.h>
#include <SDL_opengles2.h>
#include <algorithm>
#include <cstdlib>
#include <fmt/format.h>
#include <string_view>

namespace engine {
namespace {

constexpr const char* title = "Zolt Vrisk";
constexpr int leastSide = 320;

constexpr std::pair<SDL_GLattr, int> contextAttributes[] = {
    {SDL_GL_CONTEXT_PROFILE_MASK, SDL_GL_CONTEXT_PROFILE_ES},
    {SDL_GL_CONTEXT_MAJOR_VERSION, 3},
    {SDL_GL_CONTEXT_MINOR_VERSION, 0},
    {SDL_GL_RED_SIZE, 8},
    {SDL_GL_GREEN_SIZE, 8},
    {SDL_GL_BLUE_SIZE, 8},
    {SDL_GL_DEPTH_SIZE, 24},
    {SDL_GL_STENCIL_SIZE, 8},
};

// Returns whether this SDL driver can't show a window. If there is no display, SDL chooses such a driver without
// reporting an error.
bool ShowsNothing(std::string_view driver) { return driver == "offscreen" || driver == "dummy" || driver == "evdev"; }

// Returns the SDL drivers that may open a window. Null means all drivers. If XDG_RUNTIME_DIR is not set, Wayland is
// left out, because its library would print an error.
const char* DriversForWindow() { return std::getenv("XDG_RUNTIME_DIR") ? nullptr : "x11,kmsdrm,offscreen"; }

}

// Returns the scale from the user's desktop settings. On Wayland it is always 1, because the desktop itself enlarges
// the window.
float Surface::DesktopScale() {
    constexpr float usualDots = 96, largestScale = 4;
    // Switch XRandR off. With XRandR, SDL would calculate the DPI from the monitor's physical size, and ignore the
    // user's settings.
    SDL_SetHint(SDL_HINT_VIDEO_X11_XRANDR, "0");
    float dots = 0;
    const bool isKnown = SDL_VideoInit(DriversForWindow()) == 0 &&
                         SDL_GetCurrentVideoDriver() == std::string_view("x11") &&
                         SDL_GetDisplayDPI(0, nullptr, &dots, nullptr) == 0;
    SDL_VideoQuit();
    SDL_ResetHint(SDL_HINT_VIDEO_X11_XRANDR);
    return isKnown ? Clamp(dots / usualDots, 1, largestScale) : 1;
}

Result<std::unique_ptr<Surface>> Surface::StartDriver(Place place) {
    SDL_SetHint(SDL_HINT_NO_SIGNAL_HANDLERS, "1");
    SDL_SetHint(SDL_HINT_TOUCH_MOUSE_EVENTS, "0");
    SDL_SetHint(SDL_HINT_MOUSE_TOUCH_EVENTS, "0");
    SDL_SetHint(SDL_HINT_VIDEO_ALLOW_SCREENSAVER, "1");
    if (SDL_VideoInit(place == Place::OffScreen ? "offscreen" : DriversForWindow()) != 0)
        return Failure(SDL_GetError());
    std::unique_ptr<Surface> surface(new Surface(place));
    if (place == Place::OnScreen && ShowsNothing(SDL_GetCurrentVideoDriver())) return Failure("there is no display");
    return surface;
}

Surface::~Surface() {
    if (m_context) SDL_GL_DeleteContext(m_context);
    if (m_window) SDL_DestroyWindow(m_window);
    SDL_VideoQuit();
}

int Surface::DesktopHeight() const {
    SDL_Rect usable{};
    return SDL_GetDisplayUsableBounds(0, &usable) == 0 ? usable.h * 9 / 10 : 0;
}

Result<> Surface::Open(int width, int height) {
    for (const auto& [attribute, value] : contextAttributes) SDL_GL_SetAttribute(attribute, value);
    const bool seen = m_place == Place::OnScreen;
    m_window = SDL_CreateWindow(title, SDL_WINDOWPOS_CENTERED, SDL_WINDOWPOS_CENTERED, seen ? width : 1,
                                seen ? height : 1, SDL_WINDOW_OPENGL | SDL_WINDOW_RESIZABLE | SDL_WINDOW_ALLOW_HIGHDPI);
    if (m_window) m_context = SDL_GL_CreateContext(m_window);
    if (!m_context) return Failure(fmt::format("the graphics driver can't start OpenGL ES 3.0: {}", SDL_GetError()));
    // Some drivers give the window an sRGB buffer without being asked. OpenGL ES would then brighten all colours.
    if (SDL_GL_ExtensionSupported("GL_EXT_sRGB_write_control")) glDisable(GL_FRAMEBUFFER_SRGB_EXT);

    if (seen) {
        SDL_SetWindowMinimumSize(m_window, std::min(width, leastSide), std::min(height, leastSide));
        SDL_GL_SetSwapInterval(1);
        FollowWindow();
        return {};
    }
    glGenFramebuffers(1, &m_framebuffer);
    glGenRenderbuffers(1, &m_colour);
    glGenRenderbuffers(1, &m_depth);
    Resize(width, height);
    if (glCheckFramebufferStatus(GL_FRAMEBUFFER) != GL_FRAMEBUFFER_COMPLETE) return Failure("no buffer of that size");
    return {};
}

void Surface::Resize(int width, int height) {
    if (m_place == Place::OnScreen) {
        SDL_SetWindowSize(m_window, width, height);
        FollowWindow();
        return;
    }
    m_width = width;
    m_height = height;
    SizeBuffers();
}

void Surface::SizeBuffers() {
    glBindFramebuffer(GL_FRAMEBUFFER, m_framebuffer);
    const auto attach = [this](GLuint buffer, GLenum format, GLenum attachment) {
        glBindRenderbuffer(GL_RENDERBUFFER, buffer);
        glRenderbufferStorage(GL_RENDERBUFFER, format, m_width, m_height);
        glFramebufferRenderbuffer(GL_FRAMEBUFFER, attachment, GL_RENDERBUFFER, buffer);
    };
    attach(m_colour, GL_RGBA8, GL_COLOR_ATTACHMENT0);
    attach(m_depth, GL_DEPTH24_STENCIL8, GL_DEPTH_STENCIL_ATTACHMENT);
}

void Surface::FollowWindow() {
    SDL_GL_GetDrawableSize(m_window, &m_width, &m_height);
    m_width = std::max(m_width, 1);
    m_height = std::max(m_height, 1);
}

void Surface::SetIcon(const FramePixels& icon) {
    const int pitch = icon.width * 4;
    std::string topRowFirst;
    for (int row = icon.height - 1; row >= 0; --row) topRowFirst.append(icon.rgba, row * pitch, pitch);
    SDL_Surface* picture = SDL_CreateRGBSurfaceWithFormatFrom(topRowFirst.data(), icon.width, icon.height, 32, pitch,
                                                              SDL_PIXELFORMAT_RGBA32);
    SDL_SetWindowIcon(m_window, picture);
    SDL_FreeSurface(picture);
}

void Surface::ShowMessage(const std::string& text) {
    if (Signals::QuitAsked()) return;
    Signals::EndAtOnce();
    SDL_ShowSimpleMessageBox(SDL_MESSAGEBOX_ERROR, title, text.c_str(), nullptr);
}

FramePixels Surface::Read() const {
    FramePixels pixels{m_width, m_height, std::string(std::size_t(m_width) * m_height * 4, 0)};
    glBindFramebuffer(GL_FRAMEBUFFER, m_framebuffer);
    glReadPixels(0, 0, m_width, m_height, GL_RGBA, GL_UNSIGNED_BYTE, pixels.rgba.data());
    // Make the picture opaque: its alpha values are meaningless, because they are left over from blending.
    for (std::size_t alpha = 3; alpha < pixels.rgba.size(); alpha += 4) pixels.rgba[alpha] = '\xff';
    return pixels;
}

void Surface::Swap() {
    if (m_place == Place::OnScreen) SDL_GL_SwapWindow(m_window);
}

}
