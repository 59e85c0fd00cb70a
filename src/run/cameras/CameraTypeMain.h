#pragma once
#include "engine/scene/WorldSettings.h"
#include "run/cameras/CameraType.h"

namespace engine {
class Camera;
class Material;
}
class CameraTypeAnimation;

// Moves the camera that draws the game: it follows one camera type at a time, and cross-fades when it is given another.
// It stands on the object tagged "GameCamera", with that camera below it.
class CameraTypeMain : public CameraType {
public:
    static constexpr float CustomFloatEpsilon = 0.001f;
    static Ref<CameraTypeMain> Find();

    void SetCamera(Ref<CameraType> cameraToTrack, float transitionDuration);
    // Shifts the next frame's view only.
    void SetOneTimeOffset(Vector3 offset) { m_oneTimeOffset = offset; }
    // The runner has been put elsewhere, and the view goes along.
    void ShiftWithRunner(Vector3 offset);
    void SetAnimationCamera(Ref<CameraTypeAnimation> animationCamera) { m_animationCamera = animationCamera; }

    Ref<CameraType> GetCurrentCameraType() const { return m_cameraToTrack; }
    Ref<Camera> GetCamera() const { return m_thisCamera; }
    LayerMask GetCullingMask() const;
    bool IsCameraTransitioning(float epsilon = CustomFloatEpsilon) const;
    bool IsMenuCameraActive() const; // followed, or still fading out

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
    Framing WithRunner(Framing view) const;

    float m_standardSmoothingRate = 0.05f; // seconds
    float m_fovSpeedMultiplier = 0.4f;
    Ref<Material> m_simpleSkybox; // for devices without the sky dome
    Ref<Object> m_gameCamera;

    Ref<Camera> m_thisCamera;
    Ref<CameraType> m_cameraToTrack, m_previousCameraToTrack;
    Ref<CameraTypeAnimation> m_animationCamera;
    Vector3 m_previousCameraOffset, m_previousLookAtOffset; // of the view from the previous type, at the switch
    float m_transitionTimer = 0, m_transitionDuration = 0;
    Framing m_smoothed, m_velocities;
    Vector3 m_worldVelocity, m_oneTimeOffset;

    DESCRIBE(CameraTypeMain, CameraType, m_standardSmoothingRate, m_fovSpeedMultiplier, m_simpleSkybox, m_gameCamera)
};
