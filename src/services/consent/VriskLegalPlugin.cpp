/*
 * Connects the ComplianceManager with the dialogs and with the saved answers. A Request method
 * stores the manager's callbacks in a Question and shows a page; the player's answer comes back as
 * an event, whose handler runs the matching callback. OnDataChange saves the answers.
 * OnAccessGranted and OnAccessRevoked update m_outcome, from which the static queries read.
 */
#include "services/consent/VriskLegalPlugin.h"
#include "common/VersionIdentifiers.h"
#include "common/events/EventDispatch.h"
#include "common/localisation/StringTable.h"
#include "core/json/JSONRecord.h"
#include "core/platform/QVCore.h"
#include "engine/device/Device.h"
#include "engine/io/Files.h"
#include "engine/io/Folders.h"
#include "engine/io/Paths.h"
#include "services/consent/QVWebView.h"
#include "services/consent/dialogs/Dialog_AgeGate.h"
#include "services/consent/dialogs/Dialog_PlayerConsent.h"
#include "shell/stacks/DialogStack.h"

REGISTER_TYPE(VriskLegalPlugin);

namespace {

const LogCategory<VriskLegalPlugin> logCategory;

}

void VriskLegalPlugin::OnStart() {
    using Self = VriskLegalPlugin;
    EventDispatch::RegisterInterest("RequireComplianceManagerAccess", this,
                                    &Self::Event_RequireComplianceManagerAccess);
    EventDispatch::RegisterInterest("AgeSetAtBoot", this, &Self::Event_AgeSetAtBoot);
    EventDispatch::RegisterInterest("AgeChanged", this, &Self::Event_AgeChanged);
    // Generic because the handlers differ in type: the one for "LegalAdTypeAccepted" takes an
    // AdType, the others take nothing.
    const auto listen = [this](EventName answer, auto handler) {
        EventDispatch::RegisterInterest(answer, this, handler, EventDispatch::Priority::Highest);
    };
    listen("LegalConsentGiven", &Self::Event_LegalConsentGiven);
    listen("LegalAdImprovementConsentAccepted", &Self::Event_LegalAdImprovementConsentAccepted);
    listen("LegalAdImprovementConsentRejected", &Self::Event_LegalAdImprovementConsentRejected);
    listen("LegalAdConfirmationAccepted", &Self::Event_LegalAdConfirmationAccepted);
    listen("LegalAdConfirmationCancelled", &Self::Event_LegalAdConfirmationCancelled);
    listen("LegalAdTypeAccepted", &Self::Event_LegalAdTypeAccepted);
    listen("LegalAdTypeCancelled", &Self::Event_LegalAdTypeCancelled);

    // Comes before the manager is created, so that the first access request already carries the
    // saved answers. Without a readable file, the defaults of m_requestAccessData stay in place.
    LoadData(/*initialBoot=*/true);
    m_complianceManager =
        ComplianceManager::CreateAndInitialiseWithConfig(VersionIdentifiers::Version, Bind<&Self::OnOutput>(this));
    m_complianceManager->RegisterPlugin(*this);
}

void VriskLegalPlugin::Event_RequireComplianceManagerAccess() {
    m_complianceManager->RequestAccess(m_requestAccessData, ComplianceManager::RequestAccessOptions::None);
}

void VriskLegalPlugin::OnAccessGranted(bool restrictedAdsMode) {
    // Repeated grants are ignored, so the event is raised once until an opt-out clears
    // accessGranted.
    if (m_outcome.accessGranted) return;
    // Filled in completely before the event is raised, because listeners may read the new values
    // through the static queries.
    m_outcome = {.isDecided = true,
                 .accessGranted = true,
                 .restrictedAdsMode = restrictedAdsMode,
                 .restrictedAgeMode = m_complianceManager->GetAgeType() == ComplianceManager::AgeType::Under,
                 .userAge = m_requestAccessData.m_playerAge};
    EventDispatch::GenerateEvent("LegalAccessGranted");
}

void VriskLegalPlugin::OnAccessRevoked(bool dueToOptOut) {
    if (!dueToOptOut) return;
    // Forgetting the old dialog makes ShowConsentPage open a new one under the opt-out name.
    // Otherwise a dialog that is still visible would only change its page. The opt-out name then
    // stays in use as long as this object lives.
    m_dialogPlayerConsent = nullptr;
    m_playerConsentDialog = PlayerOptOutConsentDialog;
    // Clearing accessGranted lets the next OnAccessGranted through. isDecided stays true, so the
    // restricted modes keep their last values in the meantime.
    m_outcome.accessGranted = m_requestAccessData.m_initialBoot = false;
    Event_RequireComplianceManagerAccess();
    EventDispatch::GenerateEvent("LegalAccessRevoked");
}

bool VriskLegalPlugin::HasSpecificVendorConsent(std::string_view vendorID) {
    return NotNull() && ComplianceManagerInstance().HasSpecificVendorConsent(vendorID);
}

bool VriskLegalPlugin::IsCountryGDPR() {
    // Until access has first been granted, every country counts as a GDPR country. This check also
    // covers a missing instance, for which Known() returns an undecided Outcome.
    return !RestrictedAdsModeInited() || ComplianceManagerInstance().IsCountryGDPR();
}

// Returns the age that the country required when the player gave consent. If there is no consent, returns the age that
// the country requires now.
int VriskLegalPlugin::AgeRequirement() {
    // Without an instance this is the default of the record, 18.
    if (IsNull()) return RequestAccessData().m_lastConsentedTargetAge;
    const int recorded = Instance()->m_requestAccessData.m_lastConsentedTargetAge;
    // A recorded 16 is returned even if the country now requires another age; a recorded 0 means
    // no consent.
    return recorded > 0 ? recorded : ComplianceManagerInstance().GetCountryOverage();
}

