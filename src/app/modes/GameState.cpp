#include "app/modes/GameState.h"
#include "app/boot/AppFlow.h"
#include "app/modes/GameOverState.h"
#include "common/events/LoadEvent.h"
#include "common/saves/PropertyStore.h"
#include "common/ui/layout/SetCanvasBounds.h"
#include "core/logging/QVOutput.h"
#include "core/routines/QVCoroutine.h"
#include "engine/graphics/renderers/Painter.h"
#include "menus/triggers/MenuTriggers.h"
#include "menus/zones/ZoneCarouselOverlay.h"
#include "progress/characters/Carousel.h"
#include "progress/characters/CharacterState.h"
#include "progress/liveevents/effects/EventEffectCompletedEventRewards.h"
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
#include "services/platform/identity/AppUpdateNotificationHandler.h"
#include "services/server/VriskServer.h"
#include "services/social/Community.h"
#include "services/social/Leaderboards.h"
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

bool RootsHaveStarted() { return LoadEvent::DependencyRootsLeftToStart() <= 0; }

}

GameState::GameState() = default;
GameState::~GameState() = default;

void GameState::OnStart() {
    BackButtonHandler::Instance().RegisterOnBackButton(&GameState::Pause);
    ProcessManager::GetSystem<AppFlow>()->RegisterForApplicationQuit(Bind<&GameState::ApplicationQuit>(this));

    EventDispatch::RegisterInterest("OnTutorialCompletionFlowStarted", this,
                                    &GameState::Event_OnTutorialCompletionFlowStarted);
    EventDispatch::RegisterInterest("OnDialogShown", this, &GameState::Event_OnDialogShown);
    EventDispatch::RegisterInterest("OnDialogHidden", this, &GameState::Event_OnDialogHidden);
    EventDispatch::RegisterInterest("OnNewGameStarted", this, &GameState::Event_OnNewGameStarted);
    EventDispatch::RegisterInterest("OnZoltDeath", this, &GameState::Event_OnZoltDeath);
    EventDispatch::RegisterInterest("OnZoltResurrection", this, &GameState::Event_OnZoltResurrection);
    EventDispatch::RegisterInterest("LeaderboardCacheComplete", this, &GameState::Event_LeaderboardCacheComplete);
    EventDispatch::RegisterInterest("LegalAccessGranted", this, &GameState::Event_LegalAccessGranted);
    EventDispatch::RegisterInterest("GameDataUpdated", this, &GameState::Event_GameDataUpdated);

    s_gameState = this;
    m_nextState = m_currentState = Mode::Menu;
    m_gameStartTime = Clock::Time();
    StartRoutine(WatchFullScreenAdverts(this, Bind<&GameState::OnAdvert>(this)));
    StartRoutine(DoStart());
}

void GameState::OnUpdate() {
    if (InGame() && IsGameCurrentlyObscured()) StartMode(Mode::PauseMenu);
    if (m_lacksFocus && !m_screenshotDebugEnabled) Pause(); // it may not have been allowed when the focus went
    if (m_leaderboardEntriesToCache) RequestLeaderboard();
    if (HasFlag(m_state, State::Resetting)) UpdateLoadingState();
    if (InMenu()) Shared<Painter>().CopyAhead(); // what the next pages show
}

void GameState::OnDestroy() {
    EventDispatch::UnregisterAllInterest(this);
    m_nextState = m_currentState = Mode::Undefined;
}

// Who closes the window in a run keeps what the pause page's Quit keeps.
void GameState::ApplicationQuit() {
    if (IsRacing()) {
        MenuTriggers::CancelRun();
        PropertyStore::SaveImmediate();
    }
    BackButtonHandler::Instance().UnregisterOnBackButton(&GameState::Pause);
}

float GameState::TimeInGame() {
    return float(s_gameState ? Clock::Time() - s_gameState->m_gameStartTime : Clock::TimeSinceSceneLoad());
}

// The boot

Routine GameState::DoStart() {
    co_await Until(&DialogStack::IsInitialized);
    co_await NextFrame(); // dialogs register as they start
    EventDispatch::GenerateEvent("RequireComplianceManagerAccess");
    co_await Until([this] { return m_legalAccessGranted; });
    LogInfo("Boot: access is granted");

    co_await Server().GetGatekeeper().Connect();
    LogInfo("Boot: the gatekeeper has been asked");
    QVCoroutine::Start(InitialiseServer());

    co_await NextFrame();
    co_await Until(&RootsHaveStarted);
    PropertyStore::Load();
    LogInfo("Boot: the save is loaded");
    m_gameOverState = std::make_unique<GameOverState>(m_costToContinue);

    co_await Until([this] { return m_hasReloaded; });
    QVAdvertisement::Instance().Initialise();
    SetCanvasBounds::SetCanvasBoundHandler(Banner());
}

