#pragma once
#include "core/Engine.h"

// The device's consent platform, which asks about personalised adverts with a form of its own and remembers the
// answer. It is played locally, as ServiceSettings say, and by default it is not there. One for the world.
class ConsentManagementPlatform : public Tracked {
public:
    ENUMERATION(ConsentType, Unknown, NotRequired, Required, Obtained)
    ENUMERATION(DebugCMPLocation, Disabled, EEA, NonEEA)

    void Initialise(std::string callbackListenerName, bool isDevelopmentBuild);
    bool IsEnabled() const;

    // The listener hears that the request is under way, and later of its success or error.
    void RequestConsent(bool underAgeOfConsent, bool modifyExistingConsent);

    ConsentType GetConsentStatus() const;
    bool IsConsentFlowComplete() const;
    // The form has one question, so the answer is the same for all purposes and vendors.
    bool CanRequestPersonalisedAds(std::span<const int> purposes, std::span<const int> legitimateInterests) const;
    bool HasSpecificVendorConsent(std::string_view vendorID) const;

    void DebugReset();
    void DebugSetLocation(DebugCMPLocation debugLocation) { m_debugLocation = debugLocation; }

    // What the player does on the form.
    void Accept() { Conclude(true); }
    void Refuse() { Conclude(false); }

private:
    void ShowForm();
    void Conclude(bool personalised);
    bool AllowsPersonalisation() const;

    std::string m_listener;
    DebugCMPLocation m_debugLocation = DebugCMPLocation::Disabled;
};

// Takes the platform's messages, on the object that the ComplianceManager makes for it.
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
