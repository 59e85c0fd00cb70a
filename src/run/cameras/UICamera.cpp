#include "run/cameras/UICamera.h"
#include "engine/ui/Canvas.h"

REGISTER_TYPE(UICamera);

void UICamera::OnCreate() {
    MonoSingleton::OnCreate();
    if (IsInstance()) Canvas::SetDefaultCamera(GetCamera());
}
