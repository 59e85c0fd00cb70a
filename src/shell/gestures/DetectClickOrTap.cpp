#include "shell/gestures/DetectClickOrTap.h"
#include "engine/device/Input.h"

REGISTER_TYPE(DetectClickOrTap);

void DetectClickOrTap::OnPress() {
    Shared<LastPress>().withFinger = !std::ranges::all_of(Input::Touches(), &Touch::isMouse);
}
