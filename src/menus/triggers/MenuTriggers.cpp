#include "menus/triggers/MenuTriggers.h"
#include "common/AppModes.h"
#include "common/events/EventDispatch.h"
#include "core/logging/QVOutput.h"
#include "core/systems/ProcessManager.h"
#include "menus/boosters/MenuBoosters.h"
#include "menus/builder/BuilderSceneSpawner.h"
#include "menus/characters/dialogs/Dialog_CardDailyCap.h"
#include "menus/characters/dialogs/Dialog_CharacterDownload.h"
#include "menus/characters/dialogs/Dialog_ContentDownload.h"
#include "menus/zones/ZoneCarouselOverlay.h"
#include "progress/characters/Carousel.h"
#include "progress/characters/CharacterState.h"
#include "progress/characters/cards/CharacterCardSystem.h"
#include "progress/collectables/DailyCollectibleSystem.h"
#include "progress/zones/SelectedZone.h"
#include "run/content/ContentRequirements.h"
#include "run/environment/PlatformLighting.h"
#include "run/player/Zolt.h"
#include "run/player/ZoltSplineTracker.h"
#include "run/player/looks/ZoltMenuAnimationsControl.h"
#include "run/track/generation/TrackGenerator.h"
#include "run/track/zones/TrackDatabaseAccessor.h"
#include "run/track/zones/ZoneInfo.h"
#include "shell/dialogs/DialogContent_GeneralInfo.h"
#include "shell/loading/ZoneTransitionOverlay.h"
#include "shell/stacks/DialogStack.h"
#include "shell/stacks/ScreenBlockController.h"

REGISTER_TYPE(MenuTriggers);

namespace {

using Mode = AppMode;

constexpr double fullBarSeconds = 0.5; // keeps the full progress bar visible for a moment

bool ZonesHaveChanged() {
    return TrackDatabaseAccessor::NotNull() && TrackDatabaseAccessor::Instance()->ShouldResetTrack();
}

// Returns the selected zone. If that zone is locked by now, selects the first zone and returns it.
TrackZone ChooseZone() {
    const TrackZone zone = SelectedZone::ID();
    if (!ZonesHaveChanged() || TrackGenerator::Instance()->Database().GetZoneInfo(zone)->IsUnlocked()) return zone;
    ZoneCarouselOverlay::SetSelectedZone(TrackZone(0));
    return TrackZone(0);
}

// Returns true if there is no error. Otherwise logs the error and tells the player.
bool Succeeded(std::string_view what, const std::string& error) {
    if (error.empty()) return true;
    QVOutput::LogWarning("{} loading failed - error: {}", what, error);
    DialogContent_GeneralInfo::Display(DialogContent_GeneralInfo::Type::CharacterDownloadFailed);
    return false;
}

}

void MenuTriggers::OnStart() {
    EventDispatch::RegisterInterest("TutorialRunEnded", this, &MenuTriggers::Trigger_TrackReset);
    EventDispatch::RegisterInterest("OnStorePurchaseStarted", this, &MenuTriggers::Event_OnStorePurchaseStarted);
    EventDispatch::RegisterInterest("OnStorePurchaseCompleted", this, &MenuTriggers::Event_OnStorePurchaseCompleted);
    BackButtonHandler::Instance().AddBackButtonRequirement(this);
}

void MenuTriggers::StartGame() {
    // True while the transition curtain covers the menus. No run may start then, even if the play button still accepts
    // a touch.
    const bool isLeaving =
        AppModes::InMenu() && ZoneTransitionOverlay::IsActive() && !ZoneTransitionOverlay::IsOpening();
    if (AppModes::PreparingGame() || m_processingPurchase || isLeaving) return;
    EventDispatch::GenerateEvent("CancelAllToasts");
    if (CharacterCardSystem::Instance().ShouldDisplayDailyCapDialog()) return Dialog_CardDailyCap::Display();
    if (DialogStack::GetDialogShown().empty()) StartRoutine(PrepareGame());
}

Routine MenuTriggers::PrepareGame() {
    // True if this function closes the transition curtain, and must therefore open it again at its end.
    const bool closesCurtain = !ZoneTransitionOverlay::IsActive() || ZoneTransitionOverlay::IsOpening();
    const ScreenBlockController::Block block;
    AppModes::SetPreparingGame(true);
    const Finally end([closesCurtain] {
        AppModes::SetPreparingGame(false);
        if (closesCurtain) ZoneTransitionOverlay::TransitionOut();
    });
    ZoneTransitionOverlay::TransitionIn();

    // After a run, the game resets the track while the results are shown. Wait until the reset has finished.
    co_await Until([this] { return !m_trackResetInProgress; });
    const TrackZone zone = ChooseZone();
    if (NeedsNewTrack(zone)) {
        EventDispatch::GenerateEvent("TrackReloadStarted");
        if (!co_await LoadCharacterAndContent(zone)) co_return;
        EventDispatch::GenerateEvent("ResetTrackState");
    }

    co_await ZoneTransitionOverlay::WaitForTransitionEnd();
    // Load before waiting for the track: without a character, no track is ever generated.
    if (!co_await LoadCharacterAndContent(zone)) co_return;
    co_await Until([] { return TrackGenerator::Instance()->IsTrackGenerated(); });
    co_await StartSequence();
}

