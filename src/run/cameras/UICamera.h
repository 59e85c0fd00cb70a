#pragma once
#include "core/systems/MonoSingleton.h"
#include "engine/graphics/Camera.h"

// Makes the camera on its object the one that shows all screens. One for the whole game; lives in the screens' scene.
class UICamera : public MonoSingleton<UICamera> {
public:
    Ref<Camera> GetCamera() const { return GetObject().Find<Camera>(); }

private:
    void OnCreate() override;

    DESCRIBE(UICamera, MonoSingleton<UICamera>)
};
