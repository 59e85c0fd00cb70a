#pragma once
#include "core/Engine.h"

namespace engine {
class Camera;
}

// Keeps an object upright and square to a camera's line of sight.
class BillboardObject : public Component {
protected:
    void OnLateUpdate() override;

private:
    Ref<Camera> m_camera;             // else the game's
    Ref<Object> m_billboardTransform; // else its own

    DESCRIBE(BillboardObject, Component, m_camera, m_billboardTransform)
};
