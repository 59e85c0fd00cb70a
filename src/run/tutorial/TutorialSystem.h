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

// Makes lessons of a new player's first track. The names of its templates become triggers, which show a prompt and hand
// back a control; their hazards become obstacles, before which the run slows to a standstill until he does as he is
// told (TutorialSystemObstacles.cpp). The first spring ends it for good. Lives in the global scene, beside the
// TutorialProgress.
class TutorialSystem : public Component, public IConditionalLogger, public HasInstance<TutorialSystem> {
public:
    ENUMERATION(DialogType, Undefined, JumpBegin, JumpHint, JumpEnd, RollBegin, RollHint, RollEnd, StrafeBegin,
                StrafeHint, StrafeEnd, AttackBegin, AttackHint, AttackEnd, Complete, VriskRings, VriskButton,
                VriskAutoTrigger, VriskFinish, SnapfinJump, SnapfinTap, Bank, Snapfin)
    enum class ControlType { TouchOrUnknown, Keyboard, Mouse };
    // A stretch of the templates in the tutorial's group.
    struct TutorialSection {
        enum class Type { Undefined, Survival, Kill };

        int start = -1, count = 0;
        Type type = Type::Undefined;
    };

    TutorialSystem();
    ~TutorialSystem() override;

    static void Enable();
    static void Disable();
    // Skipping also counts the run and the session that it would have taken.
    static void SetAutoskip(bool skip);

    // For the track: what to lay, and what it has laid.
    static void Reset(bool fullReset);
    static TutorialSection CurrentSectionTemplates();
    static void NotifySectionFinish();
    static void NotifyTemplate(std::string_view name, float distance);
    static void NotifySnapfinGap(float distance);
    // None unless the entity makes a new obstacle.
    static TutorialObstacle* NotifyObstacle(const std::shared_ptr<TrackEntity>& entity, float distance,
                                            std::string_view templateName, TutorialObstacle* associated);

    // For the runner.
    static void UpdateSystem(float trackPosition);
    static float GetCurrentTimescaleForTutorial();
    static void SetControlType(ControlType type);
    ControlType GetControlType() const { return m_ControlType; }
    // Until he has jumped at the gap: with its enemy marked, that swipe would be the attack too.
    static bool HidesTargets();
    // Whether the enemy that has just been beaten frees an animal friend.
    static bool GuaranteeAnimalFriend();

    // For sections that can be failed and tried again.
    void NotifyRespawn();
    void NotifyTrackSegment(Ref<TrackSegment> segment);
    Ref<TrackSegment> GetRespawnTrackSegment() const { return m_firstTrackSegment; }
    void ToggleRegenerationAllowed() { m_regenerationAllowed = !m_regenerationAllowed; }
    bool IsRegenerationAllowed() const { return m_regenerationAllowed; }
    int GetCurrentTutorialSection() const { return m_currentSection; }
    int GetCurrentSectionSuccessLevel() const; // 0 to 2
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

    // Triggers
    float OffsetOf(DialogType type) const;
    void FireDueTrigger(float trackPosition);
    void ProcessRequests();
    void UpdateErrorPopup();
    void AtObstacle(float offset, Step step);
    Routine DelayFunctionCallTillDistance(Step step, float targetDistance);

    // Controls
    static void EnableStrafe(bool left, bool right);
    static void EnableJump(bool enable);
    static void EnableRoll(bool enable);
    static void EnableAllControls(bool enabled);
    static void EnableAllControlsExceptStrafe(bool enabled);
    void EnableStrafe_Left() { EnableStrafe(/*left=*/true, /*right=*/false); }
    void EnableStrafe_LeftAndRight() { EnableStrafe(/*left=*/true, /*right=*/true); }
    void EnableJump_True() { EnableJump(true); }
    void EnableRoll_True() { EnableRoll(true); }

    // The first animal friend
    void CelebrateAnimalFriend();
    void StartTutorialAnimal() { StartRoutine(HandleAnimalCelebration()); }
    Routine HandleAnimalCelebration();

    // Obstacles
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

    // Authored: distances along the track
    float m_distanceOffsetForPopupStrafeTrigger = 0, m_distanceOffsetForPopupJumpTrigger = 0;
    float m_distanceOffsetForPopupRollTrigger = 0, m_distanceOffsetForPopupAttackTrigger = 0;
    float m_distanceOffsetForPopupSnapfinJumpTrigger = 0, m_distanceOffsetForPopupVriskButtonTrigger = 0;
    float m_snapfinJumpPushForward = 30;
    float m_distanceOffsetForSnapfinJumpControl = 0; // from the start of the track
    float m_startSpeedDownDistance = 25, m_stopCompletelyDistance = 7, m_distanceToEnableControlsOnceObstaclePassed = 5;
    Curve m_slowdownAndAccelerateProgression; // must end at 1, or he never stands still
    // Authored: seconds
    float m_ftueCompleteDelay = 1, m_ftueEndDelay = 3, m_errorPopupActiveDuration = 0.5f;
    // Authored: the slow motion for the first animal friend
    Curve m_deccelerationCurve = Curve::Ease(0, 0, 1, 1), m_accelerationCurve = Curve::Ease(0, 0, 1, 1);
    float m_decelerateDuration = 0.45f, m_celebrateAnimalTime = 2.5f, m_accelerateDuration = 0.45f;
    float m_celebrateTimeScale = 0.1f, m_celebrateDistanceOffset = 18, m_animalMessageDelay = 0.5f;

    bool m_trackTutorialActive = false; // the track that is laid is the tutorial's
    ControlType m_ControlType = ControlType::TouchOrUnknown;
    float m_cachedDistance = 0;

    std::vector<DialogTriggerDescription> m_dialogTriggers;
    int m_dialogToCheck = 0, m_previousSection = -1; // the next trigger; the last, whose step is still to be reported
    DialogType m_requestType = DialogType::Undefined;

    std::vector<std::unique_ptr<TutorialObstacle>> m_obstacles;
    TutorialObstacle* m_currentObstacle = nullptr;
    ActionTaken m_currentActionTaken = nullptr;
    float m_deceleration = 0;
    bool m_waitingForChopping = false; // the enemy in the gap may be tapped, and has not been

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
