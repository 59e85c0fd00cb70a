/*
 * Runs the access flow as a coroutine that moves m_legalFlowState from step to step until it is
 * Complete. The constructor starts the check for newer legal files; RequestAccess keeps a pointer
 * to the caller's record and starts LegalFlow, which waits for that check, clears old consent if
 * necessary and then calls RunStep repeatedly. The steps change the shared record, save it through
 * the plugin and finish with OnAccessGranted. ChangeAge, OptOut and OptOutAds clear consent in the
 * same record and can report OnAccessRevoked. RegisterPlugin must come before RequestAccess, which
 * otherwise throws.
 */
#include "services/consent/LegalModule.h"
#include "core/files/UrlUtils.h"
#include "core/logging/QVOutput.h"
#include "core/platform/QVCore.h"
#include "core/routines/CoroutineUtils.h"
#include "engine/text/Unicode.h"

using Quovell::CoroutineUtils;
using enum LegalModule::LegalFlowState;

namespace {

// Escapes only the two addresses that m_rules uses. The address of the documents file comes from
// the plugin, and is escaped in RetrieveLegalDocumentURLCoroutine.
LegalRules::Sources WithEscapedAddresses(LegalRules::Sources sources) {
    sources.m_versionFileURL = UrlUtils::GetEscaped(sources.m_versionFileURL);
    sources.m_countryRegulationIndexFileURL = UrlUtils::GetEscaped(sources.m_countryRegulationIndexFileURL);
    return sources;
}

}

// With these settings the advert steps go from AdImprovement through AdTypeSelection straight to
// GrantAccess, so the flow doesn't pass through TrackingAuthorisation by itself.
std::unique_ptr<LegalModule> LegalModule::CreateAndInitialise(InitialisationData data, Output onOutput) {
    constexpr Kind kind{.name = "Legal",
                        .ageGateVersion = LegalFiles::AgeGateVersion::Optional,
                        .escapesAddresses = true,
                        .firstAdStep = AdImprovement,
                        .stepAfterAdType = GrantAccess};
    return std::unique_ptr<LegalModule>(new LegalModule(kind, std::move(data), onOutput));
}

LegalModule::LegalModule(const Kind& kind, InitialisationData data, Output onOutput)
    : m_kind(kind), m_initialisationData(data),
      m_rules(kind.escapesAddresses ? WithEscapedAddresses(data) : data, kind.ageGateVersion) {
    m_onOutput.Add(onOutput);
    m_downloadCoroutine = CoroutineUtils::RunCoroutine(CheckForUpdates());
}

void LegalModule::Dispose() {
    m_onOutput.RemoveAll();
    m_legalFlowState = None;
    // The coroutines use members of this module after each wait, so they must not go on once it is
    // disposed of.
    for (const Ref<Running> routine : {m_downloadCoroutine, m_legalDocumentCoroutine, m_legalFlowCoroutine})
        StopRoutine(routine);
}

void LegalModule::Log(std::string_view message) { m_onOutput(fmt::format("[{}] {}", m_kind.name, message)); }

ILegalPlugin& LegalModule::Plugin(std::string_view before) const {
    if (!m_plugin)
        throw std::logic_error(fmt::format("No plugin as been registered, call RegisterPlugin before {}", before));
    return *m_plugin;
}

RequestAccessData& LegalModule::Record() const {
    // Tests the plugin as well, because the record is only required to live as long as the plugin
    // does.
    if (!m_requestAccessData || !m_plugin) throw std::logic_error("There is no consent record before RequestAccess.");
    return *m_requestAccessData;
}

Routine LegalModule::CheckForUpdates() {
    // Sets the flag but never clears it, so that a new consent demanded by RequestAccess in the
    // meantime isn't lost.
    if (co_await m_rules.CheckForUpdates()) m_requireReconsent = true;
    Log(fmt::format("The legal files: {}", NameOf(State())));
}

const std::string& LegalModule::GetCountryConsentType() const {
    // Called only for its exception: without a plugin, this method and the IsCountry methods based
    // on it throw.
    Plugin();
    return CurrentCountry().type;
}

bool LegalModule::IsCountryOfType(std::string_view type) const {
    return EqualIgnoringCase(CurrentCountry().type, type);
}

int LegalModule::GetCountryOverage() const {
    const LegalRules::Country& country = CurrentCountry();
    return country.overAge == LegalRules::DefaultOverAge ? country.age : country.overAge;
}

bool LegalModule::CountryRequiresAgeGate() const {
    return m_initialisationData.m_appAimedAtChildren && (IsCountryGDPR() || IsCountryCCPA() || IsCountryCOPPA());
}