Routine GameState::InitialiseServer() {
    co_await Until(&Community::AuthenticationCompleted);
    LogInfo("Boot: the sign-in has ended");
    co_await AppUpdateNotificationHandler::DisplayUpdateDialogIfRequired();

    const auto& gatekeeper = Server().GetGatekeeper().ConnectionResult();
    const bool refreshGatekeeper = !gatekeeper || gatekeeper->status != VriskServer::Status::Success;
    co_await Server().Login(refreshGatekeeper, false);
    co_await Server().SyncCloudSave();
    LogInfo("Boot: the server has been asked");
    m_vriskServerInitialised = true;
    EventDispatch::GenerateEvent("NQStorePlugin_Started");

    co_await Until([] { return TrackDatabaseAccessor::NotNull() && TrackDatabaseAccessor::Instance()->Initialised(); });
    LogInfo("Boot: the zones are known");
    ZoneCarouselOverlay::Initialise();
}

void GameState::Event_GameDataUpdated(const GameData&, GameDataTypes typeUpdated) {
    if (typeUpdated == GameData::GameDataTypes::Gatekeeper) m_gameDataGatekeeperReady = true;
}

// Resets

void GameState::RequestReset(Mode mode, bool exitingRace) {
    if (exitingRace) SetRacingState(false);
    s_gameState->StartReset(mode);
}

Routine GameState::DoStartReset(Mode mode) {
    ApplyTimeScale(mode);
    m_nextState = mode;
    co_await Until([this] { return m_loadingScreenFlow = LoadingScreenFlow::Find(resetScreensName); });

    m_loadingScreenFlow->SetTransitionInStart(Bind<&GameState::OnIdentTransitionInStarted>(this));
    m_loadingScreenFlow->SetTransitionInEnd(Bind<&GameState::OnIdentTransitionInFinished>(this));
    m_loadingScreenFlow->SetTransitionOutStart(Bind<&GameState::OnIdentTransitionOutStarted>(this));
    m_loadingScreenFlow->SetTransitionOutEnd(Bind<&GameState::OnIdentTransitionOutFinished>(this));
    m_loadingScreenFlow->StartFlow(false, false);
    BeginLoading(mode);
}

void GameState::GameOverReset(Mode mode) {
    ApplyTimeScale(mode);
    m_nextState = mode;
    BeginLoading(mode);
    m_state |= State::PollAssets;
}

void GameState::BeginLoading(Mode mode) {
    m_loadingScreenFlow->SetAssetsLoaded(false);
    m_state |= State::Resetting;
    Set(State::Starting, mode != Mode::Menu);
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
    co_await Until(&RootsHaveStarted);
    if (TrackGenerator::GenerationState() != TrackGenerator::TrackGenerationState::None)
        TrackGenerator::Instance()->AbortGeneration();
    co_await LoadCharacterAndContent();

    if (const auto menuCharacter = Zolt::MenuAnimationControl()) menuCharacter->ResetZoltPosition();
    EventDispatch::GenerateEvent("ResetTrackState");
    EventDispatch::GenerateEvent("ResetGameState", m_nextState);
    ApplyTimeScale(m_nextState);
    m_state |= State::PollAssets;
    m_hasReloaded = true;
}

// What fails to load is told, and the reset goes on without it.
Routine GameState::LoadCharacterAndContent() {
    const Ref<CharacterState> characters = CharacterState::Instance();
    characters->LoadCharacter(Carousel::FrontCharacterID());
    co_await Until([&] { return characters->IsDone(); });
    if (!characters->Error().empty()) QVOutput::LogWarning("Error loading character: " + characters->Error());
    LogInfo("Reset: the character is in");

    co_await Until([] { return TrackDatabaseAccessor::Instance()->OriginalTrackIndex() >= 0; });
    const Ref<ContentRequirements> content = ContentRequirements::Instance();
    const TrackZone zone = ZoneCarouselOverlay::GetSelectedZone();
    co_await content->LoadContentSet(content->GetContentSetID(Carousel::FrontCharacterID(), zone), zone);
    if (!content->Error().empty()) QVOutput::LogWarning("Error loading content: " + content->Error());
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
    if (!m_vriskServerInitialised) return;

    m_loadingScreenFlow->SetAssetsLoaded(true);
    Set(State::Resetting | State::PollAssets | State::LoadingNotifed | State::PendingLeaderboard, false);
    m_state |= State::LeaderboardReady;
}

// Entering a mode

void GameState::RequestMode(Mode mode, bool exitingRace) {
    if (exitingRace) SetRacingState(false);
    s_gameState->StartMode(mode);
}

void GameState::RequestGameOver(bool allowRespawn) { s_gameState->m_gameOverState->TriggerGameOver(allowRespawn); }

void GameState::StartMode(Mode mode) {
    // The next mode tells a resume from a new run, for the pages after a run are in the pause mode too.
    if (mode == Mode::Game && m_nextState != Mode::PauseMenu) {
        m_gameStartTime = Clock::Time();
        m_state |= State::Starting;
    }
    if (mode == Mode::PauseMenu) EventDispatch::GenerateEvent("OnGamePause");
    m_nextState = mode;
    LoadTransitionFinish();
}

