#pragma once
#include "services/consent/ICompliancePlugin.h"
#include "services/consent/LegalRules.h"

// Decides by the player's age, consent and country whether the player may play, and which adverts may be shown. The
// game uses the subclass ComplianceManager.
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
    static constexpr int DefaultAge = -1;      // the player has not entered an age
    static constexpr int LegalUrlsTimeout = 3; // seconds

    struct InitialisationData : LegalRules::Sources {
        bool m_appAimedAtChildren = true, m_appUsesBehaviouralAds = false;
        std::string m_appVersion;
        int m_assumedAge = 18; // counts as every player's age; tests set 0, so that the age gate asks for the age
    };

    // Creates the module, and starts to look for newer legal texts and rules on the server. Throws if `data` is
    // incomplete.
    static std::unique_ptr<LegalModule> CreateAndInitialise(InitialisationData data, Output onOutput = {});
    virtual void Dispose();

    void RegisterPlugin(ILegalPlugin& plugin) { m_plugin = plugin; }
    // Keeps a pointer to `data`, which must live as long as the registered ILegalPlugin.
    void SetRequestAccessData(RequestAccessData& data) { m_requestAccessData = &data; }

    // Asks for the player's age and consent, but not before the search for newer legal texts has ended.
    void RequestAccess(RequestAccessData& data, bool sendAgeDataToServer, bool requireReconsent);
    void RequestAccess(RequestAccessData& data, std::string isoCountryCode, bool sendAgeDataToServer,
                       bool requireReconsent);
    LegalFlowState FlowState() const { return m_legalFlowState; }
    void SetLegalFlowState(LegalFlowState flowState) { m_legalFlowState = flowState; }
    void TrackingAuthorisationCallback(int status) {
        m_trackingAuthorisationStatus = TrackingAuthorisationStatus(status);
    }

    // Sets the player's age. If the country requires an age gate, also cancels all consent and calls OnAccessRevoked of
    // the registered ILegalPlugin.
    void ChangeAge(int age);
    // Withdraws the player's consent to the privacy terms and to personalised adverts. Does nothing if
    // CanShowOptOutButton() is false.
    void OptOut();
    // Withdraws only the consent to personalised adverts. Does nothing if CanShowOptOutAdsButton() is false.
    void OptOutAds();

    // Rules of the player's country
    const LegalRules& Rules() const { return m_rules; }
    UpdateState State() const { return m_rules.State(); }
    const std::string& GetCountryConsentType() const;
    bool IsCountryGDPR() const { return GetCountryConsentType() == CountryTypeConsent; }
    bool IsCountryCCPA() const { return GetCountryConsentType() == CountryTypeCcpa; }
    bool IsCountryCOPPA() const { return GetCountryConsentType() == CountryTypeCoppa; }
    int GetCountryOverage() const;
    bool CountryRequiresAgeGate() const;
    bool CountryRequiresAdConsent() const { return !IsCountryOfType(CountryTypeCoppa); }
    bool CountryRequiresConsent() const { return false; } // the publisher's login has already asked for consent

    AgeType GetAgeType() const;
    bool CanShowSetAgeButton() const { return CountryRequiresAgeGate(); }
    bool CanShowOptOutButton() const { return m_requestAccessData && IsCountryOfType(CountryTypeConsent); }
    bool CanShowOptOutAdsButton() const;
    bool ConsentIsValid(const RequestAccessData& data) const;
    bool AdConsentIsValid(const RequestAccessData& data) const;
    bool RequiresImproveExperiencePrompt() const;
    bool ImproveExperienceExcluded() const;
    bool RequiresImproveExperienceConfirmation() const;

    // Always calls `callback`. `success` is true only if the document's web address was found.
    void RetrieveLegalDocumentURL(LegalDocumentType documentType, AddressCallback callback);

    Listeners<std::string_view>& OnOutput() { return m_onOutput; }
    void Log(std::string_view message);

protected:
    // Settings that differ between LegalModule and its subclass ComplianceManager.
    struct Kind {
        std::string_view name;
        LegalFiles::AgeGateVersion ageGateVersion;
        bool escapesAddresses;
        LegalFlowState firstAdStep, stepAfterAdType;
    };
    LegalModule(const Kind& kind, InitialisationData data, Output onOutput);

    virtual Routine RunStep();
    virtual void OnAgeTold(); // called after the player's age has been stored in Record()

    ILegalPlugin& Plugin(std::string_view before = "RequestAccess") const;
    RequestAccessData& Record() const;
    const LegalRules::Country& CurrentCountry() const { return m_rules.CurrentCountry(); }
    void SaveRecord() const { Plugin().OnDataChange(Record()); }

    LegalFlowState m_legalFlowState = LegalFlowState::None; // next step of RequestAccess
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