// Example with age 13 and overAge 16: a player of 12 is Under, 14 is Mid and 16 is Over. If
// overAge is -1, both limits are 13, and nobody is Mid.
LegalModule::AgeType LegalModule::GetAgeType() const {
    const int age = Record().m_playerAge;
    if (age >= GetCountryOverage()) return AgeType::Over;
    // A player who has not entered an age (-1) counts as Over where the country has no separate
    // adult limit. Elsewhere -1 lies below the country's age, which gives Under.
    if (age == DefaultAge && CurrentCountry().overAge == LegalRules::DefaultOverAge) return AgeType::Over;
    return age < CurrentCountry().age ? AgeType::Under : AgeType::Mid;
}

bool LegalModule::CanShowOptOutAdsButton() const {
    // The null test comes first because Record() throws without a record. The ages stop matching
    // after ResetAdData: a player of 20 is then compared with 0, and the button disappears.
    return m_requestAccessData && CountryRequiresAdConsent() && Record().m_playerAge >= CurrentCountry().age &&
           Record().m_playerAge == Record().m_lastConsentedAdAge;
}

// An age of 0 means that no consent was given, and a changed age makes the old consent invalid.
// Consent to version 5 is valid while the known version is 4 or 5, but not once it is 6.
bool LegalModule::ConsentIsValid(const RequestAccessData& data) const {
    return data.m_lastConsentedAge != 0 && data.m_lastConsentedAge == data.m_playerAge &&
           data.m_lastConsentedLegalVersion >= m_rules.Versions().L;
}

bool LegalModule::AdConsentIsValid(const RequestAccessData& data) const {
    return data.m_lastConsentedAdAge != 0 && data.m_lastConsentedAdAge == data.m_playerAge &&
           Record().m_adType != AdType::None;
}

bool LegalModule::RequiresImproveExperiencePrompt() const {
    return IsCountryOfType(CountryTypeCcpa) || (IsCountryOfType(CountryTypeConsent) && GetAgeType() != AgeType::Mid);
}

// Adults are excluded only on the initial boot in a "ccpa" country, players who are Under always,
// and players who are Mid never.
bool LegalModule::ImproveExperienceExcluded() const {
    if (GetAgeType() == AgeType::Over) return Record().m_initialBoot && IsCountryOfType(CountryTypeCcpa);
    return GetAgeType() == AgeType::Under;
}

// Only players who are Mid need this confirmation, and not while the device's own tracking
// question is still to come.
bool LegalModule::RequiresImproveExperienceConfirmation() const {
    const bool deviceWillAsk = QVCore::CanDeviceRequestTrackingAuthorisation() &&
                               m_trackingAuthorisationStatus == TrackingAuthorisationStatus::NotDetermined;
    return GetAgeType() == AgeType::Mid && !deviceWillAsk;
}

void LegalModule::RequestAccess(RequestAccessData& data, std::string isoCountryCode, bool sendAgeDataToServer,
                                bool requireReconsent) {
    // Comes before SetCountryCode, so that a call without a plugin throws before it changes the
    // rules.
    Plugin();
    if (!isoCountryCode.empty()) m_rules.SetCountryCode(std::move(isoCountryCode));
    RequestAccess(data, sendAgeDataToServer, requireReconsent);
}

void LegalModule::RequestAccess(RequestAccessData& data, bool sendAgeDataToServer, bool requireReconsent) {
    Plugin();
    const bool lacksOrigin = data.m_lastConsentedCountryCode.empty() || data.m_lastConsentedAppVersion.empty();
    // Fills in the origin of a consent that was stored without one. Otherwise the empty country
    // code would look like a move to another country below, and could cancel the consent.
    if (data.m_lastConsentedLegalVersion != 0 && lacksOrigin) {
        data.m_lastConsentedCountryCode = m_rules.CountryCode();
        data.m_lastConsentedAppVersion = m_initialisationData.m_appVersion;
    }
    SetRequestAccessData(data);
    m_sendAgeDataToServer = sendAgeDataToServer;

    const bool hasMoved = !EqualIgnoringCase(m_rules.CountryCode(), data.m_lastConsentedCountryCode);
    if (requireReconsent || (hasMoved && m_initialisationData.m_appUsesBehaviouralAds)) m_requireReconsent = true;
    // Reads the present status before the flow starts, because TrackingStep asks the player only
    // if it is NotDetermined.
    TrackingAuthorisationCallback(QVCore::RequestTrackingAuthorisationStatus());
    // After an earlier request the state is still Complete, and LegalFlow would end without
    // running a step.
    m_legalFlowState = None;
    m_legalFlowCoroutine = CoroutineUtils::RunCoroutine(LegalFlow());
}

