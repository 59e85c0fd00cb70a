#pragma once
#include "common/Edition.h"
#include "services/consent/ICompliancePlugin.h"
#include "services/consent/LegalRules.h"

// Decides whether the player may play and which adverts he may see, from his consent record and the rules of his
// country. It runs the access flow, a chain of steps that ends with the plug-in's OnAccessGranted.
// The game uses it through the ComplianceManager, which adds the consent platform and the age gate's version.
class LegalModule : public Tracked {
public:
    using RequestAccessData = ::RequestAccessData;
    using AdType = RequestAccessData::AdType;
    using UpdateState = LegalRules::UpdateState;
    using Output = Callback<void(std::string_view)>;
    using AddressCallback = Callback<void(bool success, const std::string& address)>;
    ENUMERATION(LegalFlowState, None, AgeGate, Consent, AdImprovement, AdImprovementConfirmation, AdTypeSelection,
                TrackingAuthorisation, GrantAccess, Complete, Error, ConsentManagementPlatformRequest)
    ENUMERATION(AgeType, Under, Mid, Over)
    ENUMERATION(TrackingAuthorisationStatus, None = -1, NotDetermined, Restricted, Denied, Authorised)
    ENUMERATION(LegalDocumentType, TermsOfUse, PrivacyPolicy)

    static constexpr std::string_view CountryTypeConsent = "consent", CountryTypeCoppa = "coppa",
                                      CountryTypeCcpa = "ccpa", CountryTypeNone = "none";
    static constexpr int DefaultAge = -1;      // not told
    static constexpr int LegalUrlsTimeout = 3; // seconds

    struct InitialisationData : LegalRules::Sources {
        bool m_appAimedAtChildren = true, m_appUsesBehaviouralAds = false;
        std::string m_appVersion;
        int m_assumedAge = Edition::assumedAge; // with 0 the age gate asks a player whose record has no age
    };

    // Starts the update check. Throws for missing or broken sources.
    static std::unique_ptr<LegalModule> CreateAndInitialise(InitialisationData data, Output onOutput = {});
    virtual void Dispose();

    void RegisterPlugin(ILegalPlugin& plugin) { m_plugin = plugin; }
    // The record must live as long as the plug-in.
    void SetRequestAccessData(RequestAccessData& data) { m_requestAccessData = &data; }

    // The flow begins in the next frame, or once the update check has ended.
    void RequestAccess(RequestAccessData& data, bool sendAgeDataToServer, bool requireReconsent);
    void RequestAccess(RequestAccessData& data, std::string isoCountryCode, bool sendAgeDataToServer,
                       bool requireReconsent);
    LegalFlowState FlowState() const { return m_legalFlowState; }
    void SetLegalFlowState(LegalFlowState flowState) { m_legalFlowState = flowState; }
    void TrackingAuthorisationCallback(int status) {
        m_trackingAuthorisationStatus = TrackingAuthorisationStatus(status);
    }

    // Each takes consent back and tells the plug-in, where the country allows it.
    void ChangeAge(int age);
    void OptOut();
    void OptOutAds();

    // The country
    const LegalRules& Rules() const { return m_rules; }
    UpdateState State() const { return m_rules.State(); }
    const std::string& GetCountryConsentType() const;
    bool IsCountryGDPR() const { return GetCountryConsentType() == CountryTypeConsent; }
    bool IsCountryCCPA() const { return GetCountryConsentType() == CountryTypeCcpa; }
    bool IsCountryCOPPA() const { return GetCountryConsentType() == CountryTypeCoppa; }
    int GetCountryOverage() const;
    bool CountryRequiresAgeGate() const;
    bool CountryRequiresAdConsent() const { return !IsCountryOfType(CountryTypeCoppa); }
    bool CountryRequiresConsent() const { return false; } // the publisher's login has asked for it

    // The player
    AgeType GetAgeType() const;
    bool CanShowSetAgeButton() const { return CountryRequiresAgeGate(); }
    bool CanShowOptOutButton() const { return m_requestAccessData && IsCountryOfType(CountryTypeConsent); }
    bool CanShowOptOutAdsButton() const;
    bool ConsentIsValid(const RequestAccessData& data) const;
    bool AdConsentIsValid(const RequestAccessData& data) const;
    bool RequiresImproveExperiencePrompt() const;
    bool ImproveExperienceExcluded() const;
    bool RequiresImproveExperienceConfirmation() const;

    // It always calls back, and with success only for an address of the web.
    void RetrieveLegalDocumentURL(LegalDocumentType documentType, AddressCallback callback);

    Listeners<std::string_view>& OnOutput() { return m_onOutput; }
    void Log(std::string_view message);

protected:
    // In what the two kinds of module differ.
    struct Kind {
        std::string_view name;
        LegalFiles::AgeGateVersion ageGateVersion;
        bool escapesAddresses;
        LegalFlowState firstAdStep, stepAfterAdType;
    };
    LegalModule(const Kind& kind, InitialisationData data, Output onOutput);

    virtual Routine RunStep();
    virtual void OnAgeTold(); // it stands in the record

    ILegalPlugin& Plugin(std::string_view before = "RequestAccess") const;
    RequestAccessData& Record() const;
    const LegalRules::Country& CurrentCountry() const { return m_rules.CurrentCountry(); }
    void SaveRecord() const { Plugin().OnDataChange(Record()); }

    LegalFlowState m_legalFlowState = LegalFlowState::None; // the step that comes next
    bool m_useRestrictedAds = false, m_ageChangedDuringSession = false;

private:
    bool IsCountryOfType(std::string_view type) const;
    void ResetConsentData();
    void ResetAdData();

    Routine CheckForUpdates();
    Routine LegalFlow();
    Routine AgeStep();
    void OnAge(int age);
    void ConsentStep();
    void AdStep();
    Routine TrackingStep();
    Routine RetrieveLegalDocumentURLCoroutine(LegalDocumentType documentType, AddressCallback callback);

    const Kind m_kind;
    const InitialisationData m_initialisationData;
    LegalRules m_rules;
    Ref<ILegalPlugin> m_plugin;
    RequestAccessData* m_requestAccessData = nullptr;
    Listeners<std::string_view> m_onOutput;

    Ref<Running> m_downloadCoroutine, m_legalDocumentCoroutine, m_legalFlowCoroutine;
    bool m_sendAgeDataToServer = false, m_requireReconsent = false, m_waitingForAge = false;
    TrackingAuthorisationStatus m_trackingAuthorisationStatus = TrackingAuthorisationStatus::None;
};