void GameState::LoadTransitionFinish() {
    const bool wasPaused = m_currentState == Mode::PauseMenu;
    if (wasPaused && MenuStack::GetCurrentPageEnum() == MenuEnums::menu_count_down)
        EventDispatch::GenerateEvent("PauseGameState", false);
    if (m_nextState == Mode::PauseMenu) EventDispatch::GenerateEvent("PauseGameState", true);
    if (m_nextState != Mode::Menu) return CompleteLoadTransitionFinish();

    if (wasPaused) {
        Banner().ApplySkipNextBannerShow();
        if (!Banner().TryShowBanner(false)) Banner().TryHideBanner();
    }
    EventEffectCompletedEventRewards::ProvideAllRewards(MenuEnums::none,
                                                        Bind<&GameState::CompleteLoadTransitionFinish>(this));
}

void GameState::CompleteLoadTransitionFinish() {
    ConditionalLog("From {} to {}", NameOf(m_currentState), NameOf(m_nextState));
    m_currentState = m_nextState;
    EventDispatch::GenerateEvent("StartGameState", Mode(m_currentState));
    ApplyTimeScale(m_currentState);
    if (!HasFlag(m_state, State::Starting)) return;

    SetRacingState(true);
    EventDispatch::GenerateEvent("OnNewGameAboutToStart");
    Banner().TryHideBanner();
    EventDispatch::GenerateEvent("OnNewGameStarted");
    Set(State::Starting, false);
    m_gameStartTime = Clock::Time();
    if (DialogStack::IsDialogShown()) ApplyDialogTimeScale();
}

void GameState::SetRacingState(bool isRacing) {
    Race& race = Shared<Race>();
    if (race.isRacing == isRacing)
        return QVOutput::LogError(
            "GameState: SetRacingState called when racing state is already set to the given state!");
    race.isRacing = isRacing;
    race.id = isRacing ? NewGuid() : "";
    EventDispatch::GenerateEvent("OnRacingStateChanged", isRacing);
}

void GameState::ReturnHome() {
    ApplyTimeScale(Mode::Menu);
    m_nextState = m_currentState = Mode::Menu;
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

    if (MenuStack::DailyRewardsComeFirst()) {
        MenuStack::MenuStackSafetyPush(MenuEnums::menu_main);
        MenuStack::MoveToPage(MenuEnums::menu_daily_rewards, false);
    } else {
        MenuStack::MoveToPage(MenuEnums::menu_main, true);
    }
}

// Time and pauses

void GameState::ApplyTimeScale(Mode mode) const {
    if (mode == Mode::PauseMenu) TimeScaler::SetScale(m_characterDefeated ? 1 : 0); // the pages after a death move
    else if (mode == Mode::Game && TutorialSystem::IsTrackTutorialEnabled())
        TimeScaler::SetScale(TutorialSystem::GetCurrentTimescaleForTutorial());
    else TimeScaler::SetScale(1);
}

void GameState::ApplyDialogTimeScale() const {
    if (InGame()) TimeScaler::SetScale(HasFlag(m_state, State::Dialog) ? 0 : 1);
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
    return InGame() && !HUDTransitioning() && !m_characterDefeated && runner && runner->PastStartLine() &&
           !TutorialSystem::IsTrackTutorialEnabled() && !DialogStack::IsDialogShown();
}

void GameState::Pause() {
    if (!s_gameState || !s_gameState->CanPause()) return;
    EventDispatch::GenerateEvent("OnCountDownReset");
    RequestMode(Mode::PauseMenu);
}

// It is the count-down page that resumes the run.
void GameState::UnPause() {
    if (GetMode() == Mode::PauseMenu) EventDispatch::GenerateEvent("OnCountDownReset");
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

void GameState::OnAdvert(bool showing) { Set(State::GameObscured, showing); }

// Leaderboards

void GameState::CacheLeaderboards(int numEntries) {
    if (HasFlag(m_state, State::PendingLeaderboard) || !Community::IsAuthenticated()) return;
    m_leaderboardEntriesToCache = numEntries;
    m_state |= State::PendingLeaderboard;
}

void GameState::RequestLeaderboard() {
    const int numEntries = *std::exchange(m_leaderboardEntriesToCache, {});
    if (!Community::IsAuthenticated()) return Set(State::PendingLeaderboard, false); // he has signed out since
    const Leaderboards::Request request{.m_leaderboardID = engine::ToText(Leaderboards::Types::zqHighestScore),
                                        .m_leaderboard = Leaderboards::Types::zqHighestScore,
                                        .m_entries = numEntries,
                                        .m_filter = Leaderboards::Request::Filter::Friends,
                                        .m_includePlayersRank = true};
    EventDispatch::GenerateEvent("CacheLeaderboard", request);
}

void GameState::Event_LeaderboardCacheComplete(const std::string&, bool loaded) {
    Set(State::PendingLeaderboard, false);
    Set(State::LeaderboardReady, loaded);
}