bool MenuTriggers::NeedsNewTrack(TrackZone zone) const {
    const ContentRequirements& content = *ContentRequirements::Instance();
    const CharacterCardSystem& cards = CharacterCardSystem::Instance();
    return ZonesHaveChanged() || cards.HasPurchasedExtraCardsRun() || cards.TrackLacksCards() ||
           ProcessManager::GetSystem<DailyCollectibleSystem>()->IsTrackOutdated() ||
           content.ShouldLoadContentSet(content.GetContentSetID(Carousel::FrontCharacterID(), zone), zone);
}

Routine MenuTriggers::StartSequence() {
    const Ref<ZoltSplineTracker> runner = Zolt::Tracker();
    if (!runner->InternalTracker()) co_await runner->WaitForCleanTrack();

    const Ref<ZoltMenuAnimationsControl> intro = Zolt::MenuAnimationControl();
    if (intro) co_await intro->GameIntroSequenceStart();
    // Wait again, because a new live event may have made the game generate another track.
    co_await Until([] { return TrackGenerator::Instance()->IsTrackGenerated(); });
    AppModes::RequestMode(Mode::Game);
    if (intro) co_await intro->GameIntroSequenceEnd();

    co_await Until([&] { return runner->CurrentSpline(); });
    PlatformLighting::UpdateColorsWithTimeOfDay();
    co_await Seconds(TransitionOutDelay);
    ZoneTransitionOverlay::TransitionOut();
    co_await ZoneTransitionOverlay::WaitForTransitionEnd();
}

RoutineOf<bool> MenuTriggers::LoadCharacterAndContent(TrackZone zone) {
    const std::string characterID = Carousel::FrontCharacterID();
    if (!co_await LoadCharacter(characterID)) co_return false;
    co_return co_await LoadContent(characterID, zone);
}

RoutineOf<bool> MenuTriggers::LoadCharacter(std::string characterID) {
    const Ref<CharacterState> characters = CharacterState::Instance();
    characters->LoadCharacter(characterID);
    const bool waited = co_await WatchLoad<Dialog_CharacterDownload>(characters, [&] {
        characters->SetCurrentCharacter(characterID);
        Dialog_CharacterDownload::Display(characterID, Bind<&MenuTriggers::OnDownloadDialogClosed>(this));
    });
    if (!waited) characters->BackgroundLoadCurrentCharacter();
    co_return Succeeded("Character", characters->Error()) && waited;
}

RoutineOf<bool> MenuTriggers::LoadContent(std::string characterID, TrackZone zone) {
    const Ref<ContentRequirements> content = ContentRequirements::Instance();
    // Load in a separate routine, which goes on even if the player stops waiting for it.
    StartRoutine(content->LoadContentSet(content->GetContentSetID(characterID, zone), zone));
    const bool waited = co_await WatchLoad<Dialog_ContentDownload>(
        content, [this] { Dialog_ContentDownload::Display(Bind<&MenuTriggers::OnDownloadDialogClosed>(this)); });
    co_return Succeeded("Content set", content->Error()) && waited;
}

template <class Dialog, class Loader>
RoutineOf<bool> MenuTriggers::WatchLoad(Ref<Loader> loader, std::function<void()> showDialog) {
    co_await Until([&] { return loader->IsDone() || loader->IsDownloadRequired(); });
    if (loader->IsDone()) co_return true;

    m_downloadDialogClosed = false;
    showDialog();
    while (!loader->IsDone()) {
        if (m_downloadDialogClosed) co_return false;
        Dialog::SetDownloadProgress(loader->DownloadProgress());
        co_await NextFrame();
    }
    co_await Seconds(fullBarSeconds);
    if (m_downloadDialogClosed) co_return false;
    Dialog::CloseDialog();
    ScreenBlockController::Instance()->SetBlockingEnabled(true); // block touches again: the dialog has unblocked them
    co_return true;
}

void MenuTriggers::Trigger_RestartGame() {
    AppModes::RequestReset(Mode::Game);
    AppModes::SetPreparingGame(false);
    ScreenBlockController::Instance()->SetBlockingEnabled(false);
}

void MenuTriggers::Trigger_ResumeGame() { AppModes::RequestMode(Mode::Game); }

Routine MenuTriggers::ResetTrack() {
    m_trackResetInProgress = true;
    const Finally end([this] { m_trackResetInProgress = false; });

    co_await ZoneTransitionOverlay::WaitForTransitionEnd();
    EventDispatch::GenerateEvent("GameOverTrackReset");
    EventDispatch::GenerateEvent("ResetGameState", Mode::Menu);
    co_await NextFrame();
    AppModes::GameOverReset(Mode::Game);
    co_await NextFrame();
    EventDispatch::GenerateEvent("OnLoadingScreenTransitionedOut");
    co_await NextFrame();
    EventDispatch::GenerateEvent("ResetTrackState");
    co_await Until(&BuilderSceneSpawner::IsReady);
}

void MenuTriggers::Trigger_QuitGame() { AppModes::RequestReset(Mode::Menu, true); }

void MenuTriggers::Trigger_QuitMidGame() {
    EventDispatch::GenerateEvent("RunCancelled");
    Trigger_QuitGame();
}

// Called when a panel opens, and again when it closes. Fills the booster slots only when the panel opens.
void MenuTriggers::Trigger_FillBoosters() {
    m_finishedOpening = !m_finishedOpening;
    if (m_finishedOpening) MenuBoosters::RequestFillBoosters();
}

void MenuTriggers::DisplayAchievements() { EventDispatch::GenerateEvent("RequestAchievementDisplay"); }
