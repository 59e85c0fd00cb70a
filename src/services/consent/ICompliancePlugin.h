#pragma once
#include "services/consent/RequestAccessData.h"

// A game's side of the access flow: it asks the player, keeps the record and hears the outcome. It is also Tracked.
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

// The same for the ComplianceManager, whose consent platform may show a form of its own.
class ICompliancePlugin : public ILegalPlugin {
public:
    virtual void OnShowExternalConsentDialog() = 0;
};

// What the plug-in of a game with personalised adverts must be as well.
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
