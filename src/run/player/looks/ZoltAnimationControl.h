#pragma once
#include "common/AppModes.h"
#include "engine/animation/ClipPlayer.h"
#include "run/lanes/Directions.h"
#include "run/player/looks/ZoltParticleSystem.h"
#include "run/player/states/MotionState.h"
#include "run/track/objects/SpringTV.h"
#include "shell/gestures/CartesianDir.h"

namespace engine {
class Renderer;
}

// Controls how the character looks: which clip plays, and whether the body or a spinning ball is shown. Sits on the
// character's root object.
class ZoltAnimationControl : public Component {
public:
    // Clip names for one part of a spring jump: the regular clip, and variants for boss battles. If the name of a
    // variant is empty, the regular clip plays.
    struct BankVariableAnim {
        std::string regular, bossSuccessVariant, bossFailureVariant;
        DESCRIBE(BankVariableAnim, void, regular, bossSuccessVariant, bossFailureVariant)
    };
    struct BossAttackAnim {
        std::string ready, idle, recoil, recoilToSuccess;
        DESCRIBE(BossAttackAnim, void, ready, idle, recoil, recoilToSuccess)
    };

    bool IsBallShownOrAlternativeAnimationPlayed() const;
    void EnableAnimationInsteadOfBall(const std::string& clip) { m_animationPlayedInsteadOfBallName = clip; }
    bool IsBallColliderEnabled() const;
    void SetBallColliderEnabled(bool enabled); // false enables the upright collider instead
    void PlayAnimation(std::string_view clip) { m_animComponent->Play(clip); }
    void PlayAnimationQueued(std::string_view clip) { m_animComponent->PlayQueued(clip); }
    void RestartRun();
    void OnGameReset(AppMode mode);
    void OnRespawn();
    void TriggerRespawnPowerupEffect(bool freeRevive);
    void OnVriskBegin() { Interrupt(m_vriskAnimName); }
    void OnVriskEnd();
    void StartGlideAnim() { Interrupt(m_glideAnimName); }
    void StopGlideAnim() { RunAgain(); }
    void StartFallAnim();
    float StartSplatAnim(SplatType type); // returns the clip's length in seconds

    // True if the character keeps facing the camera while dancing.
    bool ShouldStopWhileDancing() const { return m_stopCameraWhileDancing; }
    bool ShouldPrerunCameraFlipSide() const { return m_prerunCameraFlipSide; }
    float GetCharacterSpecificVerticalOffsetWhileSpringing() const { return m_verticalOffsetWhileSpringing; }
    float GetCharacterOrbitRadiusOffsetWhileSpringing() const { return m_orbitRadiusWhileSpringing; }
    float GetCharacterBossCameraOffset() const { return m_bossCameraUnitsOffset; }

private:
    enum class SploshState { Normal, Sploshed, Respawned };
    enum class BossOutcome { None, Success, Failure };
    static constexpr float crossFadeSeconds = 0.2f;

    void OnCreate() override;
    void OnUpdate() override;
    void OnDestroy() override;
    void ArrangeClips();

    // Other classes call these functions by sending a message with the function's name.
    void StartRollAnim() { ShowBall(m_rollName, true); }
    void StopRollAnim();
    void StartJumpAnim(bool overGap);
    void StopJumpAnim() { HideBall(); }
    void StartAttackAnim() { ShowBall(m_attackName, false); }
    void StopAttackAnim() { HideBall(); }
    void StartBossAttackAnim();
    void StartHopAnim(SideDirection direction);
    void StartStumbleAnim() { Interrupt(m_stumbleAnimName); }
    void StopStumbleAnim() { RunAgain(); }
    void OnSlam() { m_groundSlamParticles.Play(); }

    void Event_OnGamePause();
    void Event_OnSmashThrough();
    void Event_OnSplosh();
    void Event_OnZoltResurrection();
    void Event_OnSpringStart(SpringTV::Type springType);
    void Event_OnSpringDescent(float secondsLeft);
    void Event_OnSpringEnd() { m_bossOutcome = BossOutcome::None; }
    void Event_OnSingleSpringGestureSuccess(CartesianDir direction);
    void Event_OnBossAttackGestureStart();
    void Event_OnBossAttackGestureEndSuccess();
    void Event_OnBossAttackGestureEndFailure(float secondsLeft);

    void ShowBall(const std::string& clipInstead, bool playInOut);
    void HideBall();
    void RefreshRenderState();
    void SpinBall();
    Routine Spin(bool playInOut);
    Routine CurlUp(bool playIn);
    Routine RoundOut();
    void Interrupt(std::string_view clip); // stops the current animation and plays `clip`
    void StopEverything();
    void RunAgain();
    void Play(std::string_view clip, Wrap wrap);
    Routine WhilePlaying(Ref<ClipState> clip, float upTo = infinity);
    void OneShotParticleFX(Ref<ParticleEffect> effect, float height);

