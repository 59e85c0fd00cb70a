#pragma once
#include "common/AppModes.h"
#include "core/systems/MonoSingleton.h"

namespace engine {
class SoundClip;
class Sprite;
}
class ActiveProperties;
class Boss;

// Remembers whose battle comes next, loads his scene for it and unloads it afterwards. Lives in the game scene.
class BossState : public MonoSingleton<BossState> {
public:
    static constexpr std::string_view NEXT_BOSS_PROPERTY = "NextBossProperty";
    static constexpr int FIRST_BOSS_ID = 0;

    // Empty while no boss is active.
    static std::string_view NextBossName();
    // To be awaited. If it is stopped on the way, the scene goes again.
    static Routine LoadBoss();
    void DestroyBoss();

    // Of the boss who is loaded; none or empty without one.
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
