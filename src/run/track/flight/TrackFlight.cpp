#include "run/track/flight/TrackFlight.h"
#include "common/audio/Music.h"
#include "common/bundles/AssetManager.h"
#include "common/events/EventDispatch.h"
#include "core/systems/ProcessManager.h"
#include "engine/assets/SceneLoading.h"
#include "run/content/ContentRequirements.h"
#include "run/environment/BuildScenery.h"
#include "run/environment/DayNightController.h"
#include "run/environment/SceneLoader.h"
#include "run/player/Zolt.h"
#include "run/sound/GameMusic.h"
#include "run/track/generation/TrackGenerationParameters.h"
#include "run/track/generation/TrackGenerator.h"

REGISTER_TYPE(TrackFlight);

namespace {

Setting<TrackZone> shownZone("zone", TrackZone::Saltmere, "with --scene track: the zone to fly through, such as Beach");

}

Routine TrackFlight::Prepare() {
    const Ref<AssetManager> assets = AssetManager::Instance();
    co_await assets->Init("lang_en", "lang_en");
    for (const std::string_view group : {"preboot", "appload"}) assets->LoadBundleGroup(group);
    co_await assets->WaitForAllBundlesToLoad();
    co_await LoadScene(m_worldScene);
    Zolt::Initialise(); // finds the runner's settings, which the track generator needs

    const int zone = Clamp(int(shownZone()), 0, TrackGenerator::GetZoneCount() - 1);
    co_await ContentRequirements::Instance()->LoadContentSet(std::string(ContentRequirements::DefaultContentSetID),
                                                             TrackZone(zone));

    TrackGenerator& track = *TrackGenerator::Instance();
    track.GenerationParams().SetFirstZoneIndex(zone);
    track.GetObject().SetPosition(Direction::up * track.GetTrackHeightForZone(zone));
    GetObject().SetPosition(track.GetObject().Position());
    track.Follow(Bind<&TrackFlight::CurrentSpline>(this));
    co_await ShowSurroundings();

    EventDispatch::RegisterInterest("OnTrackGenerationComplete", this, &TrackFlight::Event_OnTrackGenerationComplete);
    EventDispatch::RegisterInterest("ResetTrackState", this, &TrackFlight::Land);
    EventDispatch::GenerateEvent("ResetTrackState");
    DayNightController::Instance()->ResetTimeOfDay();
}

Routine TrackFlight::ShowSurroundings() {
    co_await GetObject().Add<SceneLoader>().LoadScenes();
    if (const Ref<BuildScenery> scenery = BuildScenery::Instance()) scenery->Follow(GetObject());
    GameMusic::Singleton()->PlayInGameMusic(true, 1, true);
}

void TrackFlight::Event_OnTrackGenerationComplete() {
    TrackGenerator& track = *TrackGenerator::Instance();
    m_tracker = SplineTracker(track.StartSpline(), 0, m_speed);
    m_tracker.OnStop().Add(Bind<&Track::OnSplineStop>(&track));
    m_tracker.RequestTeleport();
}

void TrackFlight::OnUpdate() {
    // Update the game's systems here, because this scene has no AppFlow to do so.
    ProcessManager::ProcessSystemAction(SystemAction::Update);
    if (!IsFlying()) return;
    m_tracker.Update(LightweightTransform(GetObject())).ApplyTo(GetObject());
    if (IsFlying()) return;

    // End the camera's flight, because the camera has reached the end of the track.
    Land();
    TrackGenerator& track = *TrackGenerator::Instance();
    GetObject().SetPose(track.GetObject().Position(), noRotation);
    // Raise the same event as for a runner who touches a spring, because the DayNightController counts these events to
    // advance the time of day.
    EventDispatch::GenerateEvent("OnSpringStart", SpringTV::Type::ZoneChange);
    Music::Singleton()->Fade(1); // back to full volume, because "OnSpringStart" has lowered it
    track.RequestNewTrackMidGame({.springType = SpringTV::Type::ZoneChange, .destination = track.CurrentZoneIndex()});
}

float TrackFlight::TrackPosition() const { return IsFlying() ? Track::CalculateTrackPositionOfTracker(m_tracker) : 0; }

void TrackFlight::SetSpeed(float speed) {
    m_speed = speed;
    m_tracker.SetTrackSpeed(speed);
}
