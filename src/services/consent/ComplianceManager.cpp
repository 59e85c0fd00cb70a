/*
 * Extends the steps of LegalModule with one that lets a consent platform decide the type of
 * adverts. RunStep picks out that step and leaves the others to the base class. The step sends a
 * request to the platform, waits while callbacks on a listener object report its progress, and
 * then writes the advert type to the player's record. Without a platform in use, or where consent
 * is not required, the flow goes on to the AdImprovement step instead.
 */
#include "services/consent/ComplianceManager.h"
#include "core/config/SystemConfiguration.h"
#include "core/logging/QVOutput.h"
#include "core/time/TimeUtils.h"
#include "services/consent/QVComplianceConfiguration.h"

namespace {

using Step = ComplianceManager::ComplianceFlowState;

// Follows the progress of one request to the consent platform.
struct PlatformRequest : Tracked {
    // The callbacks capture this, so the object must stay at one address while they can run. An
    // error sets hasEnded too, so that a routine waiting for the end also wakes after a failure.
    explicit PlatformRequest(ConsentManagementPlatformListener& listener) {
        listener.OnRequestedConsent.Add(*this, [this] { isUnderWay = true; });
        listener.OnRequestConsentSuccess.Add(*this, [this] { hasEnded = true; });
        listener.OnRequestConsentError.Add(*this, [this](std::string_view message) {
            QVOutput::LogError("Failed to retrieve consent from CMP with message: {}", message);
            hasEnded = hasFailed = true;
        });
    }

    bool isUnderWay = false, hasEnded = false, hasFailed = false;
};

}

std::unique_ptr<ComplianceManager> ComplianceManager::CreateAndInitialiseWithConfig(std::string_view appVersion,
                                                                                    Output onOutput) {
    const Ref<QVComplianceConfiguration> configuration = SystemConfiguration::GetConfig<QVComplianceConfiguration>();
    return CreateAndInitialise(configuration->CreateInitialisationData(appVersion), onOutput);
}

std::unique_ptr<ComplianceManager> ComplianceManager::CreateAndInitialise(const InitialisationData& data,
                                                                          Output onOutput) {
    constexpr Kind kind{.name = "Compliance",
                        .ageGateVersion = LegalFiles::AgeGateVersion::Required,
                        .escapesAddresses = false,
                        .firstAdStep = Step::ConsentManagementPlatformRequest,
                        .stepAfterAdType = Step::TrackingAuthorisation};
    std::unique_ptr<ComplianceManager> manager(new ComplianceManager(kind, data, onOutput));
    // Without this call both platform members stay null, which IsConsentManagementPlatformInUse
    // reports as not in use.
    if (data.m_useNativeCMP) manager->TrySetupConsentManagementPlatform();
    return manager;
}

void ComplianceManager::TrySetupConsentManagementPlatform() {
    Object& receiver = Object::Make(std::string(NativeCallbackObjectName));
    receiver.KeepAcrossScenes();
    // The listener is attached before Initialise passes on the name of its object, so it exists
    // before the platform can report anything to that name.
    m_consentManagementPlatformListener = receiver.Add<ConsentManagementPlatformListener>();
    m_consentManagementPlatform = Shared<ConsentManagementPlatform>();
    m_consentManagementPlatform->Initialise(receiver.Name(), QVDebug::IsDevelopmentBuild());
}

void ComplianceManager::Dispose() {
    LegalModule::Dispose();
    // The member is emptied before the object is destroyed, so a second Dispose finds null and
    // destroys nothing.
    if (const auto listener = std::exchange(m_consentManagementPlatformListener, {})) listener->GetObject().Destroy();
}

void ComplianceManager::RequestAccess(RequestAccessData& data, RequestAccessOptions options) {
    RequestAccess(data, /*sendAgeDataToServer=*/false, HasFlag(options, RequestAccessOptions::RequireReconsent));
}

bool ComplianceManager::AgeGateIsValid(const RequestAccessData& data) const {
    // A player who is not over the age limit must have told the age under the current version:
    // with version 3 in the rules, a record with 2 is invalid until OnAgeTold raises it to 3.
    return GetAgeType() == AgeType::Over || data.m_lastConsentedAgeGateVersion >= Rules().Versions().A;
}

void ComplianceManager::OnAgeTold() {
    RequestAccessData& record = Record();
    // Taking the maximum means that older rules never lower the version: a record with 5 stays at
    // 5 when the rules have 3.
    record.m_lastConsentedAgeGateVersion = std::max(record.m_lastConsentedAgeGateVersion, Rules().Versions().A);
    record.m_lastAgeSetTimestampSeconds = TimeUtils::ToUnixTimeSeconds(DateTime::LocalNow());
    SaveRecord();
}

