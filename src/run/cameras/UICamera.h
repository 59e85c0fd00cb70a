#pragma once
#include "core/systems/MonoSingleton.h"
#include "engine/graphics/Camera.h"

// Makes the Camera on the same object draw the user interface. There is one UICamera for the whole game, in the
// interface scene.
class UICamera : public MonoSingleton<UICamera> {
public:
    Ref<Camera> GetCamera() const { return GetObject().Find<Camera>(); }

private:
    void OnCreate() override;

    DESCRIBE(UICamera, MonoSingleton<UICamera>)
};
