#pragma once
#include "core/logging/ConditionalOutput.h"
#include "core/systems/MonoSingleton.h"
#include "services/consent/ComplianceManager.h"
#include "services/consent/ConsentPage.h"

class Dialog_PlayerConsent;

// Asks the player the ComplianceManager's questions about age and adverts, stores the answers, and raises
// "LegalAccessGranted" when the player may play. Lives in the global scene.
class VriskLegalPlugin : public MonoSingleton<VriskLegalPlugin>,
                         public ICompliancePlugin,
                         public IAdCompliancePlugin,
                         public IConditionalLogger {
public:
    // Preference in which the developers' page stores a test location for the consent platform.
    static constexpr std::string_view CMPDebugLocationKey = "CMPDebugLocationKey";
    static constexpr std::string_view PlayerConsentDialog = "Player Consent Dialog",
                                      PlayerOptOutConsentDialog = "Player Consent Dialog Optout";

    // Returns true when the questions about age and consent have been answered.
    static bool AccessGranted() { return Known().accessGranted; }
    static bool ConsentedBehaviouralAds() { return AccessGranted() && !RestrictedAdsMode(); }
    static bool RestrictedAdsMode() { return Known().restrictedAdsMode; } // only generic adverts are allowed
    // True for children, and until AccessGranted() returns true for the first time.
    static bool RestrictedAgeMode() { return Known().restrictedAgeMode; }
    static bool RestrictedAdsModeInited() { return Known().isDecided; }
    static bool RestrictedAgeModeInited() { return Known().isDecided; }
    static int UserAge() { return Known().userAge; }
    static bool UserHasEnteredAValidAge() { return UserAge() > 0; }
    static bool HasSpecificVendorConsent(std::string_view vendorID);
    static bool IsCountryGDPR();
    static int AgeRequirement();

    static ComplianceManager& ComplianceManagerInstance() { return *Instance()->m_complianceManager; }
    static void OpenWebView(std::string_view url);
    static std::string GetSaveFilePath();
    static void DeleteSaveData();

    void ShowConsentPage(ConsentPage state);

    // Called by the ComplianceManager.
    void RequestPlayerAge(Callback<void(int)> callback) override;
    void RequestConsent(bool underAge, Answer callback) override;
    void RequestConsent(bool underAge, Answer callbackAccept, Answer callbackReject) override;
    void RequestAdImprovementConsent(Answer callbackAccept, Answer callbackReject) override;
    void RequestAdImprovementConfirmation(Answer callbackAccept, Answer callbackCancel) override;
    void RequestAdType(Callback<void(AdType)> callbackAccept, Answer callbackCancel) override;
    void OnAdTypeSelectionChanged(AdType) override {}
    void OnShowExternalConsentDialog() override { ShowConsentPage(ConsentPage::WaitForExternalDialog); }
    void OnDataChange(const RequestAccessData& newDataToSave) override;
    void OnAccessGranted(bool restrictedAdsMode) override;
    void OnAccessRevoked(bool dueToOptOut) override;
    std::string GetLegalDocumentsFileURL() const override;

protected:
    void OnStart() override;

private:
    struct Outcome {
        bool isDecided = false, accessGranted = false;
        bool restrictedAdsMode = true, restrictedAgeMode = true;
        int userAge = 18;
    };
    static Outcome Known() { return NotNull() ? Instance()->m_outcome : Outcome(); }

    // A question to the player, with one callback to accept and one to decline. The first answer clears both callbacks.
    template <class... Choice> struct Question {
        void Accept(Choice... choice) { std::exchange(*this, {}).accept(choice...); }
        void Decline() { std::exchange(*this, {}).decline(); }

        Callback<void(Choice...)> accept;
        Answer decline;
    };

    void LoadData(bool initialBoot);
    void SaveData() const;
    void OnOutput(std::string_view message) const { ConditionalLog(message); }

    void Event_RequireComplianceManagerAccess();
    void Event_AgeSetAtBoot(int age);
    void Event_AgeChanged(int age) { m_complianceManager->ChangeAge(age); }
    void Event_LegalConsentGiven() { m_consent.Accept(); }
    void Event_LegalAdImprovementConsentAccepted() { m_adImprovement.Accept(); }
    void Event_LegalAdImprovementConsentRejected() { m_adImprovement.Decline(); }
    void Event_LegalAdConfirmationAccepted() { m_adConfirmation.Accept(); }
    void Event_LegalAdConfirmationCancelled() { m_adConfirmation.Decline(); }
    void Event_LegalAdTypeAccepted(AdType adType) { m_adType.Accept(adType); }
    void Event_LegalAdTypeCancelled() { m_adType.Decline(); }

    RequestAccessData m_requestAccessData{.m_initialBoot = true};
    std::unique_ptr<ComplianceManager> m_complianceManager;
    Outcome m_outcome;

    std::string_view m_playerConsentDialog = PlayerConsentDialog;
    Ref<Dialog_PlayerConsent> m_dialogPlayerConsent;
    Question<int> m_age;
    Question<> m_consent, m_adImprovement, m_adConfirmation;
    Question<AdType> m_adType;

    DESCRIBE(VriskLegalPlugin, MonoSingleton<VriskLegalPlugin>)
};
