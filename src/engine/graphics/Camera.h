#pragma once
#include "engine/graphics/View.h"
#include "engine/maths/Colour.h"
#include "engine/scene/Component.h"
#include "engine/scene/WorldSettings.h"

namespace engine {

class DrawList;

// Shows the world along its object's forward axis, on the whole screen. Cameras draw by ascending order: the first
// clears the picture, the later ones only the depth. All conversions work while it is switched off, too.
class Camera : public Component {
public:
    // The one on or below the object tagged "GameCamera".
    static Ref<Camera> Main();
    static std::span<const Ref<Camera>> All(); // switched off ones and those that have gone too

    float FieldOfView() const { return m_fieldOfView; } // vertical, in degrees
    void SetFieldOfView(float degrees) { m_fieldOfView = degrees; }
    float NearPlane() const { return m_nearPlane; }
    void SetNearPlane(float distance) { m_nearPlane = distance; }
    float FarPlane() const { return m_farPlane; }
    void SetFarPlane(float distance) { m_farPlane = distance; }
    LayerMask CullingMask() const { return m_cullingMask; }
    void SetCullingMask(LayerMask mask) { m_cullingMask = mask; }
    int Order() const { return m_order; }
    void SetOrder(int order) { m_order = order; }
    // A camera without perspective shows screens: from it on, all is drawn in the window's own pixels.
    bool Orthographic() const { return m_orthographic; }
    void SetOrthographic(bool orthographic) { m_orthographic = orthographic; }
    float HalfHeight() const { return m_halfHeight; } // of what it shows without perspective, in world units
    void SetHalfHeight(float units) { m_halfHeight = units; }
    Colour Background() const { return m_background; }
    void SetBackground(Colour colour) { m_background = colour; }
    bool ShowsSky() const { return m_showsSky && !m_orthographic; } // in place of the background, if there is one

    int PixelWidth() const;
    int PixelHeight() const;
    float Aspect() const;

    // A written one stays, whatever changes later. Row 0, column 2 (matrix[2][0]) moves the picture right.
    Matrix Projection() const;
    void SetProjection(const Matrix& projection) { m_writtenProjection = projection; }
    View GetView() const;
    std::array<Plane, 6> FrustumPlanes() const { return GetView().FrustumPlanes(); }

    // Screen points are pixels and viewport points 0 to 1, both from the bottom left; z is the distance in front.
    Vector3 WorldToViewport(Vector3 point) const;
    Vector3 WorldToScreen(Vector3 point) const;
    Vector3 ViewportToWorld(Vector3 point) const;
    Vector3 ScreenToViewport(Vector3 point) const;
    Vector3 ScreenToWorld(Vector3 point) const { return ViewportToWorld(ScreenToViewport(point)); }
    Ray ScreenToRay(Vector2 point) const; // from the near plane on

protected:
    void OnLoaded() override { Enlist(); }
    void OnCreate() override { Enlist(); }

private:
    void Enlist();
    float UsableNearPlane() const;

    float m_fieldOfView = 60, m_nearPlane = 0.3f, m_farPlane = 1000;
    bool m_orthographic = false;
    float m_halfHeight = 5;
    LayerMask m_cullingMask = LayerMask::All();
    int m_order = 0;
    bool m_showsSky = true;
    Colour m_background{0.05f, 0.09f, 0.24f};

    std::optional<Matrix> m_writtenProjection;

    DESCRIBE(Camera, Component, m_fieldOfView, m_nearPlane, m_farPlane, m_orthographic, m_halfHeight, m_cullingMask,
             m_order, m_showsSky, m_background)
};

// For a component on a camera's object or above it that draws after that camera and before the next.
class CameraOverlay {
public:
    // What it adds is drawn in that order, hidden by what the scene has before it. Only in frames that are drawn.
    virtual void OnCameraDrawn(DrawList& list) = 0;

protected:
    ~CameraOverlay() = default;
};

}