Routine LegalModule::LegalFlow() {
    co_await NextFrame(); // wait one frame, so that "LegalAccessRevoked" is raised before "LegalAccessGranted"
    co_await Until([this] { return State() != UpdateState::CheckingForUpdates; });
    // Reads and clears the flag together, so that one demand for new consent resets the record
    // only once.
    if (std::exchange(m_requireReconsent, false)) {
        ResetConsentData();
        ResetAdData();
        SaveRecord();
    }
    // Each step must set the next state, or the same step runs again.
    while (m_legalFlowState != Complete) {
        Log(NameOf(m_legalFlowState));
        co_await RunStep();
    }
    m_ageChangedDuringSession = false;
}

// States without a step here, such as ConsentManagementPlatformRequest, end in the exception of
// the default case. A subclass that uses them must handle them in its own RunStep.
Routine LegalModule::RunStep() {
    switch (m_legalFlowState) {
    case None: m_legalFlowState = AgeGate; break;
    case AgeGate: co_await AgeStep(); break;
    case Consent: ConsentStep(); break;
    case AdImprovement:
    case AdImprovementConfirmation:
    case AdTypeSelection: AdStep(); break;
    case TrackingAuthorisation: co_await TrackingStep(); break;
    case GrantAccess:
        // Set m_legalFlowState before calling OnAccessGranted, because OnAccessGranted may start the next request.
        m_legalFlowState = Complete;
        Plugin().OnAccessGranted(m_useRestrictedAds);
        break;
    case Error: throw std::logic_error(fmt::format("{} flow errored.", m_kind.name));
    default: throw std::out_of_range(fmt::format("The {} flow has no step {}.", m_kind.name, ToText(m_legalFlowState)));
    }
}

Routine LegalModule::AgeStep() {
    if (m_initialisationData.m_assumedAge > 0) Record().m_playerAge = m_initialisationData.m_assumedAge;
    // Any age below 1 counts as unknown, which covers both DefaultAge and 0.
    if (CountryRequiresAgeGate() && Record().m_playerAge < 1) {
        // Must be set before the plugin is asked: if the plugin answers during the call, setting
        // it afterwards would undo OnAge's change, and the wait would never end.
        m_waitingForAge = true;
        Plugin().RequestPlayerAge(Bind<&LegalModule::OnAge>(this));
        co_await Until([this] { return !m_waitingForAge; });
    }
    m_legalFlowState = Consent;
}

void LegalModule::OnAge(int age) {
    Record().m_playerAge = age;
    m_waitingForAge = false;
    OnAgeTold();
}

void LegalModule::OnAgeTold() {
    if (m_sendAgeDataToServer) SaveRecord();
}

void LegalModule::ConsentStep() {
    // Without behavioural adverts the flow skips AdStep, so the restriction for children has to be
    // set here.
    if (GetAgeType() == AgeType::Under) m_useRestrictedAds = true;
    m_legalFlowState = m_initialisationData.m_appUsesBehaviouralAds ? m_kind.firstAdStep : GrantAccess;
}

// Runs the steps AdImprovement, AdImprovementConfirmation and AdTypeSelection. Doesn't ask the player, because the
// publisher's login has already asked for consent. Whether adverts may be personalised depends on the player's age.
void LegalModule::AdStep() {
    RequestAccessData& record = Record();
    if (!m_plugin.As<IAdCompliancePlugin>()) {
        // The next RunStep turns this state into an exception, so a game with behavioural adverts
        // can't get past this point without the second interface.
        m_legalFlowState = Error;
    } else if (m_legalFlowState == AdTypeSelection) {
        // Children always get restricted adverts, even if their m_adType still has its default value, Behavioural.
        m_useRestrictedAds = record.m_adType != AdType::Behavioural || GetAgeType() == AgeType::Under;
        m_legalFlowState = m_kind.stepAfterAdType;
    } else {
        // Fills in only a missing choice and keeps an existing one. With an age limit of 13, a
        // player of 18 gets Behavioural and an advert consent age of 18; a player of 10 gets
        // Generic, and no consent is noted.
        if (m_legalFlowState == AdImprovement && record.m_adType == AdType::None) {
            const bool isUnderAge = GetAgeType() == AgeType::Under;
            record.m_adType = isUnderAge ? AdType::Generic : AdType::Behavioural;
            if (!isUnderAge) record.m_lastConsentedAdAge = record.m_playerAge;
            SaveRecord();
        }
        m_legalFlowState = AdTypeSelection;
    }
}