std::string VriskLegalPlugin::GetSaveFilePath() { return Paths::Join(Folders::Data(), "LegalPluginData.json"); }

void VriskLegalPlugin::LoadData(bool initialBoot) {
    // A missing file is normal before the first save, so it is not logged.
    if (!Files::Exists(GetSaveFilePath())) return;
    const Result<std::string> text = Files::ReadText(GetSaveFilePath());
    // An error in reading is passed on as a failed record, so one check handles both unreadable
    // files and bad JSON.
    const Result<RequestAccessData> record = text ? JSONRecord::Read<RequestAccessData>(*text) : Failure(text.error());
    if (!record) return QVOutput::LogError("error loading cache: {}", record.error());
    m_requestAccessData = *record;
    // The stored flag is replaced, because it describes the current session.
    m_requestAccessData.m_initialBoot = initialBoot;
    m_outcome.userAge = record->m_playerAge;
}

void VriskLegalPlugin::OnDataChange(const RequestAccessData& newDataToSave) {
    // The new answers count for this session even if writing the file fails.
    m_requestAccessData = newDataToSave;
    SaveData();
}

void VriskLegalPlugin::SaveData() const {
    if (const Result<> saved = Files::Write(GetSaveFilePath(), JSONRecord::Write(m_requestAccessData)); !saved)
        QVOutput::LogError("error saving legal plugin save file: {}", saved.error());
}

void VriskLegalPlugin::DeleteSaveData() {
    // The running instance keeps its answers in memory, and the next OnDataChange writes the file
    // again.
    if (const Result<> deleted = Files::Delete(GetSaveFilePath()); !deleted)
        QVOutput::LogError("error deleting legal plugin save file: {}", deleted.error());
}

void VriskLegalPlugin::ShowConsentPage(ConsentPage state) {
    // Consecutive questions share one dialog, which only changes its page while it is visible.
    if (m_dialogPlayerConsent && !m_dialogPlayerConsent->IsHidden()) m_dialogPlayerConsent->SetState(state);
    else m_dialogPlayerConsent = DialogStack::ShowDialog(m_playerConsentDialog, state).As<Dialog_PlayerConsent>();
}

void VriskLegalPlugin::RequestPlayerAge(Callback<void(int)> callback) {
    // Stored before the dialog opens, so that an answer finds its callback.
    m_age = {callback};
    Dialog_AgeGate::Display(/*allowAndroidBackButton=*/false);
}

void VriskLegalPlugin::Event_AgeSetAtBoot(int age) {
    // Must be checked before Accept, which empties m_age. An age that nobody asked for does not
    // change userAge.
    if (m_age.accept) m_outcome.userAge = age;
    // The question is emptied before its callback runs, so the callback may ask for the age again
    // without losing the new question.
    m_age.Accept(age);
}

void VriskLegalPlugin::RequestConsent(bool, Answer callback) {
    // The underAge flag is not used: children and adults see the same page.
    m_consent = {callback};
    ShowConsentPage(ConsentPage::PrivacyTerms);
}

void VriskLegalPlugin::RequestConsent(bool, Answer, Answer) {
    // Neither callback is stored or called, so the manager gets no answer from this overload.
    QVOutput::LogError("Game does not support the rejection of consent flow");
}

void VriskLegalPlugin::RequestAdImprovementConsent(Answer callbackAccept, Answer callbackReject) {
    m_adImprovement = {callbackAccept, callbackReject};
    ShowConsentPage(ConsentPage::ImproveExperience);
}

void VriskLegalPlugin::RequestAdImprovementConfirmation(Answer callbackAccept, Answer callbackCancel) {
    m_adConfirmation = {callbackAccept, callbackCancel};
    ShowConsentPage(ConsentPage::Confirmation);
}

void VriskLegalPlugin::RequestAdType(Callback<void(AdType)> callbackAccept, Answer callbackCancel) {
    // Unlike the other advert questions, accepting this one passes a value: the AdType from the
    // event.
    m_adType = {callbackAccept, callbackCancel};
    ShowConsentPage(ConsentPage::AdStackSelection);
}

std::string VriskLegalPlugin::GetLegalDocumentsFileURL() const {
    return StringTable::GetString("LEGAL_DOCUMENTS_FILE_URL"_text);
}

void VriskLegalPlugin::OpenWebView(std::string_view url) {
    if (url.empty()) return QVOutput::LogError("Invalid URL, webview will not open");
    QVWebView& view = *QVWebView::Instance();
    // The three setup methods of QVWebView are empty, and its OpenWebView reads only exitCallback
    // from the visit, so these settings do not change the page in the system's browser. As no
    // exitCallback is given here, the one from an earlier visit is replaced by an empty one.
    view.PrepareWebViewHeaderField("device-type", Device::model());
    view.PrepareWebViewHeaderField("content-language", QVCore::GetDeviceISO2CountryCode());
    view.PrepareWebViewHeaderField("http-referer", "tulm://client");
    view.ConfigureTitleBar({.bar = Colour(0.9f, 0.9f, 0.9f), .text = Colours::black, .closeButtonOnLeft = true});
    view.ConfigureWebView(Colours::white, /*showSystemNavigation=*/true);
    view.OpenWebView(url, {.showTitleBar = true, .exitCommand = "tulm://exit", .allowExternalLinks = false});
}
