#include "common/AppModes.h"
#include "engine/graphics/renderers/MeshRenderer.h"
#include "engine/physics/BoxCollider.h"
#include "run/content/BossContentManager.h"
#include "run/enemies/EnemyGenerator.h"
#include "run/player/RunnerTest.h"
#include "run/player/ZoltHandling.h"
#include "run/player/states/ground/MotionSprintState.h"
#include "run/rings/RingGenerator.h"
#include "run/track/entities/TrackObject.h"
#include "run/track/generation/TrackGenerationParameters.h"
#include "run/track/generation/TrackGenerator.h"
#include "run/track/obstacles/Hazard.h"
#include "run/track/segments/TrackSegment.h"
#include "support/FlowText.h"

class FixedHazard : public Hazard {
public:
    void SetOutcome(CollisionResolver::ResolutionType outcome) {
        SetCollisionResolver(std::make_unique<Resolver>(outcome));
    }
    void OnDeath(ZoltSplineTracker&, bool) override { GetObject().SetActive(false); }

private:
    struct Resolver final : CollisionResolver {
        explicit Resolver(ResolutionType given) : CollisionResolver(given), outcome(given) {}
        void ProcessMotionState(const MotionState&, bool, bool ghosted) override {
            SetResolution(ghosted ? ResolutionType::Nothing : outcome);
        }
        ResolutionType outcome;
    };

    DESCRIBE(FixedHazard, Hazard)
};
REGISTER_TYPE(FixedHazard);

namespace {

SplineTracker TrackerAhead(float distance) {
    SplineTracker tracker = Zolt::Tracker()->CloneTracker();
    tracker.UpdatePositionByDelta(distance);
    return tracker;
}

void Register(TrackEntity::Kind kind, Object& object, float ahead) {
    const ZoltSplineTracker& runner = *Zolt::Tracker();
    runner.GetTrack()->Info().RegisterEntity(std::make_shared<TrackObject>(kind, runner.GetLane(), object),
                                             runner.TrackPosition() + ahead);
}

}

void RunnerTest::StartRun() {
    if (AppModes::IsRacing()) AppModes::RequestMode(AppMode::PauseMenu, true);
    // Make the track level and straight, whatever its seed.
    TrackGenerationParameters& track = TrackGenerator::Instance()->GenerationParams();
    *static_cast<float*>(FindMember(track, "chanceStayOnLowElevation").Field()) = 1;
    *static_cast<float*>(FindMember(track, "chanceSBend").Field()) = 0;
    AppModes::RequestReset(AppMode::Game);
    ASSERT_TRUE(RunUntilEvent("OnNewGameStarted", 30));
    ASSERT_TRUE(RunUntil([] { return Runner().CurrentState() && Runner().CurrentSpline(); }));
    ClearTrack();
}

void RunnerTest::GetGoing() {
    StartRun();
    ASSERT_TRUE(RunUntil([] { return Runner().PastStartLine(); }));
    if (Zolt::Handling()->PreRunInProgress()) EventDispatch::GenerateEvent("OnNewGameHudShown");
    BossContentManager::Instance()->UnloadContent(); // without a boss, every spring is an ordinary one
    RunSeconds(0.5);
    ClearTrack();
    m_events->Clear();
}

void RunnerTest::ClearTrack() {
    Scene::FindFirst<RingGenerator>()->ClearAllRings();
    TrackInfo::Entities entities;
    Runner().GetTrack()->Info().EntitiesInRange(TrackEntity::AllHazards | TrackEntity::Powerup, 0, largestFloat,
                                                entities);
    for (const TrackInfo::Entity& entity : entities) {
        auto* placed = dynamic_cast<TrackObject*>(entity.get());
        if (!placed || !placed->GetObject() || !placed->IsValid()) continue;
        placed->GetObject()->Get<SpawnableObject>().DestroySelf();
        placed->SetObject({}); // or else it would count again once the pool hands out the same object elsewhere
    }
}

Vector2 RunnerTest::PlaceAcrossTrack() {
    const Vector3 position = Runner().GetObject().Position();
    const Spline& middle = *Runner().CurrentSegment()->MiddleSpline();
    const LightweightTransform lane = middle.GetTransform(middle.EstimateDistanceAlongSpline(position).lineDistance);
    return {Dot(position - lane.Location(), lane.Right()), Dot(position - lane.Location(), lane.Up())};
}

void RunnerTest::Press(KeyName key) {
    Input::PressKey(key);
    Input::ReleaseKey(key);
    RunFrames(1);
}

RunnerTest::Action RunnerTest::RunOutAction() {
    Action action;
    const float start = Runner().TrackPosition();
    for (; !IsIn<MotionSprintState>() || Runner().InternalMotionState().PendingState(); action.seconds += frameTime) {
        if (action.seconds > 10) throw std::runtime_error("The action does not end");
        const Vector2 before = PlaceAcrossTrack();
        RunFrames(1);
        action.largestSidestep = std::max(action.largestSidestep, std::abs(PlaceAcrossTrack().x - before.x));
        action.height = std::max(action.height, PlaceAcrossTrack().y);
    }
    action.distance = Runner().TrackPosition() - start;
    return action;
}

bool RunnerTest::SpringWithin(float distance) {
    const float position = Runner().TrackPosition();
    return Runner().GetTrack()->Info().IsEntityInRange(TrackEntity::Kind::Spring, position, position + distance);
}

void RunnerTest::RunToSpring() {
    const bool invulnerable = Runner().Invulnerable();
    Runner().SetInvulnerable(true);
    ASSERT_TRUE(RunUntilEvent("OnSpringStart", 90));
    Runner().SetInvulnerable(invulnerable);
}

void RunnerTest::RiseToDance() {
    RunToSpring();
    EventDispatch::GenerateEvent("OnBankingFinished");
    ASSERT_TRUE(RunUntilEvent("MotionSpringGestureWindowStarted", 20));
    ClearTrack();
}

void RunnerTest::Revive() {
    ASSERT_TRUE(RunUntil([] { return AppModes::GetMode() == AppMode::PauseMenu; }));
    const int before = m_events->Count("OnZoltResurrection");
    RunSeconds(1);
    Play("tap ReviveButton");
    ASSERT_TRUE(RunUntil([&] { return m_events->Count("OnZoltResurrection") > before; }));
}

void RunnerTest::PlaceHazard(Outcome outcome, float ahead) {
    Object& object = Object::Make("Hazard", Runner().CurrentSegment()->NextSegment()->GetObject());
    TrackerAhead(ahead).CurrentSplineTransform().ApplyTo(object);
    object.SetLayer(ZoltPhysics::obstacleLayer);
    AddAuthored<BoxCollider>(object, "{ size: [1, 2, 1], trigger: true }");
    object.Add<MeshRenderer>();
    object.Add<FixedHazard>().SetOutcome(outcome);
    Register(TrackEntity::Kind::TallWall, object, ahead);
}

Enemy& RunnerTest::PlaceEnemy(float ahead, TrackEntity::Kind kind) {
    const SplineTracker place = TrackerAhead(ahead);
    Object& object = *Scene::FindFirst<EnemyGenerator>()->GenerateEnemy(
        kind, place.CurrentSplineTransform(), Runner().GetTrack(), place.Target(), Enemy::Direction::ToPlayersLeft,
        Runner().TrackPosition() + ahead);
    Register(kind, object, ahead);
    return object.Get<Enemy>();
}
