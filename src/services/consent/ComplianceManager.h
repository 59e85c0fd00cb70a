#pragma once
#include "services/consent/ConsentManagementPlatform.h"
#include "services/consent/LegalModule.h"

// Finds out the player's age, and whether adverts may be personalised. If the device's consent platform is enabled, the
// platform asks the player about adverts. Owned by the VriskLegalPlugin.
class ComplianceManager : public LegalModule {
public:
    using ComplianceFlowState = LegalFlowState;
    using ConsentType = ConsentManagementPlatform::ConsentType;
    using DebugCMPLocation = ConsentManagementPlatform::DebugCMPLocation;
    FLAG_ENUMERATION(RequestAccessOptions, None = 0, RejectionAllowed = 1, RequireReconsent = 2)

    static constexpr std::string_view NativeCallbackObjectName = "ComplianceCallback";

    struct InitialisationData : LegalModule::InitialisationData {
        bool m_useNativeCMP = false;
    };

    static std::unique_ptr<ComplianceManager> CreateAndInitialiseWithConfig(std::string_view appVersion,
                                                                            Output onOutput = {});
    static std::unique_ptr<ComplianceManager> CreateAndInitialise(const InitialisationData& data, Output onOutput = {});
    void Dispose() override;

    void RegisterPlugin(ICompliancePlugin& plugin) { LegalModule::RegisterPlugin(plugin); }
    using LegalModule::RequestAccess;
    void RequestAccess(RequestAccessData& data, RequestAccessOptions options);
    void SetComplianceFlowState(ComplianceFlowState flowState) { SetLegalFlowState(flowState); }
    bool AgeGateIsValid(const RequestAccessData& data) const;

    bool IsConsentManagementPlatformInUse() const;
    bool HasSpecificVendorConsent(std::string_view vendorID) const; // always true without a consent platform
    bool HasConsentForBehaviouralAdsFromConsentManagementPlatform() const;
    void DebugResetConsentManagementPlatform();
    void DebugSetConsentManagementPlatformLocation(DebugCMPLocation debugLocation);

private:
    ComplianceManager(const Kind& kind, const InitialisationData& data, Output onOutput)
        : LegalModule(kind, data, onOutput) {}

    void TrySetupConsentManagementPlatform();
    Routine RunStep() override;
    void OnAgeTold() override;
    Routine CheckForConsentManagementPlatformRequest();
    // True if the platform has answered, even if the player has refused.
    RoutineOf<bool> AskConsentManagementPlatform(bool underAge);

    Ref<ConsentManagementPlatform> m_consentManagementPlatform; // null unless the configuration enables it
    Ref<ConsentManagementPlatformListener> m_consentManagementPlatformListener;
};
