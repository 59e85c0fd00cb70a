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
        const Vector3 step = runner->IdealPosition().Forwards() * runner->Speed() * Clock::FrameTime();
        for (const Ref<Object>& effect : effects) effect->SetPosition(effect->Position() + step);
    }
}

void AnimalFriendFreeing::Event_TutorialDisabled() { SetRandomShare(m_animalFriendFreeFX->RandomShare()); }

void AnimalFriendFreeing::SetRandomShare(float share) {
    for (const Ref<Object>& effect : m_spawnPoolFX->Instances()) effect->Get<ParticleEffect>().SetRandomShare(share);
}
