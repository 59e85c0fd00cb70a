#include "run/enemies/AnimalFriendFreeing.h"
#include "common/events/EventDispatch.h"
#include "engine/particles/ParticleEffect.h"
#include "engine/scene/SpawnPool.h"
#include "progress/animals/AnimalFriendData.h"
#include "progress/animals/AnimalFriendStorage.h"
#include "run/enemies/Enemy.h"
#include "run/player/Zolt.h"
#include "run/player/ZoltSplineTracker.h"
#include "run/tutorial/TutorialSystem.h"

REGISTER_TYPE(AnimalFriendFreeing);

namespace {

// Place of a freed animal, relative to a runner on the middle lane. It is beside the track, where the animal hides no
// hazards.
constexpr Vector3 placeBesideWay(4.4f, 2.2f, 5.5f);
constexpr float approach = 6; // speed of the animal = `approach` * remaining distance
constexpr float laneWidth = 2;

Vector3 StepAside(Vector3 position, const LightweightTransform& runner, Track::Lane lane) {
    const Vector3 middleLane = Direction::right * (laneWidth * float(int(Track::Lane::Middle) - int(lane)));
    const Vector3 offset = Inverse(runner.Orientation()) * (position - runner.Location()) - middleLane;
    const Vector3 goal(std::copysign(placeBesideWay.x, offset.x), placeBesideWay.y, placeBesideWay.z);
    return runner.Orientation() * (goal - offset) * std::min(approach * Clock::FrameTime(), 1.0f);
}

}

void AnimalFriendFreeing::OnStart() {
    m_spawnPoolFX = Object::Make(std::string(AnimalFriendFreeFX), GetObject()).Add<SpawnPool>();
    m_spawnPoolFX->AddSubPool({.source = m_animalFriendFreeFX->GetObject(),
                               .preload = AnimalFriendFXPoolCount,
                               .limited = true,
                               .limit = AnimalFriendFXPoolCount,
                               .reuseOldest = true});

    const auto listen = [this](EventName name, auto handler) { EventDispatch::RegisterInterest(name, this, handler); };
    listen("OnEnemyKilled", &AnimalFriendFreeing::Event_OnEnemyKilled);
    listen("TutorialSystemRestarted", &AnimalFriendFreeing::Event_TutorialSystemRestarted);
    listen("TutorialDisabled", &AnimalFriendFreeing::Event_TutorialDisabled);
}

void AnimalFriendFreeing::Event_OnEnemyKilled(const Enemy& enemy, EnemyKill kill) {
    AnimalFriendStorage& animals = AnimalFriendManager::Instance()->Storage();
    const bool isFreed = TutorialProgress::IsTrackTutorialEnabled() ? TutorialSystem::GuaranteeAnimalFriend()
                                                                    : animals.CanAnimalFriendBeFreed(kill);
    const AnimalFriendType type = isFreed ? animals.FreeAnimalFriend() : AnimalFriendType::Invalid;
    if (type != AnimalFriendType::Invalid) FireAnimalFriendFreeFX(type, enemy.GetObject());
}

void AnimalFriendFreeing::FireAnimalFriendFreeFX(AnimalFriendType type, const Object& where) {
    const Ref<AnimalFriendData> data = AnimalFriendManager::Instance()->GetAnimalFriendData(type);
    if (!data) return;
    Object& source = m_animalFriendFreeFX->GetObject();
    const Quaternion heading = Zolt::Tracker() ? Zolt::Tracker()->IdealPosition().Orientation() : noRotation;

    const Ref<Object> shown =
        m_spawnPoolFX->Spawn(source, where.Position() + source.LocalPosition(), heading * source.LocalRotation());
    ParticleEffect& effect = shown->Get<ParticleEffect>();
    effect.SetFirstSprite(data->Icon());
    effect.Play();
    m_spawnPoolFX->Return(shown, m_animalFriendFreeFX->Duration());
    if (!m_carrying) m_carrying = StartRoutine(CarryAlong());
}

// Moves the freed animals along with the runner. Otherwise the runner would pass them before the player sees them.
Routine AnimalFriendFreeing::CarryAlong() {
    for (;;) {
        co_await NextFrame();
        const PooledList<Ref<Object>> effects = m_spawnPoolFX->HandedOut();
        const Ref<ZoltSplineTracker> runner = Zolt::Tracker();
        if (effects.empty() || !runner) co_return;
        const LightweightTransform place = runner->IdealPosition();
        const Vector3 step = place.Forwards() * runner->Speed() * Clock::FrameTime();
        for (const Ref<Object>& effect : effects)
            effect->SetPosition(effect->Position() + step + StepAside(effect->Position(), place, runner->GetLane()));
    }
}

void AnimalFriendFreeing::Event_TutorialDisabled() { SetRandomShare(m_animalFriendFreeFX->RandomShare()); }

void AnimalFriendFreeing::SetRandomShare(float share) {
    for (const Ref<Object>& effect : m_spawnPoolFX->Instances()) effect->Get<ParticleEffect>().SetRandomShare(share);
}
