#include "online/consent/VriskLegalPlugin.h"
#include "common/events/EventDispatch.h"

REGISTER_TYPE(VriskLegalPlugin);

void VriskLegalPlugin::OnStart() {
    EventDispatch::RegisterInterest("RequireComplianceManagerAccess", this,
                                    &VriskLegalPlugin::Event_RequireComplianceManagerAccess);
}

void VriskLegalPlugin::Event_RequireComplianceManagerAccess() {
    StartRoutine(CallAfter(NextFrame(), [] { EventDispatch::GenerateEvent("LegalAccessGranted"); }));
}
