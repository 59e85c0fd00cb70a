/*
 * Runs the consent dialog as a history of pages. SetState adds a page or returns to the one
 * before, then shows it at once or through AnimatePages; both ways end in UpdateCurrentStateRoot,
 * which also fills in the texts for the player's country and age group. The buttons decide nothing
 * themselves: they raise events, and the reaction to an answer may be another SetState. The event
 * LegalAccessGranted finally moves the dialog off the screen.
 */
#include "services/consent/dialogs/Dialog_PlayerConsent.h"
#include "common/events/EventDispatch.h"
#include "common/localisation/StringTable.h"
#include "common/time/IndependantTimeDelta.h"
#include "common/ui/buttons/QVButton.h"
#include "common/ui/buttons/QVRadioButtonController.h"
#include "common/ui/motion/QVPop.h"
#include "common/ui/motion/QVSlideAnimator.h"
#include "engine/ui/Rectangle.h"
#include "engine/ui/Text.h"
#include "services/analytics/GameAnalyticsCollector.h"
#include "services/consent/VriskLegalPlugin.h"
#include "shell/dialogs/ToolTip.h"
#include "shell/stacks/BackButtonHandler.h"
#include "shell/stacks/ScreenBlockController.h"

REGISTER_TYPE(Dialog_PlayerConsent);

namespace {

ComplianceManager& Manager() { return VriskLegalPlugin::ComplianceManagerInstance(); }

std::string_view AgeSuffix(ComplianceManager::AgeType age) {
    // The suffixes must stand in the order of the AgeType values, because the value is used as the
    // index. A value outside 0 to 2 makes at() throw.
    constexpr std::array suffixes{"_UNDERAGE", "_MIDAGE", "_OVERAGE"};
    return suffixes.at(int(age));
}

// Returns the suffix of text ids for the country's rules, such as "_COPPA". For unknown rules, returns "_GDPR", which
// has the most detailed texts.
std::string_view ConsentSuffix() {
    if (Manager().IsCountryCCPA() || Manager().IsCountryCOPPA()) return "_COPPA";
    if (Manager().GetCountryConsentType() == ComplianceManager::CountryTypeNone) return "_ROW";
    if (!Manager().IsCountryGDPR())
        QVOutput::LogError("Country Consent Type is unhandled: {}", Manager().GetCountryConsentType());
    return "_GDPR";
}

// Places a page `x` dialog widths to the right of its visible position.
void Place(Rectangle& page, float x) { page.SetAnchors({x, 0}, {x + 1, 1}); }

}

void Dialog_PlayerConsent::BeforeShow(const std::any& parameters) {
    EventDispatch::RegisterInterest("LegalAccessGranted", this, &Dialog_PlayerConsent::Event_LegalAccessGranted,
                                    EventDispatch::Priority::Highest);
    GameAnalyticsCollector::FtueEvent("Player Consent", "040", "First interactions");
    // Allow going back only if the player has already answered all questions.
    SetBack(VriskLegalPlugin::AccessGranted());
    m_noConnectionTooltip->Deactivate();

    // If no mode has been initialised, the dialog keeps its own last choice. That is false at
    // first, which selects button 1, personalised adverts.
    if (VriskLegalPlugin::RestrictedAdsModeInited()) m_adConsentUseRestricted = VriskLegalPlugin::RestrictedAdsMode();
    m_advertRadioButtonController->SetRadioButtonActive(m_adConsentUseRestricted ? 0 : 1);

    // UpdateCurrentStateRoot hides only the page it leaves, so all pages are hidden here before
    // the first one appears.
    for (const StateRoot& page : m_stateRoots) page.RootTransform->GetObject().SetActive(false);
    SetState(parameters.has_value() ? std::any_cast<State>(parameters) : State::PrivacyTerms);
}

// Closes the dialog at once if it is no longer needed: while it was waiting in the dialog queue, the player may have
// answered the consent platform's own dialog.
void Dialog_PlayerConsent::AfterShow(const std::any&) {
    // back() is valid here, because SetState in BeforeShow leaves at least one page in the
    // history.
    if (m_stateList.back() == State::WaitForExternalDialog && VriskLegalPlugin::AccessGranted()) Close();
}

void Dialog_PlayerConsent::BeforeHide() { EventDispatch::UnregisterInterest("LegalAccessGranted", this); }

void Dialog_PlayerConsent::Event_LegalAccessGranted() {
    if (m_rootSlider) m_rootSlider->SlideOff();
    else if (m_rootPop) m_rootPop->UnPop();
}

bool Dialog_PlayerConsent::OnBackButton() {
    const Ref<QVButton> back = m_currentState ? Page(*m_currentState).BackButton : nullptr;
    // Determined before the click, because the click can lead to SetState, which may shorten the
    // history. During a page animation the click is left out, but the key press still counts as
    // processed if there is a page before.
    const bool hasPageBefore = back && m_stateList.size() > 1;
    if (back && !m_animatingPages) back->SimulateClick();
    return hasPageBefore ? BackButtonHandler::BackButtonProcessed : DialogRoot::OnBackButton();
}

void Dialog_PlayerConsent::SetState(State state) {
    if (!m_animatePages && m_rootPop) m_rootPop->Pop();
    const bool isFirst = m_stateList.empty();
    // A request for the last page but one counts as going back. With the history A, B, a request
    // for A leaves only A and slides backwards, while a request for C gives A, B, C and slides
    // forwards.
    const bool goesBack = m_stateList.size() >= 2 && m_stateList.end()[-2] == state;
    if (goesBack) m_stateList.pop_back();
    else m_stateList.push_back(state);

    if (m_animatePages && !isFirst) StartWhileShown(AnimatePages(state, /*forwards=*/!goesBack));
    else UpdateCurrentStateRoot(state);
}

