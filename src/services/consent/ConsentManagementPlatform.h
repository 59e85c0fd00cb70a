#pragma once
#include "core/Engine.h"

// Simulates the device's consent platform, which asks about personalised adverts with its own form and remembers the
// answer. The platform is off unless ServiceSettings::consentPlatform is set.
class ConsentManagementPlatform : public Tracked {
public:
    ENUMERATION(ConsentType, Unknown, NotRequired, Required, Obtained)
    ENUMERATION(DebugCMPLocation, Disabled, EEA, NonEEA)

    void Initialise(std::string callbackListenerName, bool isDevelopmentBuild);
    bool IsEnabled() const;

    // Asks for the player's consent, if necessary. The ConsentManagementPlatformListener gets a message when the
    // request starts, and another when the request succeeds or fails.
    void RequestConsent(bool underAgeOfConsent, bool modifyExistingConsent);

    ConsentType GetConsentStatus() const;
    bool IsConsentFlowComplete() const;
    // Ignores both parameters: the simulated consent form asks only one question, for all purposes together.
    bool CanRequestPersonalisedAds(std::span<const int> purposes, std::span<const int> legitimateInterests) const;
    bool HasSpecificVendorConsent(std::string_view vendorID) const;

    void DebugReset();
    void DebugSetLocation(DebugCMPLocation debugLocation) { m_debugLocation = debugLocation; }

    // Accept and Refuse store the player's answer and report it to the listener object.
    void Accept() { Conclude(true); }
    void Refuse() { Conclude(false); }

private:
    void ShowForm();
    void Conclude(bool personalised);
    bool AllowsPersonalisation() const;

    std::string m_listener;
    DebugCMPLocation m_debugLocation = DebugCMPLocation::Disabled;
};

// Receives the messages of the consent platform. Sits on an object that the ComplianceManager creates.
class ConsentManagementPlatformListener : public Component {
public:
    Listeners<> OnRequestedConsent, OnRequestConsentSuccess;
    Listeners<std::string_view> OnRequestConsentError;

private:
    void Native_OnRequestedConsent() { OnRequestedConsent(); }
    void Native_OnRequestConsentSuccess() { OnRequestConsentSuccess(); }
    void Native_OnRequestConsentError(const std::string& errorMessage) { OnRequestConsentError(errorMessage); }

    DESCRIBE(ConsentManagementPlatformListener, Component, Native_OnRequestedConsent, Native_OnRequestConsentSuccess,
             Native_OnRequestConsentError)
};