    void UpdateRun();
    void SetFeetDust(bool on);
    void UpdateBlink();

    const std::string& Variant(const BankVariableAnim& clips) const;
    Routine GlideToLand(float landTime);
    Routine AttackBoss();
    Routine Dart(Vector3 from, Vector3 to, float seconds);

    Ref<Object> m_character, m_ball;
    float m_runAnimSpeed = 35; // speed of the runner at which the run clip plays at normal speed
    float m_ballSpinMultiplier = 1.2f;
    std::string m_runAnimName = "fastrun", m_hopLeftName = "hopleft", m_hopRightName = "hopright";
    float m_hopLengthScale = 0.9f, m_hopCrossfadeDuration = 0.25f, m_hopWalkNormalizedPoint = 0.675f;
    bool m_playHopDuringVrisk = true;
    std::string m_backwardsSplatAnim, m_stationarySplatAnim, m_forwardsSplatAnim;
    std::string m_fallAnimName, m_stumbleAnimName, m_vriskAnimName, m_glideAnimName;
    std::string m_inRollName, m_outRollName;
    // Clips for characters that don't turn into a ball.
    std::string m_jumpName, m_vriskOverGapName, m_attackName, m_rollName;
    BankVariableAnim m_springLaunch, m_springLaunchToGlide, m_springGlide, m_springPrepareToLand;
    BossAttackAnim m_springBossAttack;
    std::string m_springLandIntoRun = "Zlt_SpringLand", m_springDanceKeyword = "Dance";

    ZoltParticleSystem m_rollKickupParticles, m_spinParticles, m_groundSlamParticles;
    Ref<ParticleEffect> m_respawnParticles, m_freeRespawnParticles;
    Ref<ParticleEffect> m_splatParticles, m_smashThroughParticles, m_sploshParticles;
    Ref<ParticleEffect> m_runParticlesLeft, m_runParticlesRight;
    bool m_useFeetParticles = false;

    bool m_stopCameraWhileDancing = false, m_prerunCameraFlipSide = false;
    float m_verticalOffsetWhileSpringing = 0, m_orbitRadiusWhileSpringing = 0, m_bossCameraUnitsOffset = 0;

    Ref<ClipPlayer> m_animComponent;
    std::vector<Ref<Renderer>> m_characterRenderers, m_ballRenderers;
    std::array<std::vector<std::string>, 4> m_danceAnims; // indexed by CartesianDir
    RandomGenerator m_rng;

    bool m_ballShown = false;
    std::string m_animationPlayedInsteadOfBallName;
    Ref<Running> m_spinning;
    bool m_feetDustOn = false;
    bool m_ghosted = false; // true whenever the runner is invisible while blinking after a hit
    float m_ghostTimer = 0;
    SploshState m_sploshState = SploshState::Normal;
    BossOutcome m_bossOutcome = BossOutcome::None;

    DESCRIBE(ZoltAnimationControl, Component, m_character, m_ball, m_runAnimSpeed, m_ballSpinMultiplier, m_runAnimName,
             m_hopLeftName, m_hopRightName, m_hopLengthScale, m_hopCrossfadeDuration, m_hopWalkNormalizedPoint,
             m_playHopDuringVrisk, m_backwardsSplatAnim, m_stationarySplatAnim, m_forwardsSplatAnim, m_fallAnimName,
             m_stumbleAnimName, m_vriskAnimName, m_glideAnimName, m_inRollName, m_outRollName, m_jumpName,
             m_vriskOverGapName, m_attackName, m_rollName, m_springLaunch, m_springLaunchToGlide, m_springGlide,
             m_springPrepareToLand, m_springBossAttack, m_springLandIntoRun, m_springDanceKeyword,
             m_rollKickupParticles, m_spinParticles, m_groundSlamParticles, m_respawnParticles, m_freeRespawnParticles,
             m_splatParticles, m_smashThroughParticles, m_sploshParticles, m_runParticlesLeft, m_runParticlesRight,
             m_useFeetParticles, m_stopCameraWhileDancing, m_prerunCameraFlipSide, m_verticalOffsetWhileSpringing,
             m_orbitRadiusWhileSpringing, m_bossCameraUnitsOffset, StartRollAnim, StopRollAnim, StartJumpAnim,
             StopJumpAnim, StartAttackAnim, StopAttackAnim, StartBossAttackAnim, StartHopAnim, StartStumbleAnim,
             StopStumbleAnim, OnSlam)
};
