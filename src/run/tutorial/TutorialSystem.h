#pragma once
#include "common/AppModes.h"
#include "core/Engine.h"
#include "core/logging/ConditionalOutput.h"
#include "core/systems/HasInstance.h"
#include "progress/stats/EnemyKill.h"
#include "progress/tutorial/TutorialProgress.h"

class ActiveProperties;
class Enemy;
class TrackEntity;
class TrackSegment;
struct TutorialObstacle;

// Runs the tutorial on a new player's first track. Shows prompts, and stops the runner before each obstacle until the
// player makes the right gesture. Lives in the global scene.
class TutorialSystem : public Component, public IConditionalLogger, public HasInstance<TutorialSystem> {
public:
    ENUMERATION(DialogType, Undefined, JumpBegin, JumpHint, JumpEnd, RollBegin, RollHint, RollEnd, StrafeBegin,
                StrafeHint, StrafeEnd, AttackBegin, AttackHint, AttackEnd, Complete, VriskRings, VriskButton,
                VriskAutoTrigger, VriskFinish, SnapfinJump, SnapfinTap, Bank, Snapfin)
    enum class ControlType { TouchOrUnknown, Keyboard, Mouse };
    // The gameplay templates for one section of the tutorial, as a range in the template group Tutorial.
    struct TutorialSection {
        enum class Type { Undefined, Survival, Kill };

        int start = -1, count = 0;
        Type type = Type::Undefined;
    };

    TutorialSystem();
    ~TutorialSystem() override;

    static void Enable();
    static void Disable();
    // If true, skips the tutorial, and changes the statistics as if the player had finished it.
    static void SetAutoskip(bool skip);

    // Resets the tutorial's prompts and counters for a new track. If `fullReset` is true, also discards the obstacles
    // of the old track.
    static void Reset(bool fullReset);
    // Returns the gameplay templates that the tutorial uses on the current track.
    static TutorialSection CurrentSectionTemplates();
    static void NotifySectionFinish();
    static void NotifyTemplate(std::string_view name, float distance);
    static void NotifySnapfinGap(float distance);
    // Adds a hazard to the tutorial's obstacles. Returns null if no new obstacle was needed, for example because there
    // is already one at the same distance.
    static TutorialObstacle* NotifyObstacle(const std::shared_ptr<TrackEntity>& entity, float distance,
                                            std::string_view templateName, TutorialObstacle* associated);

    // Shows the prompts of the tutorial and slows the runner down before obstacles. Call this in every frame of a run.
    static void UpdateSystem(float trackPosition);
    static float GetCurrentTimescaleForTutorial();
    static void SetControlType(ControlType type);
    ControlType GetControlType() const { return m_ControlType; }
    // Returns true while the tutorial waits for the player to jump into a gap. Enemies can't be attacked then, because
    // the swipe for the jump would also start an attack.
    static bool HidesTargets();
    // Returns true if the enemy that was just beaten must free an animal friend. Call this only once for each beaten
    // enemy.
    static bool GuaranteeAnimalFriend();

    // Slows the runner down for a moment. Call this when the runner respawns to repeat a part of the tutorial.
    void NotifyRespawn();
    void NotifyTrackSegment(Ref<TrackSegment> segment);
    Ref<TrackSegment> GetRespawnTrackSegment() const { return m_firstTrackSegment; }
    void ToggleRegenerationAllowed() { m_regenerationAllowed = !m_regenerationAllowed; }
    bool IsRegenerationAllowed() const { return m_regenerationAllowed; }
    int GetCurrentTutorialSection() const { return m_currentSection; }
    // How well the player does in the current section of the tutorial, from 0 to 2.
    int GetCurrentSectionSuccessLevel() const;
    void DialogRequest(DialogType type) { m_requestType = type; }

protected:
    void OnCreate() override;
    void OnUpdate() override;

private:
    static constexpr std::size_t maximumNumberOfTrackTutorialDialogs = 128;

    struct DialogTriggerDescription {
        DialogType m_type;
        float m_distance;
    };
    using Step = void (TutorialSystem::*)();
    using ActionTaken = bool (TutorialSystem::*)();

    void SetShown(bool shown);
    void ClearTutorialPanels();
    void ReportStep(int index) const;
    Routine EndFlow();

    // Returns the distance from the start of a gameplay template to the point where the prompt of this type appears.
    // Negative if the prompt appears before the template.
    float OffsetOf(DialogType type) const;
    void FireDueTrigger(float trackPosition);
    void ProcessRequests();
    void UpdateErrorPopup();
    void AtObstacle(float offset, Step step);
    Routine DelayFunctionCallTillDistance(Step step, float targetDistance);

    static void EnableStrafe(bool left, bool right);
    static void EnableJump(bool enable);
    static void EnableRoll(bool enable);
    static void EnableAllControls(bool enabled);
    static void EnableAllControlsExceptStrafe(bool enabled);
    void EnableStrafe_Left() { EnableStrafe(/*left=*/true, /*right=*/false); }
    void EnableStrafe_LeftAndRight() { EnableStrafe(/*left=*/true, /*right=*/true); }
    void EnableJump_True() { EnableJump(true); }
    void EnableRoll_True() { EnableRoll(true); }

