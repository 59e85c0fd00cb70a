#include "menus/characters/CharacterSelection.h"
#include "common/events/EventDispatch.h"
#include "core/logging/QVOutput.h"
#include "core/systems/ProcessManager.h"
#include "menus/characters/dialogs/Dialog_CharacterConfirmation.h"
#include "menus/news/NewsfeedSystem.h"
#include "menus/news/TicketEventButtonContent.h"
#include "menus/store/StoreMonitor.h"
#include "menus/triggers/MenuTriggers.h"
#include "progress/characters/Carousel.h"
#include "progress/characters/CharacterContentManager.h"
#include "progress/characters/CharacterState.h"
#include "progress/characters/cards/CharacterCardSystem.h"
#include "progress/liveevents/EventBehaviours.h"
#include "progress/liveevents/EventManager.h"
#include "progress/store/StoreContent.h"
#include "progress/store/StorePurchases.h"
#include "progress/tutorial/FTUEManager.h"
#include "progress/tutorial/TutorialProgress.h"
#include "run/powerups/Boosters.h"
#include "run/track/generation/TrackGenerator.h"
#include "services/analytics/GameAnalyticsCollector.h"
#include "shell/stacks/BackButtonHandler.h"
#include "shell/stacks/DialogStack.h"
#include "shell/stacks/ScreenBlockController.h"

REGISTER_TYPE(CharacterSelection);

namespace {

// Don't wait if the character could not be loaded: there may never be a track. StartGame then reports the error.
bool MustWaitForTrack() {
    return !TrackGenerator::Instance()->IsTrackGenerated() && CharacterState::Instance()->Error().empty();
}

}

void CharacterSelection::OnEnable() {
    SetIsMainMenu(true);
    if (CharacterState::CharacterUnlocked(Carousel::FrontCharacterID())) {
        m_lastSelectedCharacterID = Carousel::FrontCharacterID();
        GameAnalyticsCollector::MainMenuCharacterImpressionEvent(
            m_lastSelectedCharacterID, CharacterCardSystem::GetRarityString(m_lastSelectedCharacterID));
    }
    m_boostSlotsUsed = fmt::format("{}/{}", Boosters::GetNumberOfSelectedBoosters(), Boosters::BoostersSlots);
    CacheEventBannerProvider();

    using Self = CharacterSelection;
    EventDispatch::RegisterInterest("OnStorePurchaseCompleted", this, &Self::Event_OnStorePurchaseCompleted);
    EventDispatch::RegisterInterest("EventAction", this, &Self::Event_EventAction);
    EventDispatch::RegisterInterest("EventEffectAction", this, &Self::Event_EventEffectAction);
}

void CharacterSelection::OnDisable() {
    EventDispatch::UnregisterAllInterest(this);
    m_pendingPurchase = nullptr;
    SetIsMainMenu(false);
    if (m_playPendingTrackGeneration) WaitForTrack(false);
}

void CharacterSelection::SetIsMainMenu(bool isMainMenu) const {
    if (const Ref<StoreMonitor> monitor = GetObject().Find<StoreMonitor>()) monitor->SetIsMainMenu(isMainMenu);
}

void CharacterSelection::OnUpdate() {
    if (m_playPendingTrackGeneration && !MustWaitForTrack()) {
        WaitForTrack(false);
        Trigger_OnPlaySelected();
    }
    UpdateButtonDisplay();
}

void CharacterSelection::Trigger_OnPlaySelected() {
    if (!DialogStack::GetDialogShown().empty() || MenuTriggers::Instance()->ProcessingPurchase()) return;
    if (MustWaitForTrack()) return WaitForTrack(true);

    const std::string id = Carousel::FrontCharacterID();
    if (!CharacterState::CharacterUnlocked(id)) return OfferCharacter(id);
    m_isCharacterChanged = id != m_lastSelectedCharacterID;
    m_lastSelectedCharacterID = id;
    StartNewRun();
}

// Starts or ends the wait until the track has been generated. During the wait, touches are blocked, and the back key
// ends the wait.
void CharacterSelection::WaitForTrack(bool waits) {
    m_playPendingTrackGeneration = waits;
    const bool isStarting = AppModes::PreparingGame();
    // Don't unblock touches while a run is starting.
    if (const auto block = ScreenBlockController::Instance(); block && !isStarting) block->SetBlockingEnabled(waits);
    const Ref<BackButtonHandler> backKey = ProcessManager::GetSystemSafe<BackButtonHandler>();
    if (!backKey) return;
    const auto giveUp = Bind<&CharacterSelection::OnBackButton>(this);
    backKey->RemoveBackButtonListener(giveUp, BackButtonHandler::VeryHighPriority);
    if (waits) backKey->AddBackButtonListener(giveUp, BackButtonHandler::VeryHighPriority);
}

bool CharacterSelection::OnBackButton() {
    WaitForTrack(false);
    return BackButtonHandler::BackButtonProcessed;
}

