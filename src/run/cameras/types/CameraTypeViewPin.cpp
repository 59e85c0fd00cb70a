#include "run/cameras/types/CameraTypeViewPin.h"
#include "common/events/EventDispatch.h"
#include "meta/progression/builder/BuilderPin.h"
#include "run/cameras/types/CameraTypeBuilder.h"

REGISTER_TYPE(CameraTypeViewPin);

void CameraTypeViewPin::OnCreate() {
    EventDispatch::RegisterInterest("OnBuilderPinSelected", this, &CameraTypeViewPin::Event_OnBuilderPinSelected);
}

void CameraTypeViewPin::Event_OnBuilderPinSelected(Ref<BuilderPin> pin) {
    LookFrom(GetObject().Position(), Lerp(m_builderCamera->CachedLookAt(), pin->UIPinWorldPos(), m_lookAtPercentage));
}
