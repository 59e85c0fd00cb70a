#include "app/modes/GameState.h"
#include "app/boot/LoadingWait.h"
#include "app/modes/GameOverState.h"
#include "common/Quitting.h"
#include "common/events/LoadEvent.h"
#include "common/saves/PropertyStore.h"
#include "common/ui/layout/SetCanvasBounds.h"
#include "core/logging/QVOutput.h"
#include "core/routines/QVCoroutine.h"
#include "engine/graphics/renderers/Painter.h"
#include "progress/characters/Carousel.h"
#include "progress/characters/CharacterState.h"
#include "progress/liveevents/effects/EventEffectCompletedEventRewards.h"
#include "progress/rewards/DailyRewards.h"
#include "progress/tutorial/TutorialProgress.h"
#include "progress/zones/SelectedZone.h"
#include "run/content/ContentRequirements.h"
#include "run/environment/SceneLoader.h"
#include "run/player/Zolt.h"
#include "run/player/ZoltSplineTracker.h"
#include "run/player/looks/ZoltMenuAnimationsControl.h"
#include "run/track/generation/TrackGenerator.h"
#include "run/track/pacing/TimeScaler.h"
#include "run/track/zones/TrackDatabaseAccessor.h"
#include "run/tutorial/TutorialSystem.h"
#include "services/adverts/BannerVisibilityManager.h"
#include "services/adverts/FullScreenAdverts.h"
#include "services/adverts/QVAdvertisement.h"
#include "services/consent/AgeGateController.h"
#include "services/consent/VriskLegalPlugin.h"
#include "services/platform/identity/AppUpdateNotificationHandler.h"
#include "services/server/VriskServer.h"
#include "services/social/Community.h"
#include "shell/loading/LoadingScreenFlow.h"
#include "shell/stacks/DialogStack.h"
#include "shell/stacks/MenuStack.h"
#include "shell/stacks/ScreenBlockController.h"

REGISTER_TYPE(GameState);

namespace {

const LogCategory<GameState> logCategory;

constexpr std::string_view resetScreensName = "Reset Screens";
constexpr double reloadDelay = 0.5; // lets the last card be seen before the loading begins

VriskServer& Server() { return *ProcessManager::GetSystem<VriskServer>(); }
BannerVisibilityManager& Banner() { return *ProcessManager::GetSystem<BannerVisibilityManager>(); }

}

GameState::GameState() = default;
GameState::~GameState() = default;

void GameState::OnStart() {
    BackButtonHandler::Instance().RegisterOnBackButton(&GameState::Pause);
    Quitting::RegisterForApplicationQuit(Bind<&GameState::ApplicationQuit>(this));

    EventDispatch::RegisterInterest("OnTutorialCompletionFlowStarted", this,
                                    &GameState::Event_OnTutorialCompletionFlowStarted);
    EventDispatch::RegisterInterest("OnDialogShown", this, &GameState::Event_OnDialogShown);
    EventDispatch::RegisterInterest("OnDialogHidden", this, &GameState::Event_OnDialogHidden);
    EventDispatch::RegisterInterest("OnNewGameStarted", this, &GameState::Event_OnNewGameStarted);
    EventDispatch::RegisterInterest("OnZoltDeath", this, &GameState::Event_OnZoltDeath);
    EventDispatch::RegisterInterest("OnZoltResurrection", this, &GameState::Event_OnZoltResurrection);
    EventDispatch::RegisterInterest("LegalAccessGranted", this, &GameState::Event_LegalAccessGranted);
    EventDispatch::RegisterInterest("GameDataUpdated", this, &GameState::Event_GameDataUpdated);

    s_gameState = this;
    m_modes = {.keeper = this, .current = AppMode::Menu, .next = AppMode::Menu, .startTime = Clock::Time()};
    StartRoutine(WatchFullScreenAdverts(this, Bind<&GameState::OnAdvert>(this)));
    StartRoutine(DoStart());
}

void GameState::OnUpdate() {
    if (AppModes::InGame() && AppModes::IsGameObscured()) StartMode(AppMode::PauseMenu);
    if (m_lacksFocus && !m_screenshotDebugEnabled) Pause(); // it may not have been allowed when the focus went
    if (HasFlag(m_state, State::Resetting)) UpdateLoadingState();
    if (AppModes::InMenu()) Shared<Painter>().CopyAhead(); // what the next pages show
}

void GameState::OnDestroy() {
    EventDispatch::UnregisterAllInterest(this);
    m_modes.next = m_modes.current = AppMode::Undefined;
}

