#include "app/modes/GameReset.h"
#include "app/boot/GameBoot.h"
#include "app/boot/LoadingWait.h"
#include "app/modes/GamePause.h"
#include "app/modes/ModeEntry.h"
#include "common/events/LoadEvent.h"
#include "core/logging/QVOutput.h"
#include "progress/characters/Carousel.h"
#include "progress/characters/CharacterState.h"
#include "progress/zones/SelectedZone.h"
#include "run/content/ContentRequirements.h"
#include "run/environment/SceneLoader.h"
#include "run/player/Zolt.h"
#include "run/player/looks/ZoltMenuAnimationsControl.h"
#include "run/track/generation/TrackGenerator.h"
#include "run/track/zones/TrackDatabaseAccessor.h"
#include "services/server/VriskServer.h"
#include "shell/loading/LoadingScreenFlow.h"

namespace {

constexpr std::string_view resetScreensName = "Reset Screens";
constexpr double reloadDelay = 0.5; // seconds for which the loading screen is fully visible before loading starts

}

void GameReset::Start(AppMode mode) {
    m_isUnderWay = true;
    StartRoutine(*this, StartLoadingScreen(mode));
}

Routine GameReset::StartLoadingScreen(AppMode mode) {
    m_pause.ApplyTimeScale(mode);
    m_modes.next = mode;
    co_await LoadingWait("the loading screen",
                         [this] { return bool(m_loadingScreenFlow = LoadingScreenFlow::Find(resetScreensName)); });

    m_loadingScreenFlow->SetTransitionInStart(Bind<&GameReset::OnIdentTransitionInStarted>(this));
    m_loadingScreenFlow->SetTransitionInEnd(Bind<&GameReset::OnIdentTransitionInFinished>(this));
    m_loadingScreenFlow->SetTransitionOutStart(Bind<&GameReset::OnIdentTransitionOutStarted>(this));
    m_loadingScreenFlow->SetTransitionOutEnd(Bind<&GameReset::OnIdentTransitionOutFinished>(this));
    m_loadingScreenFlow->SetAssetsLoaded(false);
    m_loadingScreenFlow->StartFlow(/*delayPresentation=*/false);
    co_await m_boot.ConfirmAge(); // the login to the server waits until the age is confirmed
}

void GameReset::GameOverReset(AppMode mode) {
    m_pause.ApplyTimeScale(mode);
    m_modes.next = mode;
    EventDispatch::GenerateEvent("OnAllAssetsLoaded");
}

void GameReset::OnIdentTransitionInStarted(int index, int) {
    if (index == 0) EventDispatch::GenerateEvent("DisableGameState");
    EventDispatch::GenerateEvent("OnTransitionStarted");
}

void GameReset::OnIdentTransitionInFinished(int index, int lastIndex) {
    if (index == lastIndex) StartRoutine(*this, Reload());
}

Routine GameReset::Reload() {
    co_await Seconds(reloadDelay);
    co_await Until([] { return LoadEvent::DependencyRootsLeftToStart() == 0; });
    if (TrackGenerator::GenerationState() != TrackGenerator::TrackGenerationState::None)
        TrackGenerator::Instance()->AbortGeneration();
    co_await LoadCharacterAndContent();

    if (const auto menuCharacter = Zolt::MenuAnimationControl()) menuCharacter->ResetZoltPosition();
    EventDispatch::GenerateEvent("ResetTrackState");
    EventDispatch::GenerateEvent("ResetGameState", m_modes.next);
    m_pause.ApplyTimeScale(m_modes.next);
    StartRoutine(*this, LetTheScreenLeave());
}

Routine GameReset::LetTheScreenLeave() {
    co_await Until([this] { return m_boot.IsAgeConfirmed() && SceneLoader::Instance()->ScenesLoaded(); });
    EventDispatch::GenerateEvent("OnAllAssetsLoaded");
    co_await Until(&VriskServer::HasVriskServerInitialised);
    m_loadingScreenFlow->SetAssetsLoaded(true);
}

// If the character or the content fails to load, logs the error and continues without it.
Routine GameReset::LoadCharacterAndContent() {
    const Ref<CharacterState> characters = CharacterState::Instance();
    characters->LoadCharacter(Carousel::FrontCharacterID());
    co_await LoadingWait("the character", [=] { return characters->IsDone(); });
    if (!characters->Error().empty()) QVOutput::LogWarning("Error loading character: " + characters->Error());
    LogInfo("Reset: the character is in");

    co_await LoadingWait(
        "the first zone, which the server may choose",
        [] { return TrackDatabaseAccessor::Instance()->OriginalTrackIndex() >= 0; }, Severity::Warning);
    const Ref<ContentRequirements> content = ContentRequirements::Instance();
    const TrackZone zone = SelectedZone::ID();
    co_await content->LoadContentSet(content->GetContentSetID(Carousel::FrontCharacterID(), zone), zone);
    if (!content->Error().empty()) QVOutput::LogWarning("Error loading content: " + content->Error());
    LogInfo("Reset: the content is in");
}

void GameReset::OnIdentTransitionOutStarted(int index, int lastIndex) {
    if (index == lastIndex) EventDispatch::GenerateEvent("OnLoadingScreenTransitionedOut");
}

void GameReset::OnIdentTransitionOutFinished(int index, int lastIndex) {
    if (index == lastIndex) {
        m_isUnderWay = false;
        m_entry.Enter(/*startsRun=*/m_modes.next != AppMode::Menu);
    }
    EventDispatch::GenerateEvent("OnTransitionFinished");
}
