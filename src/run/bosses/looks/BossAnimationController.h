#pragma once
#include "core/Engine.h"
#include "engine/animation/ClipPlayer.h"
#include "run/bosses/looks/BossAnim.h"

// Plays the animations of the boss's body and of two cameras. Call StartFiring() some time before each shot, so that
// the boss can wind up for the shot.
class BossAnimationController : public Component {
public:
    // The boss's animations for one kind of shot: a missile from the left launcher, a missile from the right launcher,
    // or a mine.
    struct FiringSet {
        BossAnim preFireLong, preFire, fire, postFire;
    };

    // Callbacks for a part of a clip. After eventStart, eventEnd is always called, even if the clip is interrupted.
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
    struct AnimationSettings {
        std::vector<BossAnim> animations;
        float crossFadeOutTime = 0;
        std::vector<BossAnimationEvent> events;
        DESCRIBE(AnimationSettings, void, animations, crossFadeOutTime, events)
    };

    // Plays the animation on the body and on both camera rigs. A ClipPlayer without such a clip is skipped.
    void PlayAnimation(BossAnim anim, float speed = 1);
    bool PlayOrCrossFadeCharacterAnimation(BossAnim anim, float speed); // doesn't restart an animation that is playing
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

    Ref<ClipPlayer> m_animationCharacter, m_animationCamera, m_animationAttackCamera;
    std::vector<AnimationSettings> m_animationSettings;
    // Highest playback speed of the animations between two shots. If the animations would have to play faster, the boss
    // skips the wind-up before the second shot.
    float m_maximumFiringAnimSpeedMultiplier = 1.5f;
    bool m_blockIdleAnim = false;

    BossAnim m_activeBossAnim = BossAnim::Flyby;
    AnimationSettings* m_activeSettings = nullptr;
    FiringSet m_firingSet = rocket1;
    PooledList<float> m_firingTimes; // values of m_timer at which a shot is fired
    float m_timer = 0;

    DESCRIBE(BossAnimationController, Component, m_animationCharacter, m_animationCamera, m_animationAttackCamera,
             m_animationSettings, m_maximumFiringAnimSpeedMultiplier, m_blockIdleAnim, SetBlockIdleAnim)
};
