/*
 * Keeps the player's answer in one preference, and works out the consent status from it, the
 * service settings and an optional debug location. RequestConsent reports its start, then refuses
 * for a child, reports success or has ShowForm called. Accept and Refuse both end in Conclude,
 * which records the answer. Messages go to the object named in Initialise, so that call must come
 * before RequestConsent.
 */
#include "services/consent/ConsentManagementPlatform.h"
#include "engine/device/Window.h"
#include "engine/io/Preferences.h"
#include "engine/text/Numbers.h"
#include "services/platform/ServiceCalls.h"
#include "services/platform/ServicePanel.h"
#include "services/platform/ServiceSettings.h"

REGISTER_TYPE(ConsentManagementPlatformListener);

namespace {

// Preference with the player's answer: 1 for personalised adverts, 0 for generic ones.
constexpr std::string_view answerKey = "ConsentPlatformAnswer";

}

void ConsentManagementPlatform::Initialise(std::string callbackListenerName, bool isDevelopmentBuild) {
    m_listener = std::move(callbackListenerName);
    ServiceCalls::Record("ConsentPlatform.Initialise",
                         {{"listener", m_listener}, {"development", ToText(isDevelopmentBuild)}});
}

bool ConsentManagementPlatform::IsEnabled() const { return ServiceSettings::consentPlatform(); }

// The debug location overrides the setting: NonEEA gives NotRequired even if an answer is stored,
// and EEA starts from Required. Only Required can become Obtained, and a stored refusal is enough
// for that, because the test is whether the key exists.
ConsentManagementPlatform::ConsentType ConsentManagementPlatform::GetConsentStatus() const {
    if (m_debugLocation == DebugCMPLocation::NonEEA) return ConsentType::NotRequired;
    const ConsentType status = m_debugLocation == DebugCMPLocation::EEA ? ConsentType::Required
                                                                        : ConsentType(ServiceSettings::consentStatus());
    return status == ConsentType::Required && Preferences::Has(answerKey) ? ConsentType::Obtained : status;
}

bool ConsentManagementPlatform::IsConsentFlowComplete() const { return !IsEnabled() || Preferences::Has(answerKey); }

// Differs from IsConsentFlowComplete after a refusal: the stored 0 completes the flow, but gives
// no permission.
bool ConsentManagementPlatform::AllowsPersonalisation() const {
    return !IsEnabled() || Preferences::GetInt(answerKey) == 1;
}

bool ConsentManagementPlatform::CanRequestPersonalisedAds(std::span<const int>, std::span<const int>) const {
    return AllowsPersonalisation();
}

bool ConsentManagementPlatform::HasSpecificVendorConsent(std::string_view) const { return AllowsPersonalisation(); }

// Removes the key instead of storing 0, because a 0 would still count as an answer and keep the
// form from being shown again.
void ConsentManagementPlatform::DebugReset() { Preferences::Delete(answerKey); }

void ConsentManagementPlatform::RequestConsent(bool underAgeOfConsent, bool modifyExistingConsent) {
    ServiceCalls::Send(m_listener, "Native_OnRequestedConsent");
    // Replaces an earlier answer even if modifyExistingConsent is false, and the listener gets the
    // success message.
    if (underAgeOfConsent) Refuse(); // children are not asked
    else if (IsConsentFlowComplete() && !modifyExistingConsent)
        ServiceCalls::Send(m_listener, "Native_OnRequestConsentSuccess");
    else ServiceCalls::Answer(Bind<&ConsentManagementPlatform::ShowForm>(this));
}

void ConsentManagementPlatform::ShowForm() {
    switch (ServiceSettings::consentAnswer()) {
        using enum ServiceSettings::ConsentAnswer;
    case Ask:
        // Nobody can press a button without a window, so the request ends as accepted instead of
        // waiting.
        if (!Window::Shown()) return Accept();
        return ServicePanel::Display({.title = "CONSENT_FORM_TITLE"_text,
                                      .body = "CONSENT_FORM_BODY"_text,
                                      .onYes = Bind<&ConsentManagementPlatform::Accept>(this),
                                      .onNo = Bind<&ConsentManagementPlatform::Refuse>(this)});
    case Accepted: return Accept();
    case Refused: return Refuse();
    case Error: return ServiceCalls::Send(m_listener, "Native_OnRequestConsentError", "the form could not be shown");
    case Silent: return;
    }
}

// Simulates a delayed answer: only in the next frame, stores whether the player accepts personalised adverts, and
// notifies the listener.
void ConsentManagementPlatform::Conclude(bool personalised) {
    ServiceCalls::Answer(*this, [personalised] { Preferences::SetInt(answerKey, personalised); });
    ServiceCalls::Send(m_listener, "Native_OnRequestConsentSuccess");
}