    void CelebrateAnimalFriend();
    void StartTutorialAnimal() { StartRoutine(HandleAnimalCelebration()); }
    Routine HandleAnimalCelebration();

    // Marks all obstacles of the tutorial as not passed, and starts again with the first one.
    void Restart();
    void TakeNextObstacle();
    void SetPendingAction();
    void CompleteCurrentObstacle();
    void CheckObstaclesToSpeedDown(float trackPosition);
    bool IsNearObstacle(float trackPosition) const;
    bool MustWait(float trackPosition);
    float SlowdownProgress(float trackPosition) const;
    float SpeedAfterAction(float trackPosition) const;
    bool HasLeftBlockedLanes();
    bool IsJumping();
    bool IsRollingOrAttacking();
    bool IsBoosting();
    bool HasJumpedIntoGap();
    bool HasTappedGapEnemy();

    void Event_OnGameDataLoaded(const ActiveProperties&) { ClearTutorialPanels(); }
    void Event_OnNewGameStarted() { Restart(); }
    void Event_StartGameState(AppMode mode);
    void Event_TutorialOnBankingStarted();
    void Event_OnEnemyKilled(const Enemy&, EnemyKill kill);
    void Event_AllowSnapfinInput(bool allowed);
    void Event_SnapfinInputTriggered() { m_waitingForChopping = false; }

    // Distances from the start of a lesson to the prompt that asks for a gesture, such as a swipe.
    float m_distanceOffsetForPopupStrafeTrigger = 0, m_distanceOffsetForPopupJumpTrigger = 0;
    float m_distanceOffsetForPopupRollTrigger = 0, m_distanceOffsetForPopupAttackTrigger = 0;
    float m_distanceOffsetForPopupSnapfinJumpTrigger = 0, m_distanceOffsetForPopupVriskButtonTrigger = 0;
    float m_snapfinJumpPushForward = 30;
    // In the lesson about gaps, the player can jump only after this distance from the start of the run. Not an offset,
    // despite the name.
    float m_distanceOffsetForSnapfinJumpControl = 0;
    float m_startSpeedDownDistance = 25, m_stopCompletelyDistance = 7, m_distanceToEnableControlsOnceObstaclePassed = 5;
    // The runner's slowdown before an obstacle (0 is full speed, 1 is standstill). The input is the progress from the
    // start of the slowdown to the stopping point (0 to 1).
    Curve m_slowdownAndAccelerateProgression;
    // Durations in seconds.
    float m_ftueCompleteDelay = 1, m_ftueEndDelay = 3, m_errorPopupActiveDuration = 0.5f;
    // The slow motion when the first animal friend is freed: its curves, durations and speed.
    Curve m_deccelerationCurve = Curve::Ease(0, 0, 1, 1), m_accelerationCurve = Curve::Ease(0, 0, 1, 1);
    float m_decelerateDuration = 0.45f, m_celebrateAnimalTime = 2.5f, m_accelerateDuration = 0.45f;
    float m_celebrateTimeScale = 0.1f, m_celebrateDistanceOffset = 18, m_animalMessageDelay = 0.5f;

    bool m_trackTutorialActive = false;
    ControlType m_ControlType = ControlType::TouchOrUnknown;
    float m_cachedDistance = 0;

    std::vector<DialogTriggerDescription> m_dialogTriggers;
    // Indices in m_dialogTriggers: the next trigger, and the one that the runner has passed most recently.
    int m_dialogToCheck = 0, m_previousSection = -1;
    DialogType m_requestType = DialogType::Undefined;

    std::vector<std::unique_ptr<TutorialObstacle>> m_obstacles;
    TutorialObstacle* m_currentObstacle = nullptr;
    ActionTaken m_currentActionTaken = nullptr;
    float m_deceleration = 0;
    bool m_waitingForChopping = false; // true while the tutorial waits for a tap on an enemy above a gap

    bool m_guaranteeAnimalFriend = false, m_celebrateNextAnimalFriend = false, m_celebratingAnimalFriend = false;

    int m_currentSection = 0, m_homingKills = 0, m_rollingKills = 0, m_respawns = 0;
    bool m_respawnNotified = false, m_regenerationAllowed = false, m_errorPopupActive = false;
    float m_errorTime = 0;
    Ref<TrackSegment> m_firstTrackSegment;

    DESCRIBE(TutorialSystem, Component, m_distanceOffsetForPopupStrafeTrigger, m_distanceOffsetForPopupJumpTrigger,
             m_distanceOffsetForPopupRollTrigger, m_distanceOffsetForPopupAttackTrigger,
             m_distanceOffsetForPopupSnapfinJumpTrigger, m_distanceOffsetForPopupVriskButtonTrigger,
             m_snapfinJumpPushForward, m_distanceOffsetForSnapfinJumpControl, m_startSpeedDownDistance,
             m_stopCompletelyDistance, m_distanceToEnableControlsOnceObstaclePassed, m_slowdownAndAccelerateProgression,
             m_ftueCompleteDelay, m_ftueEndDelay, m_errorPopupActiveDuration, m_deccelerationCurve, m_accelerationCurve,
             m_decelerateDuration, m_celebrateAnimalTime, m_accelerateDuration, m_celebrateTimeScale,
             m_celebrateDistanceOffset, m_animalMessageDelay)
};
