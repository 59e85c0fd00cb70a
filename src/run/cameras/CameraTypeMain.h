#pragma once
#include "engine/scene/WorldSettings.h"
#include "run/cameras/CameraType.h"

namespace engine {
class Camera;
class Material;
}
class CameraTypeAnimation;

// Moves the camera that draws the game. Follows one CameraType at a time, and blends to the next when it changes. Sits
// on the object tagged "GameCamera".
class CameraTypeMain : public CameraType {
public:
    static constexpr float CustomFloatEpsilon = 0.001f;
    static Ref<CameraTypeMain> Find();

    void SetCamera(Ref<CameraType> cameraToTrack, float transitionDuration);
    // Shifts the view, only in the next frame.
    void SetOneTimeOffset(Vector3 offset) { m_oneTimeOffset = offset; }
    void SetAnimationCamera(Ref<CameraTypeAnimation> animationCamera) { m_animationCamera = animationCamera; }

    Ref<CameraType> GetCurrentCameraType() const { return m_cameraToTrack; }
    Ref<Camera> GetCamera() const { return m_thisCamera; }
    LayerMask GetCullingMask() const;
    bool IsCameraTransitioning(float epsilon = CustomFloatEpsilon) const;
    bool IsMenuCameraActive() const; // also true while blending away from it

private:
    struct Framing {
        static Framing Of(const CameraType& type);
        Framing Towards(const Framing& other, float share) const;

        Vector3 position, lookAt, up;
        float fov = 0;
    };

    void OnCreate() override;
    void OnLateUpdate() override;
    void Event_MainMenuBackgroundVisibilityChanged(bool visible);

    Framing CrossFaded(const Framing& target);
    void Smooth(const Framing& target);
    void UpdateLens(float fov);
    Framing WithAnimation() const;

    float m_standardSmoothingRate = 0.05f; // smoothing time in seconds, despite the name
    float m_fovSpeedMultiplier = 0.4f;
    Ref<Material> m_simpleSkybox; // for devices without the sky dome
    Ref<Object> m_gameCamera;

    Ref<Camera> m_thisCamera;
    Ref<CameraType> m_cameraToTrack, m_previousCameraToTrack;
    Ref<CameraTypeAnimation> m_animationCamera;
    // Added to the previous camera's position and look-at point during a blend, so that the picture doesn't jump.
    Vector3 m_previousCameraOffset, m_previousLookAtOffset;
    float m_transitionTimer = 0, m_transitionDuration = 0;
    Framing m_smoothed, m_velocities;
    Vector3 m_worldVelocity, m_oneTimeOffset;

    DESCRIBE(CameraTypeMain, CameraType, m_standardSmoothingRate, m_fovSpeedMultiplier, m_simpleSkybox, m_gameCamera)
};
