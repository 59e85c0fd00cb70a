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

// The boss of a battle: at the start of each phase he shows or hides himself and switches to that phase's behaviour.
// He stands on the object tagged "BossRoot" of his scene, with all his controllers and behaviours.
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
    Ref<Object> LookAtPoint() const { return m_lookAtPoint; } // goes along with him, without his drift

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

    // Authored
    std::string m_referenceName;
    Ref<Sprite> m_logo;
    std::string m_dodgeHintStringID, m_attackHintStringID;
    Ref<SpawnPool> m_pool; // of missiles and mines; it must not move with him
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
