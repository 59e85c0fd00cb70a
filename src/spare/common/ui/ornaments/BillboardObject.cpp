/*
 * Each frame, turns the object along the line from the camera to the object, not the other way
 * round. Without a camera, the rotation stays unchanged.
 */
#include "spare/common/ui/ornaments/BillboardObject.h"
#include "engine/graphics/Camera.h"

REGISTER_TYPE(BillboardObject);

void BillboardObject::OnLateUpdate() {
    const Ref<Camera> camera = m_camera ? m_camera : Camera::Main();
    Object& billboard = m_billboardTransform ? *m_billboardTransform : GetObject();
    if (camera) billboard.SetRotation(LookRotation(billboard.Position() - camera->GetObject().Position()));
}
