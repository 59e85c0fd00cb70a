#pragma once
#include "common/AppModes.h"
#include "core/systems/MonoSingleton.h"

namespace engine {
class SoundClip;
class Sprite;
}
class ActiveProperties;
class Boss;

// Remembers which boss comes next, loads the boss's scene for the battle, and unloads it afterwards. Lives in the game
// scene.
class BossState : public MonoSingleton<BossState> {
public:
    static constexpr std::string_view NEXT_BOSS_PROPERTY = "NextBossProperty";
    static constexpr int FIRST_BOSS_ID = 0;

    // Returns an empty name if no boss is available.
    static std::string_view NextBossName();
    // Loads the scene of the next boss. If this routine is stopped early, the scene is unloaded again.
    static Routine LoadBoss();
    void DestroyBoss();

    // Returns the name of the loaded boss, or an empty name.
    static std::string_view CurrentBossName();
    static Ref<Boss> BossInstance();
    static Ref<Sprite> GetLogo();
    static Ref<SoundClip> GetMusic();
    static std::string_view GetDodgeHintStringID();
    static std::string_view GetAttackHintStringID();

protected:
    void OnCreate() override;

private:
    Routine LoadNextBoss();

    void Event_ResetGameState(AppMode) { DestroyBoss(); }
    void Event_OnGameDataLoaded(const ActiveProperties& properties);
    void Event_OnGameDataSaveRequest();

    Ref<Object> m_bossRoot;
    std::string m_nextBossRefenceName, m_currentBossReferenceName;

    DESCRIBE(BossState, MonoSingleton<BossState>)
};
