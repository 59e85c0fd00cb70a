#pragma once
#include "core/Engine.h"
#include "engine/device/Screen.h"
#include "engine/graphics/Camera.h"

// Converts fields of view between vertical and horizontal. Angles are radians, unless the name says degrees.
namespace CameraUtils {

inline constexpr float StandardAspectRatio = 9 / 16.0f;

inline float GetCurrentAspect() { return float(Screen::Width()) / Screen::Height(); }
inline bool IsNarrowAspect(float aspect) { return aspect < StandardAspectRatio; }
inline float GetUIAspect(const Camera& camera) { return std::min(camera.Aspect(), StandardAspectRatio); }

inline float SwapFOV(float fov, float aspect) { return 2 * std::atan(std::tan(fov / 2) * aspect); }
inline float VerticalToHorizontalFOV(float fov, float aspect) { return SwapFOV(fov, aspect); }
inline float HorizontalToVerticalFOV(float fov, float aspect) { return SwapFOV(fov, 1 / aspect); }
inline float VerticalToHorizontalFOVDeg(float fov, float aspect) {
    return SwapFOV(fov * degreesToRadians, aspect) * radiansToDegrees;
}
inline float HorizontalToVerticalFOVDeg(float fov, float aspect) { return VerticalToHorizontalFOVDeg(fov, 1 / aspect); }

}