// Who closes the window in a run keeps what the pause page's Quit keeps.
void GameState::ApplicationQuit() {
    if (AppModes::IsRacing()) {
        EventDispatch::GenerateEvent("RunCancelled");
        PropertyStore::SaveImmediate();
    }
    BackButtonHandler::Instance().UnregisterOnBackButton(&GameState::Pause);
}

// The boot

Routine GameState::DoStart() {
    co_await LoadingWait("the DialogStack", &DialogStack::IsInitialized);
    co_await LoadingWait("the VriskLegalPlugin", &VriskLegalPlugin::NotNull);
    co_await NextFrame(); // dialogs register as they start
    EventDispatch::GenerateEvent("RequireComplianceManagerAccess");
    co_await LoadingWait("the player's consent", [this] { return m_legalAccessGranted; }, Severity::Warning);
    LogInfo("Boot: access is granted");

    co_await Server().GetGatekeeper().Connect();
    LogInfo("Boot: the gatekeeper has been asked");
    QVCoroutine::Start(InitialiseServer());

    co_await NextFrame();
    co_await WaitForRoots();
    PropertyStore::Load();
    LogInfo("Boot: the save is loaded");
    m_gameOverState = std::make_unique<GameOverState>(m_costToContinue);

    co_await Until([this] { return m_hasReloaded; });
    QVAdvertisement::Instance().Initialise();
    SetCanvasBounds::SetCanvasBoundHandler(Banner());

    co_await LoadingWait("the gatekeeper's settings", [this] { return m_gameDataGatekeeperReady; });
    co_await LoadingWait("the scenery", [this] { return GetObject().Get<SceneLoader>().ScenesLoaded(); });
}

Routine GameState::InitialiseServer() {
    co_await LoadingWait("the player's age and sign-in", &Community::AuthenticationCompleted, Severity::Warning);
    LogInfo("Boot: the sign-in has ended");
    co_await AppUpdateNotificationHandler::DisplayUpdateDialogIfRequired();

    const auto& gatekeeper = Server().GetGatekeeper().ConnectionResult();
    const bool refreshGatekeeper = !gatekeeper || gatekeeper->status != VriskServer::Status::Success;
    co_await Server().Login(refreshGatekeeper, false);
    co_await Server().SyncCloudSave();
    LogInfo("Boot: the server has been asked");
    Server().SetVriskServerInitialised();
    EventDispatch::GenerateEvent("NQStorePlugin_Started");

    co_await LoadingWait("the zones", [] {
        return TrackDatabaseAccessor::NotNull() && TrackDatabaseAccessor::Instance()->Initialised();
    });
    LogInfo("Boot: the zones are known");
    SelectedZone::Instance()->ChooseFirst();
    TrackDatabaseAccessor::Instance()->SetStartZone(int(SelectedZone::ID()));
}

void GameState::Event_GameDataUpdated(const GameData&, GameDataTypes typeUpdated) {
    if (typeUpdated == GameData::GameDataTypes::Gatekeeper) m_gameDataGatekeeperReady = true;
}

// Resets

void GameState::RequestReset(AppMode mode, bool exitingRace) {
    if (exitingRace) SetRacingState(false);
    StartRoutine(DoStartReset(mode));
}

Routine GameState::DoStartReset(AppMode mode) {
    ApplyTimeScale(mode);
    m_modes.next = mode;
    co_await LoadingWait("the loading screen",
                         [this] { return bool(m_loadingScreenFlow = LoadingScreenFlow::Find(resetScreensName)); });

    m_loadingScreenFlow->SetTransitionInStart(Bind<&GameState::OnIdentTransitionInStarted>(this));
    m_loadingScreenFlow->SetTransitionInEnd(Bind<&GameState::OnIdentTransitionInFinished>(this));
    m_loadingScreenFlow->SetTransitionOutStart(Bind<&GameState::OnIdentTransitionOutStarted>(this));
    m_loadingScreenFlow->SetTransitionOutEnd(Bind<&GameState::OnIdentTransitionOutFinished>(this));
    m_loadingScreenFlow->StartFlow(/*delayPresentation=*/false);
    BeginLoading(mode);
}

void GameState::GameOverReset(AppMode mode) {
    ApplyTimeScale(mode);
    m_modes.next = mode;
    BeginLoading(mode);
    m_state |= State::PollAssets;
}

void GameState::BeginLoading(AppMode mode) {
    m_loadingScreenFlow->SetAssetsLoaded(false);
    m_state |= State::Resetting;
    Set(State::Starting, mode != AppMode::Menu);
}

void GameState::OnIdentTransitionInStarted(int index, int) {
    if (index == 0) EventDispatch::GenerateEvent("DisableGameState");
    EventDispatch::GenerateEvent("OnTransitionStarted");
}

void GameState::OnIdentTransitionInFinished(int index, int lastIndex) {
    if (index == lastIndex) StartRoutine(LoadTransitionOut());
}

