#pragma once
#include "engine/graphics/View.h"
#include "engine/maths/Colour.h"
#include "engine/scene/Component.h"
#include "engine/scene/WorldSettings.h"

namespace engine {

class DrawList;

// Draws the scene as seen from the camera's object, over the whole screen. The camera with the lowest Order() draws
// first. A disabled camera can still convert coordinates.
class Camera : public Component {
public:
    // Returns the camera on or below the object tagged "GameCamera".
    static Ref<Camera> Main();
    static std::span<const Ref<Camera>> All(); // includes disabled cameras, and null for destroyed ones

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
    // True for a camera without perspective, such as the camera of the user interface.
    bool Orthographic() const { return m_orthographic; }
    void SetOrthographic(bool orthographic) { m_orthographic = orthographic; }
    // Sets half the height that an orthographic camera shows, in world units.
    void SetHalfHeight(float units) { m_halfHeight = units; }
    Colour Background() const { return m_background; }
    void SetBackground(Colour colour) { m_background = colour; }
    // True if the camera draws the sky. If the scene has no sky, the background colour is drawn instead.
    bool ShowsSky() const { return m_showsSky && !m_orthographic; }

    int PixelWidth() const;
    int PixelHeight() const;
    float Aspect() const;

    Matrix Projection() const;
    // Replaces the calculated projection. Later changes of the field of view and of the near and far planes then have
    // no effect. A positive matrix[2][0] moves the picture right.
    void SetProjection(const Matrix& projection) { m_writtenProjection = projection; }
    View GetView() const;
    std::array<Plane, 6> FrustumPlanes() const { return GetView().FrustumPlanes(); }

    // Screen points are in pixels, viewport points are 0 to 1, both from the bottom left. z is the distance in front of
    // the camera.
    Vector3 WorldToViewport(Vector3 point) const;
    Vector3 WorldToScreen(Vector3 point) const;
    Vector3 ViewportToWorld(Vector3 point) const;
    Vector3 ScreenToViewport(Vector3 point) const;
    Vector3 ScreenToWorld(Vector3 point) const { return ViewportToWorld(ScreenToViewport(point)); }
    Ray ScreenToRay(Vector2 point) const; // starts at the near plane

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

// Base of components that draw immediately after a camera. They must be on that camera's object, or above it in the
// hierarchy.
class CameraOverlay {
public:
    // Called after the camera has drawn the scene. Meshes are drawn in the order in which they are added to `list`.
    // Nearer objects of the scene hide them.
    virtual void OnCameraDrawn(DrawList& list) = 0;

protected:
    ~CameraOverlay() = default;
};

}
