#pragma once
#include "core/Engine.h"

namespace engine {
class Camera;
}

// Keeps an object turned towards a camera.
class BillboardObject : public Component {
protected:
    void OnLateUpdate() override;

private:
    Ref<Camera> m_camera;             // if empty, the main camera
    Ref<Object> m_billboardTransform; // if empty, this component's object

    DESCRIBE(BillboardObject, Component, m_camera, m_billboardTransform)
};
