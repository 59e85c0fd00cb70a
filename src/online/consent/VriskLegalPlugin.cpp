/*
 * Answers a request for access to the compliance manager with an event of its own, and passes web
 * addresses to the device. The request is heard only once OnStart has run.
 */
#include "online/consent/VriskLegalPlugin.h"
#include "common/events/EventDispatch.h"
#include "core/logging/QVOutput.h"
#include "engine/device/Device.h"

REGISTER_TYPE(VriskLegalPlugin);

void VriskLegalPlugin::OpenWebView(std::string_view address) {
    // A failure ends as a warning in the log; the caller is not told.
    if (const Result<> opened = Device::OpenAddress(address); !opened) QVOutput::LogWarning(opened.error());
}

void VriskLegalPlugin::OnStart() {
    EventDispatch::RegisterInterest("RequireComplianceManagerAccess", this,
                                    &VriskLegalPlugin::Event_RequireComplianceManagerAccess);
}

void VriskLegalPlugin::Event_RequireComplianceManagerAccess() {
    // The wait lets whoever raised the request finish its own step first, and even sign up for the
    // answer after asking.
    StartRoutine(CallAfter(NextFrame(), [] { EventDispatch::GenerateEvent("LegalAccessGranted"); }));
}
