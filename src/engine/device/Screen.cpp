#include "engine/device/Screen.h"
#include "engine/base/Setting.h"
#include "engine/base/Shared.h"
#include "engine/device/Window.h"
#include "engine/maths/Scalar.h"
#include <algorithm>
#include <bitset>

namespace engine {
namespace {

Setting<Vector4> notch("notch", {}, "pixels of the window that are covered at the left, bottom, right and top");
Setting<float> dotsPerInch("dpi", 0, "dots per inch of the window; 0 for unknown");
Setting<DeviceTurn> heldAs("held-as", DeviceTurn::Unknown,
                           "how the device is held; Unknown follows the window's shape");

constexpr std::string_view qualityLevels[] = {"Low", "Medium", "High"};

struct ScreenState {
    Vector2 share{1}; // size of the 3D scene, as a fraction of the window's width and height
    ScreenTurn wantedTurn = ScreenTurn::Portrait;
    std::bitset<8> forbiddenTurns;
    bool neverSleeps = false;
    int targetFrameRate = 60;
    int qualityLevel = std::ssize(qualityLevels) - 1;
};

ScreenState& State() { return Shared<ScreenState>(); }

bool IsWide() { return Window::Width() > Window::Height(); }

}

int Screen::Width() { return std::max(1, RoundToInt(Window::Width() * State().share.x)); }
int Screen::Height() { return std::max(1, RoundToInt(Window::Height() * State().share.y)); }

void Screen::SetResolution(int width, int height) {
    if (width <= 0 || height <= 0) return;
    State().share = glm::min(Vector2(width, height) / Vector2(Window::Width(), Window::Height()), 1.0f);
}

Rect Screen::SafeArea() {
    const Vector4 covered = glm::max(notch(), 0.0f);
    const Vector2 min = glm::min(Vector2(covered.x, covered.y) * State().share, Size());
    return Rect::FromMinMax(min, glm::max(Size() - Vector2(covered.z, covered.w) * State().share, min));
}

float Screen::DotsPerInch() { return dotsPerInch() * State().share.x; }

ScreenTurn Screen::Turn() { return IsWide() ? ScreenTurn::LandscapeLeft : ScreenTurn::Portrait; }
ScreenTurn Screen::WantedTurn() { return State().wantedTurn; }
void Screen::SetWantedTurn(ScreenTurn turn) { State().wantedTurn = turn; }
bool Screen::TurnAllowed(ScreenTurn turn) { return !State().forbiddenTurns.test(int(turn)); }
void Screen::AllowTurn(ScreenTurn turn, bool allowed) { State().forbiddenTurns.set(int(turn), !allowed); }

DeviceTurn Screen::HeldAs() {
    if (heldAs() != DeviceTurn::Unknown) return heldAs();
    return IsWide() ? DeviceTurn::LandscapeLeft : DeviceTurn::Portrait;
}

bool Screen::NeverSleeps() { return State().neverSleeps; }
void Screen::SetNeverSleeps(bool neverSleeps) { State().neverSleeps = neverSleeps; }
int Screen::TargetFrameRate() { return State().targetFrameRate; }
void Screen::SetTargetFrameRate(int framesPerSecond) { State().targetFrameRate = framesPerSecond; }

std::span<const std::string_view> Screen::QualityLevels() { return qualityLevels; }
int Screen::QualityLevel() { return State().qualityLevel; }
void Screen::SetQualityLevel(int index) {
    if (index >= 0 && index < std::ssize(qualityLevels)) State().qualityLevel = index;
}

}
