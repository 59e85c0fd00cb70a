#pragma once
#include "core/Engine.h"
#include "progress/animals/AnimalFriendManager.h"
#include "progress/stats/EnemyKill.h"

class Enemy;
namespace engine {
class SpawnPool;
}

// Lets a beaten enemy set an animal free, as the AnimalFriendStorage decides, and shows it. Beside the
// AnimalFriendManager.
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
    void Event_TutorialSystemRestarted() { SetRandomShare(0); } // straight up, where the lesson points
    void Event_TutorialDisabled();

    Ref<ParticleEffect> m_animalFriendFreeFX; // a template; its own placement counts from the enemy and the track

    Ref<SpawnPool> m_spawnPoolFX;
    Ref<Running> m_carrying;

    DESCRIBE(AnimalFriendFreeing, Component, m_animalFriendFreeFX)
};
