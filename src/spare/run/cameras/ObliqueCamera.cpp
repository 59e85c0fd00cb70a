/*
 * Replaces four entries of the camera's projection matrix: the scale across, the scale up, and the
 * two shifts.
 */
#include "spare/run/cameras/ObliqueCamera.h"
#include "engine/graphics/Camera.h"

REGISTER_TYPE(ObliqueCamera);

void ObliqueCamera::UpdateObliqueness() {
    Camera& camera = GetObject().Get<Camera>();
    // A field of view of 90 degrees gives tan(45°) = 1, and so a vertical scale of 1.
    const float halfHeight = std::tan(camera.FieldOfView() / 2 * degreesToRadians);
    Matrix projection = camera.Projection();
    projection[0][0] = 1 / halfHeight / camera.Aspect();
    projection[1][1] = 1 / halfHeight;
    projection[2][0] = m_horizontal;
    projection[2][1] = m_vertical;
    camera.SetProjection(projection);
}