void GameState::OnIdentTransitionOutStarted(int index, int lastIndex) {
    if (index == lastIndex) EventDispatch::GenerateEvent("OnLoadingScreenTransitionedOut");
}

void GameState::OnIdentTransitionOutFinished(int index, int lastIndex) {
    if (index == lastIndex) LoadTransitionFinish();
    EventDispatch::GenerateEvent("OnTransitionFinished");
}

Routine GameState::LoadTransitionOut() {
    co_await Seconds(reloadDelay);
    co_await Until([] { return LoadEvent::DependencyRootsLeftToStart() == 0; });
    if (TrackGenerator::GenerationState() != TrackGenerator::TrackGenerationState::None)
        TrackGenerator::Instance()->AbortGeneration();
    co_await LoadCharacterAndContent();

    if (const auto menuCharacter = Zolt::MenuAnimationControl()) menuCharacter->ResetZoltPosition();
    EventDispatch::GenerateEvent("ResetTrackState");
    EventDispatch::GenerateEvent("ResetGameState", m_modes.next);
    ApplyTimeScale(m_modes.next);
    m_state |= State::PollAssets;
    m_hasReloaded = true;
}

// What fails to load is told, and the reset goes on without it.
Routine GameState::LoadCharacterAndContent() {
    const Ref<CharacterState> characters = CharacterState::Instance();
    characters->LoadCharacter(Carousel::FrontCharacterID());
    co_await LoadingWait("the character", [=] { return characters->IsDone(); });
    if (!characters->Error().empty()) QVOutput::LogError("Error loading character: " + characters->Error());
    LogInfo("Reset: the character is in");

    co_await LoadingWait(
        "the first zone, which the server may choose",
        [] { return TrackDatabaseAccessor::Instance()->OriginalTrackIndex() >= 0; }, Severity::Warning);
    const Ref<ContentRequirements> content = ContentRequirements::Instance();
    const TrackZone zone = SelectedZone::ID();
    co_await content->LoadContentSet(content->GetContentSetID(Carousel::FrontCharacterID(), zone), zone);
    if (!content->Error().empty()) QVOutput::LogError("Error loading content: " + content->Error());
    LogInfo("Reset: the content is in");
}

void GameState::UpdateLoadingState() {
    if (!m_gameDataGatekeeperReady) return;
    if (!m_hasTriggeredAgeConfirmed) {
        if (!AgeGateController::UserHasEnteredAValidAge()) return;
        m_hasTriggeredAgeConfirmed = true;
        EventDispatch::GenerateEvent("AgeConfirmed");
    }
    if (!HasFlag(m_state, State::PollAssets) || !GetObject().Get<SceneLoader>().ScenesLoaded()) return;
    if (!HasFlag(m_state, State::LoadingNotifed)) {
        m_state |= State::LoadingNotifed;
        EventDispatch::GenerateEvent("OnAllAssetsLoaded");
    }
    if (!VriskServer::HasVriskServerInitialised()) return;

    m_loadingScreenFlow->SetAssetsLoaded(true);
    Set(State::Resetting | State::PollAssets | State::LoadingNotifed, false);
}

// Entering a mode

void GameState::RequestMode(AppMode mode, bool exitingRace) {
    if (exitingRace) SetRacingState(false);
    StartMode(mode);
}

void GameState::RequestGameOver(bool allowRespawn) { m_gameOverState->TriggerGameOver(allowRespawn); }

void GameState::StartMode(AppMode mode) {
    // The next mode tells a resume from a new run, for the pages after a run are in the pause mode too.
    if (mode == AppMode::Game && m_modes.next != AppMode::PauseMenu) {
        m_modes.startTime = Clock::Time();
        m_state |= State::Starting;
    }
    if (mode == AppMode::PauseMenu) EventDispatch::GenerateEvent("OnGamePause");
    m_modes.next = mode;
    LoadTransitionFinish();
}

void GameState::LoadTransitionFinish() {
    const bool wasPaused = m_modes.current == AppMode::PauseMenu;
    if (wasPaused && MenuStack::GetCurrentPageEnum() == MenuEnums::menu_count_down)
        EventDispatch::GenerateEvent("PauseGameState", false);
    if (m_modes.next == AppMode::PauseMenu) EventDispatch::GenerateEvent("PauseGameState", true);
    if (m_modes.next != AppMode::Menu) return CompleteLoadTransitionFinish();

    if (wasPaused) {
        Banner().ApplySkipNextBannerShow();
        if (!Banner().TryShowBanner(false)) Banner().TryHideBanner();
    }
    EventEffectCompletedEventRewards::ProvideAllRewards(MenuEnums::none,
                                                        Bind<&GameState::CompleteLoadTransitionFinish>(this));
}

