#pragma once
#include "engine/base/Enumeration.h"
#include "engine/maths/Rect.h"
#include <span>
#include <string_view>

namespace engine {

// The orientation of the picture. `Automatic` is only for SetWantedTurn: Turn() never returns it.
ENUMERATION(ScreenTurn, Unknown, Portrait, UpsideDown, LandscapeLeft, LandscapeRight, Automatic)
ENUMERATION(DeviceTurn, Unknown, Portrait, UpsideDown, LandscapeLeft, LandscapeRight, FaceUp, FaceDown)

// The game's screen. Sizes and positions are in pixels of the 3D scene, which can have a lower resolution than the
// window. The size can change at any time.
namespace Screen {

int Width();
int Height();
inline Vector2 Size() { return Vector2(Width(), Height()); }
// Sets the size in which the 3D scene is drawn. The window keeps its size. If the window is resized later, this size
// changes in proportion.
void SetResolution(int width, int height);

// The area that no notch covers. Its origin is at the bottom left. The setting "notch" simulates a notch.
Rect SafeArea();
float DotsPerInch(); // 0 if unknown

// The present orientation. On a desktop it follows from the shape of the window.
ScreenTurn Turn();
ScreenTurn WantedTurn();
// Sets the orientation that the game asks for. A desktop ignores it.
void SetWantedTurn(ScreenTurn turn);
bool TurnAllowed(ScreenTurn turn); // true if automatic rotation may choose this orientation
void AllowTurn(ScreenTurn turn, bool allowed);
DeviceTurn HeldAs();

bool NeverSleeps();
void SetNeverSleeps(bool neverSleeps);
int TargetFrameRate(); // 0 or less: as fast as the display
void SetTargetFrameRate(int framesPerSecond);

std::span<const std::string_view> QualityLevels(); // the lowest first
int QualityLevel();
void SetQualityLevel(int index); // an index that doesn't exist is ignored

}

}
