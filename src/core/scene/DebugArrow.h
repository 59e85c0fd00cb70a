#pragma once
#include "core/Engine.h"

// Lines and arrows that show developers a way or a direction in the scene.
namespace Quovell::DebugArrow {

constexpr float DefaultArrowHeadLength = 0.25f, DefaultArrowHeadAngle = 35;

// For this frame, in development builds. A thickness of 1 is a fiftieth of a unit.
void DrawDebugLine(const Vector3& from, const Vector3& to, Colour colour, float thickness = 1);
void DrawDebugRay(const Vector3& position, const Vector3& direction, Colour colour,
                  float arrowHeadLength = DefaultArrowHeadLength, float arrowHeadAngle = DefaultArrowHeadAngle);
// The game has no view but its own, so a gizmo is the same arrow.
inline void DrawGizmo(const Vector3& position, const Vector3& direction, Colour colour,
                      float arrowHeadLength = DefaultArrowHeadLength, float arrowHeadAngle = DefaultArrowHeadAngle) {
    DrawDebugRay(position, direction, colour, arrowHeadLength, arrowHeadAngle);
}
// From the tip back to the end of one barb.
Vector3 GetArrowHeadDirection(const Vector3& direction, float arrowHeadAngle, float arrowHeadLength);

}
