#pragma once
#include "run/bosses/BossBattleSystem.h"
#include "run/bosses/Drift.h"
#include "run/bosses/behaviours/BossBehaviour.h"
#include "run/bosses/looks/BossAnim.h"
#include "shell/gestures/CartesianDir.h"

namespace engine {
class Material;
class Mesh;
}

// The runner's attack at the end of a boss battle. Each weak spot must be hit with the right gesture in time. One
// mistake lets the boss escape.
class BossAttack : public BossBehaviour {
public:
    using Gesture = BossBattleSystem::GestureSettings::Types;

    struct HitpointSetting {
        std::string boneName;
        float attackTime = 0, recoilTime = 0;
        int scoreForHit = 0;
        Curve bulletTimeCurve; // time scale of the game; input: seconds since the attack began
        Ref<Object> transform; // the bone named boneName
        DESCRIBE(HitpointSetting, void, boneName, attackTime, recoilTime, scoreForHit, bulletTimeCurve)
    };
    // Argument of the event "OnBossReticuleShow". `gestureDir` is None for a tap.
    struct BossAttackInfo {
        const HitpointSetting& hitPoint;
        CartesianDir gestureDir;
    };

    // Returns null if there is no boss at the moment.
    static Ref<BossAttack> Current();
    static float ConvertRange(float value, float oldMin, float oldMax, float newMin, float newMax);
    static CartesianDir ConvertGestureToDir(Gesture gesture);

    void StartBehaviour();

    bool AttackSuccess() const { return m_attackSuccess; } // true if no gesture has been wrong or late so far
    bool BossDefeated() const { return m_bossDefeated; }
    bool IsInGestureWindow() const { return m_step == Step::Open; }
    bool IsAskingForGesture() const { return m_step == Step::Delay || IsInGestureWindow(); }
    bool AttackTimerActive() const { return m_step == Step::Attack; }
    bool IsInPostAttack() const { return m_step == Step::Recoil || m_step == Step::Wait; }
    bool IsInAttack() const;
    Gesture CurrentWindowGesture() const { return m_currentWindowGesture; }
    float GetGestureProgress() const; // how much of the time for the gesture is left (0 to 1)

    // Seconds that the runner takes to reach the current weak spot.
    float CurrentAttackTime() const { return CurrentHitpoint().attackTime / m_timeMultiplier; }
    float CurrentRecoilTime() const { return CurrentHitpoint().recoilTime / m_timeMultiplier; }
    Ref<Object> CurrentTransform() const { return CurrentHitpoint().transform; }
    // Draws two rings around the weak spot for one frame. Their size shows how much time is left for the gesture.
    void DrawTarget() const;

protected:
    void OnCreate() override;
    void OnEnable() override;
    void OnUpdate() override;
    void OnDisable() override;

private:
    // Steps of the runner's attack on one weak spot, in this order. In the step Open, the game waits for a gesture.
    enum class Step { None, Delay, Open, Attack, Recoil, Wait };

    void Event_OnBossGestureInput(float relativeAnimTiming, Gesture gesture);
    void Event_OnBossBattleOutroStart();
    void Event_OnBossBattleOutroEnd();

    Routine PerformBehaviour();
    Routine WaitForBossArrival();
    Routine PerformBossAttacks();
    Routine PerformWindow(float delay, float duration, float wait);
    Routine CountDown(Step step, float seconds);
    Routine PlayOutcomeSuccess();
    Routine PlayOutcomeFail();
    Routine PlayBattleOutroEnd();
    Routine PlaySurpriseVoice();

    void StartGestureWindow(BossBattleSystem::GestureSettings& window);
    Gesture PickRandomDirection() const;
    void ShowGesture() const;
    std::optional<float> SuccessRate(float timing, Gesture gesture) const;
    void StartBossAttackGesture();
    void EndBossAttackGesture();
    void UpdateBulletTime() const;
    void UpdateZoltDrift();
    void SendFailure();
    BossAnim GetFailAnim() const;
    const HitpointSetting& CurrentHitpoint() const { return m_hitpoints.at(m_attackIndex); }

    float m_startDelay = 2, m_surpriseSFXDelay = 1;
    Vector3 m_attackStartInZoltLocalSpace, m_attackEndInZoltLocalSpace;
    Curve m_attackProgressCurve; // how far the boss has flown to its fighting position (0 to 1); input: seconds
    bool m_enableBossDrift = true;
    // Weak spots, attacked in this order
    std::vector<HitpointSetting> m_hitpoints;
    Ref<Object> m_vehicleCenterTransform; // where the scores for hits appear
    float m_timeMultiplier = 1;
    // A tap hits the boss only in the middle part of the reticule's animation. This is the length of that part, as a
    // fraction of the whole animation.
    float m_successWindow = 0.25f;
    // Seconds between the player's wrong or late gesture and the boss's escape.
    float m_failureWaitTime = 0;
    Vector2 m_failureCameraWobbleFrequency{5, 1}, m_failureCameraWobbleAmplitude{0.01f, 0.01f};
    // Swaying of the runner while waiting in the air
    Vector3 m_driftOffsets, m_driftSpeed;
    float m_driftFadeTime = 1;
    // Colour of the rings that DrawTarget() draws around a weak spot
    Colour m_targetColour{6 / 255.0f, 224 / 255.0f, 6 / 255.0f, 1};
    Ref<Mesh> m_planeMesh;
    Ref<Material> m_innerTargetMaterial, m_outerTargetMaterial;
    float m_innerScale = 1, m_outerScale = 1, m_targetScale = 1, m_alpha = 1;

    int m_attackIndex = -1;
    Step m_step = Step::None;
    float m_stepDuration = 0, m_stepTimeLeft = 0;
    Gesture m_currentWindowGesture = Gesture::Up;
    PooledList<Gesture> m_previousWindowGestures;
    float m_attackSuccessRate = 0;
    bool m_attackSuccess = true, m_bossDefeated = false, m_failureSent = false;
    Vector3 m_zoltPosition; // the runner sways around this point while waiting in the air
    Drift m_drift;

    DESCRIBE(BossAttack, BossBehaviour, m_startDelay, m_surpriseSFXDelay, m_attackStartInZoltLocalSpace,
             m_attackEndInZoltLocalSpace, m_attackProgressCurve, m_enableBossDrift, m_hitpoints,
             m_vehicleCenterTransform, m_timeMultiplier, m_successWindow, m_failureWaitTime,
             m_failureCameraWobbleFrequency, m_failureCameraWobbleAmplitude, m_driftOffsets, m_driftSpeed,
             m_driftFadeTime, m_targetColour, m_planeMesh, m_innerTargetMaterial, m_outerTargetMaterial, m_innerScale,
             m_outerScale, m_targetScale, m_alpha)
};
