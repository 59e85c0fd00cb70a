/*
 * Plays the publisher's SDK locally: settings decide how a login ends, and ServiceCalls either
 * brings an answer in a later frame or records a call that gets none. Login state, callbacks and
 * profile sit in one shared object, so Initialise has to run before a login or logout.
 */
#include "online/platform/PublisherSdk.h"
#include "core/logging/QVOutput.h"
#include "engine/device/Device.h"
#include "engine/device/Screen.h"
#include "engine/text/Unicode.h"
#include "online/platform/ServiceCalls.h"
#include "online/platform/ServiceSettings.h"

void PublisherSdk::ShowLogin() {
    switch (ServiceSettings::login()) {
    case ServiceSettings::Login::Success: return ServiceCalls::Answer(&CompleteLogin);
    // The error callback is taken at the time of this call, whereas CompleteLogin looks up the
    // success callback on delivery.
    case ServiceSettings::Login::Error: return ServiceCalls::Answer(Shared<PublisherSdk>().m_callbacks.loginError);
    // No callback runs at all, so a caller must not count on an answer.
    case ServiceSettings::Login::Silent: return;
    }
}

void PublisherSdk::CompleteLogin() {
    PublisherSdk& sdk = Shared<PublisherSdk>();
    // Set before the callback, so that IsLoginCompleted is already true inside it.
    sdk.m_loginCompleted = true;
    sdk.m_callbacks.loginSuccess();
}

void PublisherSdk::LogOut() { ServiceCalls::Answer(&CompleteLogout); }

void PublisherSdk::CompleteLogout() {
    PublisherSdk& sdk = Shared<PublisherSdk>();
    sdk.m_loginCompleted = false;
    sdk.m_callbacks.logoutSuccess();
}

const std::string& PublisherSdk::OpenId() { return ServiceSettings::openId(); }

bool PublisherSdk::HasExitDialog() { return ServiceSettings::hasExitDialog(); }
void PublisherSdk::ShowExitDialog() { ServiceCalls::Record({"Publisher.ShowExitDialog"}); }
// Uses the action set at this moment; a later SetExitAction does not change a request under way.
void PublisherSdk::RequestExit() { ServiceCalls::Answer(Shared<PublisherSdk>().m_exitAction); }

// The strip above the safe area: a height of 2400 with an upper edge at 2300 gives 100, and 0
// means no notch.
int PublisherSdk::NotchHeight() { return Screen::Height() - int(Screen::SafeArea().YMax()); }

void PublisherSdk::ShowDocument(Document document) {
    // The lower-case name is appended directly, as in privacy_policy, so the documentsPage setting
    // must end with a slash.
    const Result<> opened = Device::OpenAddress(ServiceSettings::documentsPage() + ToLower(NameOf(document)));
    if (!opened) QVOutput::LogWarning(opened.error());
}

void PublisherSdk::ShowPermissions() { Device::OpenPermissionSettings(); }

void PublisherSdk::SetAdPosition(std::string_view position) {
    ServiceCalls::Record({"Publisher.SetAdPosition", {{"position", std::string(position)}}});
}

void PublisherSdk::ReportEvent(int eventID, std::string_view reason) {
    ServiceCalls::Record({"PublisherEvent", {{"id", std::to_string(eventID)}, {"reason", std::string(reason)}}});
}

void PublisherSdk::ReportValues(int eventID, std::vector<std::pair<std::string, std::string>> values) {
    const PublisherSdk& sdk = Shared<PublisherSdk>();
    // The names bind by position, so they must follow the order of the fields in Profile; swapping
    // two there would silently swap the reported values.
    const auto [goldRings, starRings, level] = sdk.m_profile;
    // The common fields go ahead of the caller's, and a caller's field of the same name is kept as
    // a second one. With 5 gold and 2 star rings the balance reads
    // [{"id":1,"num":5},{"id":2,"num":2}].
    values.insert(values.begin(),
                  {{"id", std::to_string(eventID)},
                   {"firstPlayed", std::to_string(sdk.m_firstPlayed)},
                   {"level", std::to_string(level)},
                   {"balance", fmt::format(R"([{{"id":1,"num":{}}},{{"id":2,"num":{}}}])", goldRings, starRings)}});
    ServiceCalls::Record({"PublisherEvent", std::move(values)});
}