void Dialog_PlayerConsent::UpdateCurrentStateRoot(State state) {
    if (m_currentState && m_currentState != state) Page(*m_currentState).RootTransform->GetObject().SetActive(false);
    m_currentState = state;
    // Needed after an animation too: its last step is drawn before the full duration is reached,
    // so the page may still stand slightly beside its final position.
    Place(*Page(state).RootTransform, 0);
    Page(state).RootTransform->GetObject().SetActive(true);
    SetupStrings(Page(state));
}

Routine Dialog_PlayerConsent::AnimatePages(State newState, bool forwards) {
    // A page change requested during an animation waits for its turn. For the same reason
    // m_currentState is read only after this wait: by then it names the page on which the earlier
    // animation ended.
    co_await Until([this] { return !m_animatingPages; });
    m_animatingPages = true;
    // Resets the flag even if the routine ends early. Otherwise later animations would wait
    // forever and the back key would no longer click the button.
    const Finally ended([this] { m_animatingPages = false; });
    const ScreenBlockController::Block block;

    const Ref<Rectangle> leaving = Page(*m_currentState).RootTransform, coming = Page(newState).RootTransform;
    coming->GetObject().SetActive(true);
    SetupStrings(Page(newState));
    // Both pages move by the same shift, with the coming page one offset away. With an offset of 1
    // and a curve value of 0.25, going forwards puts the leaving page at -0.25 and the coming page
    // at 0.75; going backwards, they are at 0.25 and -0.75.
    const float way = forwards ? -m_offscreenPageOffset : m_offscreenPageOffset;
    // With a duration of 0 the loop doesn't run, so nothing is divided by 0 and the new page
    // appears at once.
    for (float time = 0; time < m_pageAnimationDuration; time += IndependantTimeDelta::Delta()) {
        const float shift = m_pageAnimationCurve.Evaluate(time / m_pageAnimationDuration) * way;
        Place(*leaving, shift);
        Place(*coming, shift - way);
        co_await NextFrame();
    }
    UpdateCurrentStateRoot(newState);
}

void Dialog_PlayerConsent::SetupStrings(const StateRoot& page) {
    // Titles depend on the country only, bodies also on the age group. For the base id PAGE, the
    // ids can be PAGE_TITLE_GDPR and PAGE_BODY_MIDAGE_GDPR_GP.
    const std::string_view rules = ConsentSuffix();
    if (page.TitleText)
        page.TitleText->SetText(StringTable::GetString(fmt::format("{}_TITLE{}", page.LocalisationBaseID, rules)));
    if (!page.BodyText) return;

    const auto bodyFor = [&](ComplianceManager::AgeType age) -> const std::string& {
        return StringTable::GetString(fmt::format("{}_BODY{}{}{}", page.LocalisationBaseID, AgeSuffix(age), rules,
                                                  page.BodyLocPlatformSpecific ? "_GP" : ""));
    };
    const std::string& body = bodyFor(Manager().GetAgeType());
    // If there is no text for the player's age group, show the text for children.
    page.BodyText->SetText(body.empty() ? bodyFor(ComplianceManager::AgeType::Under) : body);
}

void Dialog_PlayerConsent::Trigger_Privacy() {
    // Both links share this flag, so while one address is being retrieved, a press on either link
    // is ignored.
    if (std::exchange(m_waitingForUrls, true)) return;
    Manager().RetrieveLegalDocumentURL(ComplianceManager::LegalDocumentType::PrivacyPolicy,
                                       Bind<&Dialog_PlayerConsent::OpenWebViewCallback>(this));
}

void Dialog_PlayerConsent::Trigger_TermsOfService() {
    if (std::exchange(m_waitingForUrls, true)) return;
    Manager().RetrieveLegalDocumentURL(ComplianceManager::LegalDocumentType::TermsOfUse,
                                       Bind<&Dialog_PlayerConsent::OpenWebViewCallback>(this));
}

void Dialog_PlayerConsent::OpenWebViewCallback(bool success, const std::string& url) {
    // Reset on failure too, or both links would stay dead. The answer may arrive after the dialog
    // has closed; then no tooltip is shown.
    m_waitingForUrls = false;
    if (success) VriskLegalPlugin::OpenWebView(url);
    else if (IsShowing()) m_noConnectionTooltip->Activate();
}

void Dialog_PlayerConsent::Trigger_ConsentToPrivacyTerms() { EventDispatch::GenerateEvent("LegalConsentGiven"); }

void Dialog_PlayerConsent::Trigger_ImproveExperienceYes() {
    EventDispatch::GenerateEvent("LegalAdImprovementConsentAccepted");
}

void Dialog_PlayerConsent::Trigger_ImproveExperienceNo() {
    EventDispatch::GenerateEvent("LegalAdImprovementConsentRejected");
}

void Dialog_PlayerConsent::Trigger_AdSelectionSubmit() {
    using enum ComplianceManager::AdType;
    // Only here does the choice leave the dialog; the radio buttons merely change the flag.
    EventDispatch::GenerateEvent("LegalAdTypeAccepted", m_adConsentUseRestricted ? Generic : Behavioural);
}

void Dialog_PlayerConsent::Trigger_AdSelectionCancelled() { EventDispatch::GenerateEvent("LegalAdTypeCancelled"); }

void Dialog_PlayerConsent::Trigger_ConfirmSubmit() { EventDispatch::GenerateEvent("LegalAdConfirmationAccepted"); }

void Dialog_PlayerConsent::Trigger_ConfirmCancelled() { EventDispatch::GenerateEvent("LegalAdConfirmationCancelled"); }