void GameState::CompleteLoadTransitionFinish() {
    ConditionalLog("From {} to {}", NameOf(m_modes.current), NameOf(m_modes.next));
    m_modes.current = m_modes.next;
    EventDispatch::GenerateEvent("StartGameState", AppMode(m_modes.current));
    ApplyTimeScale(m_modes.current);
    if (!HasFlag(m_state, State::Starting)) return;

    SetRacingState(true);
    EventDispatch::GenerateEvent("OnNewGameAboutToStart");
    Banner().TryHideBanner();
    EventDispatch::GenerateEvent("OnNewGameStarted");
    Set(State::Starting, false);
    m_modes.startTime = Clock::Time();
    if (DialogStack::IsDialogShown()) ApplyDialogTimeScale();
}

void GameState::SetRacingState(bool isRacing) {
    if (AppModes::IsRacing() == isRacing)
        return QVOutput::LogError(
            "GameState: SetRacingState called when racing state is already set to the given state!");
    Shared<AppModes::State>().raceID = isRacing ? NewGuid() : "";
    EventDispatch::GenerateEvent("OnRacingStateChanged", isRacing);
}

void GameState::ReturnHome() {
    ApplyTimeScale(AppMode::Menu);
    m_modes.next = m_modes.current = AppMode::Menu;
    EventDispatch::GenerateEvent("OnTransitionStarted");
    EventDispatch::GenerateEvent("DisableGameState");
    EventDispatch::GenerateEvent("OnTransitionFinished");
    StartRoutine(OpenMainMenu());
}

Routine GameState::OpenMainMenu() {
    if (Server().ConnectionStatus() == VriskServer::ConnectStatus::Connected) {
        const ScreenBlockController::WaitingBlock untilItAnswers;
        co_await Server().SyncCloudSave();
    } else {
        StartRoutine(Server().Login(true, true));
    }

    if (DailyRewards::DailyRewardsComeFirst()) {
        MenuStack::MenuStackSafetyPush(MenuEnums::menu_main);
        MenuStack::MoveToPage(MenuEnums::menu_daily_rewards, false);
    } else {
        MenuStack::MoveToPage(MenuEnums::menu_main, true);
    }
}

// Time and pauses

void GameState::ApplyTimeScale(AppMode mode) const {
    if (mode == AppMode::PauseMenu) TimeScaler::SetScale(m_characterDefeated ? 1 : 0); // the pages after a death move
    else if (mode == AppMode::Game && TutorialProgress::IsTrackTutorialEnabled())
        TimeScaler::SetScale(TutorialSystem::GetCurrentTimescaleForTutorial());
    else TimeScaler::SetScale(1);
}

void GameState::ApplyDialogTimeScale() const {
    if (AppModes::InGame()) TimeScaler::SetScale(HasFlag(m_state, State::Dialog) ? 0 : 1);
}

void GameState::Event_OnDialogShown() {
    Set(State::Dialog, true);
    ApplyDialogTimeScale();
}

void GameState::Event_OnDialogHidden() {
    Set(State::Dialog, false);
    ApplyDialogTimeScale();
}

bool GameState::CanPause() const {
    const Ref<ZoltSplineTracker> runner = Zolt::Tracker();
    return AppModes::InGame() && !HUDTransitioning() && !m_characterDefeated && runner && runner->PastStartLine() &&
           !TutorialProgress::IsTrackTutorialEnabled() && !DialogStack::IsDialogShown();
}

void GameState::Pause() {
    if (!s_gameState || !s_gameState->CanPause()) return;
    EventDispatch::GenerateEvent("OnCountDownReset");
    AppModes::RequestMode(AppMode::PauseMenu);
}

// It is the count-down page that resumes the run.
void GameState::UnPause() {
    if (AppModes::GetMode() == AppMode::PauseMenu) EventDispatch::GenerateEvent("OnCountDownReset");
}

void GameState::OnFocus(bool gained) {
    QVOutput::Breadcrumb(fmt::format("OnApplicationFocus({})", gained));
    EventDispatch::GenerateEvent("OnApplicationFocus", gained);
    m_lacksFocus = !gained;
    if (m_screenshotDebugEnabled) return;
    if (gained) UnPause();
    else Pause();
}

void GameState::OnPause(bool paused) {
    if (paused && PropertyStore::IsSaveGameLoaded()) PropertyStore::SaveDelayed();
    QVOutput::Breadcrumb(fmt::format("OnApplicationPause({})", paused));
    if (!m_screenshotDebugEnabled) return;
    if (paused) Pause();
    else UnPause();
}

void GameState::OnAdvert(bool showing) { m_modes.isGameObscured = showing; }
