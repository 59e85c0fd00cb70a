#pragma once
#include "services/consent/ConsentManagementPlatform.h"
#include "services/consent/LegalModule.h"

// The game's access flow: that of the LegalModule, in which the device's consent platform may decide about
// personalised adverts. The VriskLegalPlugin owns it.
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

    // The consent platform
    bool IsConsentManagementPlatformInUse() const;
    bool HasSpecificVendorConsent(std::string_view vendorID) const; // true where no platform is in use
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
    RoutineOf<bool> AskConsentManagementPlatform(bool underAge); // false after an error

    Ref<ConsentManagementPlatform> m_consentManagementPlatform; // none unless the configuration wants it
    Ref<ConsentManagementPlatformListener> m_consentManagementPlatformListener;
};
