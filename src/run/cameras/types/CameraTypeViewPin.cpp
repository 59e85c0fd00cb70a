#include "run/cameras/types/CameraTypeViewPin.h"
#include "common/events/EventDispatch.h"
#include "meta/progression/builder/BuilderPin.h"
#include "run/cameras/types/CameraTypeBuilder.h"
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
