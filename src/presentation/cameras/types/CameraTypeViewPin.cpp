#include "presentation/cameras/types/CameraTypeViewPin.h"
#include "app/EventDispatch.h"
#include "presentation/cameras/types/CameraTypeBuilder.h"
#include "progression/builder/BuilderPin.h"

REGISTER_TYPE(CameraTypeViewPin);

void CameraTypeViewPin::OnCreate() {
    EventDispatch::RegisterInterest("OnBuilderPinSelected", this, &CameraTypeViewPin::Event_OnBuilderPinSelected);
}

void CameraTypeViewPin::Event_OnBuilderPinSelected(Ref<BuilderPin> pin) {
    LookFrom(GetObject().Position(), Lerp(m_builderCamera->CachedLookAt(), pin->UIPinWorldPos(), m_lookAtPercentage));
}
