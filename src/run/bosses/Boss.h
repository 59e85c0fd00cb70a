#pragma once
#include "common/AppModes.h"
#include "core/systems/HasInstance.h"
#include "run/bosses/BossBattleSystem.h"

namespace engine {
class SoundClip;
class SpawnPool;
class Sprite;
}
class BossAnimationController;
class BossAttack;
class BossAudioController;
class BossFlyBy;
class BossFlyOff;
class BossMineDeployment;
class BossMissileChase;
class BossVisualController;

// The boss in a battle. Enables the right behaviour for each phase. Sits on the object tagged "BossRoot" in the boss's
// scene.
class Boss : public Component, public HasInstance<Boss> {
public:
    static constexpr std::string_view ROOT_TAG = "BossRoot";
    static Ref<Boss> GetInstance() { return s_instance; }

    const std::string& ReferenceName() const { return m_referenceName; }
    Ref<Sprite> Logo() const { return m_logo; }
    Ref<SoundClip> Music() const;
    const std::string& DodgeHintStringID() const { return m_dodgeHintStringID; }
    const std::string& AttackHintStringID() const { return m_attackHintStringID; }
    Ref<SpawnPool> Weapons() const { return m_pool; }
    Ref<Object> LookAtPoint() const { return m_lookAtPoint; } // moves with the boss, but doesn't sway

    Ref<BossVisualController> VisualController() const { return m_visualController; }
    Ref<BossAnimationController> AnimationController() const { return m_animationController; }
    Ref<BossAudioController> AudioController() const { return m_audioController; }
    Ref<BossAttack> AttackPhase() const { return m_attack; }

protected:
    void OnCreate() override;
    void OnDisable() override;

private:
    void Event_OnBossBattlePhaseStart(int index);
    void Event_ResetGameState(AppMode) { Retire(); }
    void Retire();
    void RecallWeapons();
    void BeginPhase(const BossBattleSystem::Phase& phase);
    void SwitchBehaviours(BossBattleSystem::Phase::Types type);

    std::string m_referenceName;
    Ref<Sprite> m_logo;
    std::string m_dodgeHintStringID, m_attackHintStringID;
    // The pool for missiles and mines. Must be on an object outside the boss, or the missiles and mines would move with
    // the boss.
    Ref<SpawnPool> m_pool;
    Ref<Object> m_lookAtPoint;

    Ref<BossVisualController> m_visualController;
    Ref<BossAnimationController> m_animationController;
    Ref<BossAudioController> m_audioController;
    Ref<BossFlyBy> m_flyby;
    Ref<BossMissileChase> m_missileChase;
    Ref<BossMineDeployment> m_mineDeployment;
    Ref<BossFlyOff> m_flyOff;
    Ref<BossAttack> m_attack;

    DESCRIBE(Boss, Component, m_referenceName, m_logo, m_dodgeHintStringID, m_attackHintStringID, m_pool, m_lookAtPoint)
};
