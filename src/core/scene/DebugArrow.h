#pragma once
#include "core/Engine.h"

// Draws lines and arrows in the scene, to show developers paths and directions.
namespace Quovell::DebugArrow {

constexpr float DefaultArrowHeadLength = 0.25f, DefaultArrowHeadAngle = 35;

// Draws a line for one frame, in development builds only. A line with thickness 1 is 0.02 units wide.
void DrawDebugLine(const Vector3& from, const Vector3& to, Colour colour, float thickness = 1);
void DrawDebugRay(const Vector3& position, const Vector3& direction, Colour colour,
                  float arrowHeadLength = DefaultArrowHeadLength, float arrowHeadAngle = DefaultArrowHeadAngle);
inline void DrawGizmo(const Vector3& position, const Vector3& direction, Colour colour,
                      float arrowHeadLength = DefaultArrowHeadLength, float arrowHeadAngle = DefaultArrowHeadAngle) {
    DrawDebugRay(position, direction, colour, arrowHeadLength, arrowHeadAngle);
}
// Returns the vector from the tip of the arrow to the end of one line of its head.
Vector3 GetArrowHeadDirection(const Vector3& direction, float arrowHeadAngle, float arrowHeadLength);

}
