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

// The runner's turn. He has sprung up to the boss, who swings in before him; then a window opens for each weak spot, in
// which the right gesture is a hit. One wrong or late gesture lets the boss escape. Either way it ends the phase.
class BossAttack : public BossBehaviour {
public:
    using Gesture = BossBattleSystem::GestureSettings::Types;

    struct HitpointSetting {
        std::string boneName;
        float attackTime = 0, recoilTime = 0;
        int scoreForHit = 0;
        Curve bulletTimeCurve; // the pace of time, over the seconds of attack and recoil
        Ref<Object> transform; // found by its name
        DESCRIBE(HitpointSetting, void, boneName, attackTime, recoilTime, scoreForHit, bulletTimeCurve)
    };
    // Comes with "OnBossReticuleShow". A tap has no direction.
    struct BossAttackInfo {
        const HitpointSetting& hitPoint;
        CartesianDir gestureDir;
    };

    // That of the present boss, if there is one.
    static Ref<BossAttack> Current();
    static float ConvertRange(float value, float oldMin, float oldMax, float newMin, float newMax);
    static CartesianDir ConvertGestureToDir(Gesture gesture);

    void StartBehaviour();

    bool AttackSuccess() const { return m_attackSuccess; } // no window has failed so far
    bool BossDefeated() const { return m_bossDefeated; }
    bool IsInGestureWindow() const { return m_step == Step::Open; }
    bool IsAskingForGesture() const { return m_step == Step::Delay || IsInGestureWindow(); }
    bool AttackTimerActive() const { return m_step == Step::Attack; }
    bool IsInPostAttack() const { return m_step == Step::Recoil || m_step == Step::Wait; }
    bool IsInAttack() const;
    Gesture CurrentWindowGesture() const { return m_currentWindowGesture; }
    float GetGestureProgress() const; // the share of the window that is left

    // Of the present hit.
    float CurrentAttackTime() const { return CurrentHitpoint().attackTime / m_timeMultiplier; }
    float CurrentRecoilTime() const { return CurrentHitpoint().recoilTime / m_timeMultiplier; }
    Ref<Object> CurrentTransform() const { return CurrentHitpoint().transform; }
    // Two rings that close on it with the window, for this frame.
    void DrawTarget() const;

protected:
    void OnCreate() override;
    void OnEnable() override;
    void OnUpdate() override;
    void OnDisable() override;

private:
    // Of one window, in this order.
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

    // Authored: his arrival
    float m_startDelay = 2, m_surpriseSFXDelay = 1;
    Vector3 m_attackStartInZoltLocalSpace, m_attackEndInZoltLocalSpace;
    Curve m_attackProgressCurve; // over seconds
    bool m_enableBossDrift = true;
    // The hits
    std::vector<HitpointSetting> m_hitpoints;
    Ref<Object> m_vehicleCenterTransform; // where their scores show
    float m_timeMultiplier = 1;
    float m_successWindow = 0.25f; // for a tap: this share of the reticule's round, about its middle
    // His escape
    float m_failureWaitTime = 0;
    Vector2 m_failureCameraWobbleFrequency{5, 1}, m_failureCameraWobbleAmplitude{0.01f, 0.01f};
    // The runner's drift
    Vector3 m_driftOffsets, m_driftSpeed;
    float m_driftFadeTime = 1;
    // The rings of DrawTarget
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
    Vector3 m_zoltPosition; // without the drift
    Drift m_drift;

    DESCRIBE(BossAttack, BossBehaviour, m_startDelay, m_surpriseSFXDelay, m_attackStartInZoltLocalSpace,
             m_attackEndInZoltLocalSpace, m_attackProgressCurve, m_enableBossDrift, m_hitpoints,
             m_vehicleCenterTransform, m_timeMultiplier, m_successWindow, m_failureWaitTime,
             m_failureCameraWobbleFrequency, m_failureCameraWobbleAmplitude, m_driftOffsets, m_driftSpeed,
             m_driftFadeTime, m_targetColour, m_planeMesh, m_innerTargetMaterial, m_outerTargetMaterial, m_innerScale,
             m_outerScale, m_targetScale, m_alpha)
};
