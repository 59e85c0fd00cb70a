/*
 * Plays the part of the publisher's SDK for the game. Login, logout and exit requests go through
 * ServiceCalls::Answer, so the game gets their results in a later frame and never inside its own
 * call. Documents and the exit dialog are recorded as calls instead. The login state and the
 * callbacks live in one shared PublisherSdk, so Initialise must come before a login or logout.
 */
#include "services/platform/PublisherSdk.h"
#include "engine/device/Window.h"
#include "services/platform/ServiceCalls.h"
#include "services/platform/ServicePanel.h"
#include "services/platform/ServiceSettings.h"
#include "shell/stacks/BackButtonHandler.h"

namespace {

// The name becomes part of two text ids: PERMISSIONS leads to DOCUMENT_PERMISSIONS_TITLE and
// DOCUMENT_PERMISSIONS_BODY. The callers record the call first, so it is listed even without a
// window.
void ShowText(std::string_view name) {
    if (!Window::Shown()) return;
    ServicePanel::Display(
        {TextId(fmt::format("DOCUMENT_{}_TITLE", name)), TextId(fmt::format("DOCUMENT_{}_BODY", name))});
}

}

void PublisherSdk::ShowLogin() {
    switch (ServiceSettings::login()) {
    case ServiceSettings::Login::Success: return ServiceCalls::Answer(&CompleteLogin);
    case ServiceSettings::Login::Error: return ServiceCalls::Answer(Shared<PublisherSdk>().m_callbacks.loginError);
    case ServiceSettings::Login::Silent: return;
    }
}

void PublisherSdk::CompleteLogin() {
    PublisherSdk& sdk = Shared<PublisherSdk>();
    // Set before the callback, so that game code called from there already sees IsLoginCompleted()
    // as true. CompleteLogout keeps the same order.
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
const std::string& PublisherSdk::AppId() { return ServiceSettings::appId(); }
const std::string& PublisherSdk::PlatformId() { return ServiceSettings::platformId(); }
const std::string& PublisherSdk::ChannelId() { return ServiceSettings::channelId(); }
const std::string& PublisherSdk::AppKey() { return ServiceSettings::appKey(); }

bool PublisherSdk::HasExitDialog() { return ServiceSettings::hasExitDialog(); }
// Only records the call. The player's wish to quit has to be simulated separately with
// RequestExit.
void PublisherSdk::ShowExitDialog() { ServiceCalls::Record("Publisher.ShowExitDialog"); }
void PublisherSdk::RequestExit() {
    ServiceCalls::Answer(Bind<&BackButtonHandler::BackToExit>(&BackButtonHandler::Instance()));
}

void PublisherSdk::ShowDocument(Document document) {
    ServiceCalls::Record("Publisher.ShowDocument", {{"kind", ToText(document)}});
    ShowText(NameOf(document));
}

void PublisherSdk::ShowPermissions() {
    ServiceCalls::Record("Publisher.ShowPermissions");
    ShowText("PERMISSIONS");
}

void PublisherSdk::DebugLog(std::string_view text) {
    if (ServiceSettings::sdkDebugLog()) LogInfo("Publisher: {}", text);
}
