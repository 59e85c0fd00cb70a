#include "menus/builder/cameras/CameraTypeViewPin.h"
#include "common/events/EventDispatch.h"
#include "menus/builder/BuilderPin.h"
#include "menus/builder/cameras/CameraTypeBuilder.h"
#include "run/track/generation/TrackGenerator.h"

REGISTER_TYPE(CameraTypeViewPin);

void CameraTypeViewPin::OnCreate() {
    m_originalPosition = GetObject().Position();
    EventDispatch::RegisterInterest("OnBuilderPinSelected", this, &CameraTypeViewPin::Event_OnBuilderPinSelected);
}

void CameraTypeViewPin::Event_OnBuilderPinSelected(Ref<BuilderPin> pin) {
    LookFrom(m_originalPosition + Direction::up * TrackGenerator::Instance()->CurrentTrackHeight(),
             Lerp(m_builderCamera->CachedLookAt(), pin->UIPinWorldPos(), m_lookAtPercentage));
}
