#pragma once
#include "core/Engine.h"
#include "progress/animals/AnimalFriendManager.h"
#include "progress/stats/EnemyKill.h"

class Enemy;
namespace engine {
class SpawnPool;
}

// Shows the animal that flies out of a killed enemy. The AnimalFriendStorage decides which enemies set an animal free.
// On the same object as the AnimalFriendManager.
class AnimalFriendFreeing : public Component {
public:
    static constexpr int AnimalFriendFXPoolCount = 3;
    static constexpr std::string_view AnimalFriendFreeFX = "AnimalFriendFreeFX";

protected:
    void OnStart() override;

private:
    void FireAnimalFriendFreeFX(AnimalFriendType type, const Object& where);
    Routine CarryAlong();
    void SetRandomShare(float share);

    void Event_OnEnemyKilled(const Enemy& enemy, EnemyKill kill);
    // In the tutorial, every freed animal flies in the same direction, so that a panel can point at the animal.
    void Event_TutorialSystemRestarted() { SetRandomShare(0); }
    void Event_TutorialDisabled();

    // Template of the effect that shows a freed animal. Its local position is the offset from the killed enemy.
    Ref<ParticleEffect> m_animalFriendFreeFX;

    Ref<SpawnPool> m_spawnPoolFX;
    Ref<Running> m_carrying;

    DESCRIBE(AnimalFriendFreeing, Component, m_animalFriendFreeFX)
};
