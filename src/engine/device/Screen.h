#pragma once
#include "engine/base/Enumeration.h"
#include "engine/maths/Rect.h"
#include <span>
#include <string_view>

namespace engine {

// How the picture stands. `Automatic` can only be asked for.
ENUMERATION(ScreenTurn, Unknown, Portrait, UpsideDown, LandscapeLeft, LandscapeRight, Automatic)
// How the device is held.
ENUMERATION(DeviceTurn, Unknown, Portrait, UpsideDown, LandscapeLeft, LandscapeRight, FaceUp, FaceDown)

// The screen as the game sees it. Its size is known before the first frame, also without a display, and may change at
// any time. Touches, the safe area, dots per inch and cameras all count in its pixels.
namespace Screen {

int Width();
int Height();
inline Vector2 Size() { return Vector2(Width(), Height()); }
// Changes the size in which the 3D scene is drawn, never the window. It keeps its share when the window changes.
void SetResolution(int width, int height);

// What no notch covers, with its origin at the bottom left. The setting "notch" tries one.
Rect SafeArea();
float DotsPerInch(); // 0 when unknown

// On a desktop the window's shape decides, and asking for a turn turns nothing.
ScreenTurn Turn();
ScreenTurn WantedTurn();
void SetWantedTurn(ScreenTurn turn);
bool TurnAllowed(ScreenTurn turn); // while the wanted turn is automatic
void AllowTurn(ScreenTurn turn, bool allowed);
DeviceTurn HeldAs();

bool NeverSleeps();
void SetNeverSleeps(bool neverSleeps);
int TargetFrameRate(); // 0 or less: as fast as the display goes
void SetTargetFrameRate(int framesPerSecond);

std::span<const std::string_view> QualityLevels(); // the lowest first
int QualityLevel();
void SetQualityLevel(int index); // one that does not exist is ignored

}

}
