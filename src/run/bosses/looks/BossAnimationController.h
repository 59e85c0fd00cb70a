#pragma once
#include "core/Engine.h"
#include "engine/animation/ClipPlayer.h"
#include "run/bosses/looks/BossAnim.h"

// Plays the boss's clips on his body and on his two camera rigs, and acts out his shots: behaviours queue the times at
// which they will fire, and it fits the clips around them.
class BossAnimationController : public Component {
public:
    // The clips of one launcher.
    struct FiringSet {
        BossAnim preFireLong, preFire, fire, postFire;
    };

    // Calls that content hangs on a stretch of a clip. What has started also ends, even if the clip is cut short.
    struct BossAnimationEvent {
        enum class State { None, Started, Ended };
        void Start();
        void End();
        void Update(float normalisedTime);
        void DeActivate();

        std::string name = "Event";
        float normalisedTimeStart = 0, normalisedTimeEnd = 0;
        CallbackList<> eventStart, eventEnd;
        State state = State::None;
        DESCRIBE(BossAnimationEvent, void, name, normalisedTimeStart, normalisedTimeEnd, eventStart, eventEnd)
    };
    // What goes with some animations, beside their clips.
    struct AnimationSettings {
        std::vector<BossAnim> animations;
        float crossFadeOutTime = 0;
        std::vector<BossAnimationEvent> events;
        DESCRIBE(AnimationSettings, void, animations, crossFadeOutTime, events)
    };

    // A player without such a clip plays nothing.
    void PlayAnimation(BossAnim anim, float speed = 1);
    bool PlayOrCrossFadeCharacterAnimation(BossAnim anim, float speed); // one that plays already just goes on
    void PlayCameraAnimation(BossAnim anim, float speed = 1) { PlayOnRig(m_animationCamera, anim, speed); }
    void PlayAttackCameraAnimation(BossAnim anim, float speed = 1) { PlayOnRig(m_animationAttackCamera, anim, speed); }

    bool AnimationExists(BossAnim anim) const { return bool(StateOf(m_animationCharacter, anim)); }
    float GetCharacterAnimationLength(BossAnim anim) const;
    bool IsCharacterAnimPlaying(BossAnim anim) const { return IsPlaying(m_animationCharacter, anim); }
    bool IsCameraAnimPlaying(BossAnim anim) const { return IsPlaying(m_animationCamera, anim); }
    bool IsAttackCameraAnimPlaying(BossAnim anim) const { return IsPlaying(m_animationAttackCamera, anim); }
    float ActiveAnimationCrossFadeOutTime() const { return m_activeSettings ? m_activeSettings->crossFadeOutTime : 0; }
    void SetBlockIdleAnim(bool block) { m_blockIdleAnim = block; }

    void StartFiring(float timeToRelease) { m_firingTimes.push_back(m_timer + timeToRelease); }
    void ClearAllFiring();
    const FiringSet& CurrentFiringSet() const { return m_firingSet; }

protected:
    void OnEnable() override { StartRoutine(ManageFiringAnimations()); }
    void OnUpdate() override;
    void OnDisable() override { StopRoutines(); }

private:
    static constexpr FiringSet rocket1{BossAnim::PreFireLongRocket1, BossAnim::PreFireRocket1, BossAnim::FireRocket1,
                                       BossAnim::PostFireRocket1};
    static constexpr FiringSet rocket2{BossAnim::PreFireLongRocket2, BossAnim::PreFireRocket2, BossAnim::FireRocket2,
                                       BossAnim::PostFireRocket2};
    static constexpr FiringSet mine{BossAnim::PreFireLongMine, BossAnim::PreFireMine, BossAnim::FireMine,
                                    BossAnim::PostFireMine};

    static Ref<ClipState> StateOf(Ref<ClipPlayer> player, BossAnim anim);
    static bool IsPlaying(Ref<ClipPlayer> player, BossAnim anim);
    static void PlayOnRig(Ref<ClipPlayer> rig, BossAnim anim, float speed);
    void ActivateBossAnimationEvent(BossAnim anim);

    Routine ManageFiringAnimations();
    Routine WindUp();
    Routine UntilFiringIn(float seconds);
    Routine UntilFading(BossAnim anim);
    void PlayIdle();
    void ChooseFiringSet();
    void PlayUntilFiring(BossAnim anim);
    void Fire();
    void PlayFiringEffects() const;
    float TimeToFiring() const { return m_firingTimes.front() - m_timer; }
    float CycleSpeed() const;

    // Authored
    Ref<ClipPlayer> m_animationCharacter, m_animationCamera, m_animationAttackCamera;
    std::vector<AnimationSettings> m_animationSettings;
    float m_maximumFiringAnimSpeedMultiplier = 1.5f; // beyond it he fires without winding up
    bool m_blockIdleAnim = false;

    BossAnim m_activeBossAnim = BossAnim::Flyby;
    AnimationSettings* m_activeSettings = nullptr;
    FiringSet m_firingSet = rocket1;
    PooledList<float> m_firingTimes; // on the timer
    float m_timer = 0;

    DESCRIBE(BossAnimationController, Component, m_animationCharacter, m_animationCamera, m_animationAttackCamera,
             m_animationSettings, m_maximumFiringAnimSpeedMultiplier, m_blockIdleAnim, SetBlockIdleAnim)
};