Routine LegalModule::TrackingStep() {
    const auto isOpen = [this] { return m_trackingAuthorisationStatus == TrackingAuthorisationStatus::NotDetermined; };
    if (!m_useRestrictedAds && QVCore::CanDeviceRequestTrackingAuthorisation()) {
        // The status arrives as a plain number, so it may have no name in the enumeration. That is
        // only logged, and the flow goes on.
        if (NameOf(m_trackingAuthorisationStatus).empty())
            QVOutput::LogError("Compliance Manager - Unsupported tracking status: {}",
                               int(m_trackingAuthorisationStatus));
        if (isOpen()) {
            // Kept in a variable so that the same handler can be removed after the wait. It is
            // added before the request, so that an immediate answer isn't missed.
            const auto handler = Bind<&LegalModule::TrackingAuthorisationCallback>(this);
            QVCore::Instance()->AddTrackingAuthorisationHandler(handler);
            QVCore::RequestTrackingAuthorisation();
            co_await Until([&] { return !isOpen(); });
            QVCore::Instance()->RemoveTrackingAuthorisationHandler(handler);
        }
    }
    // Access is granted whatever the player answers, and the answer doesn't change
    // m_useRestrictedAds here.
    m_legalFlowState = GrantAccess;
}

// Leaves m_playerAge alone and doesn't save, so callers must call SaveRecord afterwards.
void LegalModule::ResetConsentData() {
    RequestAccessData& record = Record();
    record.m_lastConsentedLegalVersion = record.m_lastConsentedCountryVersion = 0;
    record.m_lastConsentedAge = record.m_lastConsentedTargetAge = record.m_lastConsentedAgeGateVersion = 0;
    record.m_lastConsentedCountryCode = record.m_lastConsentedAppVersion = "";
}

void LegalModule::ResetAdData() {
    RequestAccessData& record = Record();
    record.m_lastConsentedAdAge = record.m_lastConsentedTargetAdAge = 0;
    // None makes the next AdImprovement step choose the advert type again by age.
    record.m_adType = AdType::None;
}

void LegalModule::ChangeAge(int age) {
    ILegalPlugin& plugin = Plugin();
    if (age == Record().m_playerAge) return;
    Record().m_playerAge = age;
    m_ageChangedDuringSession = true;
    if (!CountryRequiresAgeGate()) return SaveRecord();
    ResetConsentData();
    ResetAdData();
    SaveRecord();
    // Comes last, so that the plugin finds the record already cleared and saved if it reacts with
    // a new request.
    plugin.OnAccessRevoked(/*dueToOptOut=*/false);
}

void LegalModule::OptOut() {
    ILegalPlugin& plugin = Plugin("OptOut");
    if (!CanShowOptOutButton()) return;
    ResetConsentData();
    ResetAdData();
    SaveRecord();
    plugin.OnAccessRevoked(/*dueToOptOut=*/true);
}

void LegalModule::OptOutAds() {
    ILegalPlugin& plugin = Plugin("OptOutAds");
    if (!CanShowOptOutAdsButton()) return;
    m_legalFlowState = None;
    ResetAdData();
    SaveRecord();
    plugin.OnAccessRevoked(/*dueToOptOut=*/true);
}

void LegalModule::RetrieveLegalDocumentURL(LegalDocumentType documentType, AddressCallback callback) {
    Plugin();
    // The coroutine is kept in a member so that Dispose can stop it.
    m_legalDocumentCoroutine = CoroutineUtils::RunCoroutine(RetrieveLegalDocumentURLCoroutine(documentType, callback));
}

Routine LegalModule::RetrieveLegalDocumentURLCoroutine(LegalDocumentType documentType, AddressCallback callback) {
    const std::string list = Plugin().GetLegalDocumentsFileURL();
    const std::string file =
        co_await FetchLegalFile(m_kind.escapesAddresses ? UrlUtils::GetEscaped(list) : list, LegalUrlsTimeout);
    // A file that can't be read gives two empty addresses, so the callback gets false instead of
    // being left out.
    const auto documents = LegalFiles::ReadDocuments(file).value_or(ComplianceLegalDocumentsAPI());
    const std::string& address = documentType == LegalDocumentType::TermsOfUse ? documents.TOU : documents.PP;
    // `address` refers to a local variable of this coroutine, so a callback that needs it later
    // must copy it.
    callback(!address.empty(), address);
}