bool ComplianceManager::IsConsentManagementPlatformInUse() const {
    return m_consentManagementPlatform && m_consentManagementPlatform->IsEnabled();
}

bool ComplianceManager::HasSpecificVendorConsent(std::string_view vendorID) const {
    return !IsConsentManagementPlatformInUse() || m_consentManagementPlatform->HasSpecificVendorConsent(vendorID);
}

bool ComplianceManager::HasConsentForBehaviouralAdsFromConsentManagementPlatform() const {
    // A missing platform or an unfinished flow means no consent here, whereas
    // HasSpecificVendorConsent returns true without a platform.
    if (!m_consentManagementPlatform || !m_consentManagementPlatform->IsConsentFlowComplete()) return false;
    const QVComplianceConfiguration& needs = *SystemConfiguration::GetConfig<QVComplianceConfiguration>();
    return m_consentManagementPlatform->CanRequestPersonalisedAds(needs.CMPRequiredPurposeIndices(),
                                                                  needs.CMPRequiredLegitimateInterestIndices());
}

void ComplianceManager::DebugResetConsentManagementPlatform() {
    if (IsConsentManagementPlatformInUse()) m_consentManagementPlatform->DebugReset();
}

void ComplianceManager::DebugSetConsentManagementPlatformLocation(DebugCMPLocation debugLocation) {
    if (IsConsentManagementPlatformInUse()) m_consentManagementPlatform->DebugSetLocation(debugLocation);
}

Routine ComplianceManager::RunStep() {
    if (FlowState() == Step::ConsentManagementPlatformRequest) return CheckForConsentManagementPlatformRequest();
    return LegalModule::RunStep();
}

Routine ComplianceManager::CheckForConsentManagementPlatformRequest() {
    // The status is read anew at each use, because the request below can change it. The lambda
    // dereferences the platform, so it may be called only after the check that the platform is in
    // use.
    const auto status = [this] { return m_consentManagementPlatform->GetConsentStatus(); };
    if (!IsConsentManagementPlatformInUse() || status() == ConsentType::NotRequired)
        co_return SetComplianceFlowState(Step::AdImprovement);

    const bool underAge = GetAgeType() == AgeType::Under;
    const bool answered = co_await AskConsentManagementPlatform(underAge);
    if (answered && status() == ConsentType::NotRequired) co_return SetComplianceFlowState(Step::AdImprovement);

    const bool isKnownStatus = !NameOf(status()).empty();
    // Personalised adverts need every condition to hold: the player is not under age, the request
    // has not failed, the status is a named value of ConsentType, and the platform reports consent
    // for the required purposes. Any doubt leads to generic adverts.
    m_useRestrictedAds =
        underAge || !answered || !isKnownStatus || !HasConsentForBehaviouralAdsFromConsentManagementPlatform();
    RequestAccessData& record = Record();
    record.m_adType = m_useRestrictedAds ? AdType::Generic : AdType::Behavioural;
    // For a player aged 20 in a country whose age is 16, the record gets 20 and 16. For a player
    // under age, both fields keep their earlier values.
    if (!underAge) {
        record.m_lastConsentedAdAge = record.m_playerAge;
        record.m_lastConsentedTargetAdAge = CurrentCountry().age;
    }
    SaveRecord();
    SetComplianceFlowState(Step::TrackingAuthorisation);
}

RoutineOf<bool> ComplianceManager::AskConsentManagementPlatform(bool underAge) {
    const Ref<ConsentManagementPlatform> platform = m_consentManagementPlatform;
    const bool modifyExisting = !Record().m_initialBoot && platform->IsConsentFlowComplete();
    // The request object must exist before RequestConsent is called, or a callback that comes
    // during the call would be missed.
    const PlatformRequest request(*m_consentManagementPlatformListener);
    platform->RequestConsent(underAge, modifyExisting);
    // A request can fail before it is reported as under way, so waiting for isUnderWay alone might
    // never end.
    co_await Until([&] { return request.isUnderWay || request.hasEnded; });

    // If consent was completed earlier and nothing calls for a new answer, the dialog is skipped
    // and the routine returns without waiting for the end of the request. The result is then true
    // unless an error has already come in.
    if (modifyExisting || m_ageChangedDuringSession || !platform->IsConsentFlowComplete()) {
        // The cast relies on the plugin being an ICompliancePlugin, as the RegisterPlugin of this
        // class demands; another type would throw std::bad_cast.
        dynamic_cast<ICompliancePlugin&>(Plugin()).OnShowExternalConsentDialog();
        co_await Until([&] { return request.hasEnded; });
    }
    co_return !request.hasFailed;
}
