#include "online/social/Community.h"
#include "common/events/EventDispatch.h"

REGISTER_TYPE(Community);

void Community::OnStart() { EventDispatch::RegisterInterest("AgeConfirmed", this, &Community::Event_AgeConfirmed); }

void Community::Event_AgeConfirmed() {
    StartRoutine(CallAfter(Seconds(0.5), [this] { m_authenticationCompleted = true; }));
}
