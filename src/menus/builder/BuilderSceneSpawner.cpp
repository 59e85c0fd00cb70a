#include "menus/builder/BuilderSceneSpawner.h"
#include "common/bundles/AssetBundleLoadingUtilities.h"
#include "common/events/EventDispatch.h"
#include "core/logging/QVOutput.h"
#include "engine/assets/SceneLoading.h"
#include "engine/text/Unicode.h"
#include "run/player/Zolt.h"
#include "run/player/ZoltSplineTracker.h"
#include "run/track/zones/TrackDatabaseAccessor.h"
#include "run/track/zones/ZoneInfo.h"

REGISTER_TYPE(BuilderSceneSpawner);

static std::span<const TrackDatabase::ZoneInfo> Zones() {
    return TrackDatabaseAccessor::Instance()->Database().Zones();
}

void BuilderSceneSpawner::OnStart() {
    // Priority::Highest: this listener must make IsReady() false before other listeners check it.
    EventDispatch::RegisterInterest("ResetTrackState", this, &BuilderSceneSpawner::Event_ResetTrackState,
                                    EventDispatch::Priority::Highest);
    EventDispatch::RegisterInterest("RequestNewTrackMidGame", this, &BuilderSceneSpawner::Event_RequestNewTrackMidGame);
    EventDispatch::RegisterInterest("OnNewGameStarted", this, &BuilderSceneSpawner::Event_OnNewGameStarted);
}

std::string BuilderSceneSpawner::GetBuilderBundleGroupID(int zoneIndex) {
    if (zoneIndex < 0 || zoneIndex >= std::ssize(Zones())) return {};
    return "zoneassets_" + ToLower(Zones()[zoneIndex].name);
}

void BuilderSceneSpawner::Event_ResetTrackState() {
    StopRoutine(m_waitingToSleep);
    SetAwake(true);
    Want(Clamp(TrackDatabaseAccessor::Instance()->OriginalTrackIndex(), 0, int(Zones().size()) - 1));
}

void BuilderSceneSpawner::Want(int zoneIndex) {
    if (!m_changing && zoneIndex == m_loadedZoneIndex) return;
    m_wantedZoneIndex = zoneIndex;
    if (!m_changing) m_changing = StartRoutine(ChangeZoneAsync());
}

Routine BuilderSceneSpawner::ChangeZoneAsync() {
    Shared<Readiness>().ready = false;
    bool announced = false;
    int zoneIndex = noZone;
    while (m_wantedZoneIndex) {
        zoneIndex = *std::exchange(m_wantedZoneIndex, std::nullopt);
        if (zoneIndex == m_loadedZoneIndex) continue;
        if (zoneIndex != noZone && !std::exchange(announced, true))
            EventDispatch::GenerateEvent("OnBuilderSceneLoadStart");
        if (m_loadedZoneIndex != noZone) co_await UnloadBuilderSceneAsync();
        if (zoneIndex != noZone && !m_wantedZoneIndex) co_await LoadBuilderSceneSync(zoneIndex);
    }
    // Clear m_changing before raising the event: a listener may request the next change.
    m_changing = nullptr;
    Shared<Readiness>().ready = zoneIndex != noZone;
    if (announced) EventDispatch::GenerateEvent("OnBuilderSceneLoadFinish");
}

// Loads the builder scene of a zone. If that fails, m_loadedZoneIndex stays noZone, and the next reset of the track
// tries again.
Routine BuilderSceneSpawner::LoadBuilderSceneSync(int zoneIndex) {
    co_await NextFrame();
    const std::string sceneName = Zones()[zoneIndex].builderSceneName;
    if (sceneName.empty()) co_return; // nothing can be built in this zone

    const std::string group = GetBuilderBundleGroupID(zoneIndex);
    const bool started = AssetBundleLoadingUtilities::StartLoadRefCountedBundleGroup(group);
    bool loaded = false;
    co_await Until([&] { return AssetBundleLoadingUtilities::HasBundleGroupFinishedLoading(group, loaded); });
    if (!started || !loaded) {
        QVOutput::LogError("Failed to load Bundle Group with Group ID: {}", group);
        AssetBundleLoadingUtilities::UnloadRefCountedBundleGroup(group);
        co_return;
    }

    m_loadedZoneIndex = zoneIndex;
    const SceneOperation loading = LoadScene(sceneName);
    co_await loading;
    m_loadedScene = loading.GetScene();
    if (!m_loadedScene) co_return;
    for (const Ref<Object>& root : m_loadedScene->Roots())
        root->SetPosition(Direction::up * Zones()[zoneIndex].heightOffset);
    co_await NextFrame();
}

Routine BuilderSceneSpawner::UnloadBuilderSceneAsync() {
    if (const std::optional<SceneOperation> unloading = UnloadScene(m_loadedScene)) co_await *unloading;
    AssetBundleLoadingUtilities::UnloadRefCountedBundleGroup(GetBuilderBundleGroupID(m_loadedZoneIndex));
    m_loadedZoneIndex = noZone;
}

void BuilderSceneSpawner::Event_OnNewGameStarted() {
    StopRoutine(m_waitingToSleep);
    m_waitingToSleep = StartRoutine(SleepOncePassed());
}

// Waits until the runner has passed the builder site, then deactivates the site to save time during the run.
Routine BuilderSceneSpawner::SleepOncePassed() {
    co_await NextFrame();
    co_await Until([this] { return Zolt::Tracker() && Zolt::Tracker()->DistanceTravelled() > m_passedAtDistance; });
    SetAwake(false);
}

void BuilderSceneSpawner::SetAwake(bool awake) {
    if (!m_loadedScene) return;
    for (const Ref<Object>& root : m_loadedScene->Roots()) root->SetActive(awake);
}
