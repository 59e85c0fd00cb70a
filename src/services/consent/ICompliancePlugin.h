#pragma once
#include "services/consent/RequestAccessData.h"

// The LegalModule uses this interface to ask for the player's age and consent, and to save the answers. Subclasses must
// also derive from Tracked.
class ILegalPlugin {
public:
    using Answer = Callback<void()>;

    virtual ~ILegalPlugin() = default;

    virtual void RequestPlayerAge(Callback<void(int age)> callback) = 0;
    virtual void RequestConsent(bool underAge, Answer callback) = 0;
    virtual void RequestConsent(bool underAge, Answer callbackAccept, Answer callbackReject) = 0;
    virtual void OnDataChange(const RequestAccessData& newDataToSave) = 0;
    virtual void OnAccessGranted(bool restrictedAdsMode) = 0;
    virtual void OnAccessRevoked(bool dueToOptOut) = 0;
    virtual std::string GetLegalDocumentsFileURL() const = 0;
};

// An ILegalPlugin that is also notified when the consent platform shows its own form. The ComplianceManager needs such
// a plugin.
class ICompliancePlugin : public ILegalPlugin {
public:
    virtual void OnShowExternalConsentDialog() = 0;
};

// Asks the player about personalised adverts. In a game with such adverts, the class that implements ILegalPlugin must
// also implement this interface.
class IAdCompliancePlugin {
public:
    using AdType = RequestAccessData::AdType;

    virtual ~IAdCompliancePlugin() = default;

    virtual void RequestAdImprovementConsent(Callback<void()> callbackAccept, Callback<void()> callbackReject) = 0;
    virtual void RequestAdImprovementConfirmation(Callback<void()> callbackAccept, Callback<void()> callbackCancel) = 0;
    virtual void RequestAdType(Callback<void(AdType)> callbackAccept, Callback<void()> callbackCancel) = 0;
    virtual void OnAdTypeSelectionChanged(AdType adType) = 0;
};
using IAdLegalPlugin = IAdCompliancePlugin;