void CharacterSelection::StartNewRun() {
    if (FTUEManager::IsPhaseActive(FTUEPhase::FirstPostTutorialRun) && !TutorialProgress::IsTrackTutorialEnabled())
        FTUEManager::MarkPhaseComplete(FTUEPhase::FirstPostTutorialRun, /*performSave=*/true);
    MenuTriggers::Instance()->StartGame();
    m_pendingPurchase = nullptr;
}

void CharacterSelection::OfferCharacter(const std::string& characterID) {
    const StoreEntry* entry = StoreContent::GetStoreEntryForCharacter(characterID);
    if (entry && entry->m_payment == PaymentMethod::EventLinked) return OnEventSelected();
    m_pendingCharacterID = characterID;
    m_storeEntryOverrideID.clear();
    Dialog_CharacterConfirmation::Display();
}

std::string CharacterSelection::GetPendingStoreEntryID() const {
    if (!m_storeEntryOverrideID.empty()) return m_storeEntryOverrideID;
    return std::string(CharacterContentManager::GetStoreIDForCharacter(m_pendingCharacterID));
}

void CharacterSelection::StartCharacterPurchase(std::string_view storeEntryID) {
    m_pendingPurchase = StoreContent::GetStoreEntry(storeEntryID);
    StorePurchases::RequestPurchase(storeEntryID, StorePurchases::LowCurrencyResponse::PurchaseCurrencyAndItem,
                                    "Character");
}

void CharacterSelection::Event_OnStorePurchaseCompleted(const StoreEntry* entry, StorePurchases::Result result) {
    if (!entry || entry != m_pendingPurchase) return;
    m_pendingPurchase = nullptr;
    if (result != StorePurchases::Result::Success) return;
    m_pendingPurchase = StoreContent::GetStoreEntry(GetPendingStoreEntryID());
    EventDispatch::GenerateEvent("RefreshCarousel");
}

void CharacterSelection::Trigger_CharacterScrolling() {
    EventDispatch::GenerateEvent("OnCharacterSelection", true);
    m_pendingPurchase = nullptr;
}

void CharacterSelection::Trigger_CharacterIdle() { EventDispatch::GenerateEvent("OnCharacterSelection", false); }

void CharacterSelection::UpdateButtonDisplay() {
    SetButtonState(EButtons::Play, GetPlayButtonState());

    Ref<IEventBannerProvider> shown;
    if (!ProcessManager::GetSystem<NewsfeedSystem>()->NewsfeedEnabled()) {
        if (m_cachedEventBannerProvider && m_cachedEventBannerProvider->ShouldShowMainMenuEventBanner())
            shown = m_cachedEventBannerProvider;
        if (m_kanvuTicketEventButtonContent) m_kanvuTicketEventButtonContent->LookAtEffect(shown);
    }
    SetButtonState(EButtons::Events, shown ? EButtonState::Enabled : EButtonState::Disabled);
}

CharacterSelection::EButtonState CharacterSelection::GetPlayButtonState() const {
    const bool busy = m_playPendingTrackGeneration || AppModes::PreparingGame();
    return busy ? EButtonState::Disabled : EButtonState::Enabled;
}

void CharacterSelection::SetButtonState(EButtons button, EButtonState state) {
    const bool enabled = state == EButtonState::Enabled;
    if (button == EButtons::Events) m_eventButtonInteractable = m_eventBtnEnabled = enabled;
    else if (state != EButtonState::Uninitialised) m_playBtnEnabled = enabled;
    else QVOutput::LogError("Button state {0} is unexpected for this button {1}.", NameOf(state), NameOf(button));
}

void CharacterSelection::OnEventSelected() {
    CacheEventBannerProvider();
    if (m_cachedEventBannerProvider) m_cachedEventBannerProvider->ShowDialogFromEventBanner();
}

void CharacterSelection::Event_EventEffectAction(const EventEffect&, EventEffect::EffectActions action) {
    if (action == EventEffect::EffectActions::Completed) CacheEventBannerProvider();
}

// Picks the live event for the event button: an ongoing event, or else the next one to begin.
void CharacterSelection::CacheEventBannerProvider() {
    IEventBannerProvider *ongoing = nullptr, *upcoming = nullptr;
    for (IEventBannerProvider* provider : EventManager::GetEffectBehavioursOfType<IEventBannerProvider>()) {
        if (AreEventTimesOverlapping(ongoing, provider)) continue;
        const EventStatus status = provider->GetParentEventStatus();
        const bool isToCome = status == EventStatus::Scheduled || status == EventStatus::AboutToStart;
        if (status == EventStatus::Ongoing) ongoing = provider;
        else if (!upcoming) upcoming = provider;
        else if (isToCome && !AreEventTimesOverlapping(upcoming, provider) &&
                 provider->GetParentEventStartTimeUTC() <= upcoming->GetParentEventStartTimeUTC())
            upcoming = provider;
    }
    m_cachedEventBannerProvider = ongoing ? ongoing : upcoming;
}

bool CharacterSelection::AreEventTimesOverlapping(const IEventBannerProvider* a, const IEventBannerProvider* b) {
    return a && b && a->GetParentEventStartTimeUTC() <= b->GetParentEventEndTimeUTC() &&
           b->GetParentEventStartTimeUTC() <= a->GetParentEventEndTimeUTC();
}
