#include "online/platform/PublisherSdk.h"
#include "engine/device/Screen.h"
#include "online/platform/ServiceCalls.h"
#include "online/platform/ServiceSettings.h"

void PublisherSdk::ShowLogin() {
    switch (ServiceSettings::login()) {
    case ServiceSettings::Login::Success: return ServiceCalls::Answer(&CompleteLogin);
    case ServiceSettings::Login::Error: return ServiceCalls::Answer(Shared<PublisherSdk>().m_callbacks.loginError);
    case ServiceSettings::Login::Silent: return;
    }
}

void PublisherSdk::CompleteLogin() {
    PublisherSdk& sdk = Shared<PublisherSdk>();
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
void PublisherSdk::RequestExit() { ServiceCalls::Answer(Shared<PublisherSdk>().m_exitAction); }

int PublisherSdk::NotchHeight() { return Screen::Height() - int(Screen::SafeArea().YMax()); }

void PublisherSdk::ReportEvent(int eventID, std::string_view reason) {
    ServiceCalls::Record({"PublisherEvent", {{"id", std::to_string(eventID)}, {"reason", std::string(reason)}}});
}
