#pragma once
#include "core/logging/ConditionalOutput.h"
#include "core/systems/HasInstance.h"
#include "run/cameras/GameCameraType.h"
#include "run/track/entities/TrackEntity.h"

// Controls the phases of a boss battle: first the boss attacks on the track, then the runner attacks the boss.
class BossBattleSystem : public Component, public IConditionalLogger, public HasInstance<BossBattleSystem> {
public:
    ENUMERATION(DifficultySetting, Easy, Hard)

    // Settings of one missile, or of one wave of mines.
    struct AttackSettings {
        std::string name;
        float delay = 1;      // seconds before firing; fewer if the runner is faster than at the start of the run
        float distance = -10; // missiles only: how far the boss is ahead of the runner (negative: behind)
        int minesNumber = 1;
        DESCRIBE(AttackSettings, void, name, delay, distance, minesNumber)
    };

    // Settings of one time window in which the player can hit the boss.
    struct GestureSettings {
        ENUMERATION(Types, Up, Right, Down, Left, TapInZone, TapOnScreen, Any, RandomDirection)
        bool IsDirection() const { return type <= Types::Left; }

        std::string name;
        // In seconds. `delay`: until the player can swipe or tap. `duration`: time for the swipe or tap. `wait`: pause
        // after the runner's attack.
        float delay = 1, duration = 6, wait = 1;
        Types type = Types::Up;
        DESCRIBE(GestureSettings, void, name, delay, duration, wait, type)
    };

    struct Phase {
        ENUMERATION(Types, Arrive, Intro, TransitionToAttack1, Attack1Intro, Attack1, TransitionToAttack2, Attack2,
                    TransitionToVulnerable, Vulnerable, Leave, Finish)

        bool HasTrack() const { return type < Types::Vulnerable; }
        bool HasVariants() const { return type == Types::Attack1 || type == Types::Attack2; }
        bool HasMissiles() const { return type == Types::Attack1Intro || type == Types::Attack1; }
        bool IsGestureValid(GestureSettings::Types gesture) const {
            return !(excludedGestures >> (std::uint32_t(gesture) % 32) & 1);
        }
        std::string DebugDesc() const;

        void Start() { gestureIndex = -1; }
        void StartGestures();
        int NextGesture(); // returns -1 after the last gesture
        GestureSettings* Gesture(int index);
        GestureSettings* CurrentGesture() { return Gesture(gestureIndex); }

        std::string name;
        Types type = Types::Arrive;
        bool enabled = true;
        DifficultySetting difficulty = DifficultySetting::Easy; // ignored unless the phase's type is Attack1 or Attack2
        // Duration of the phase in seconds. If HasTrack() is true, this is the duration at the start speed of the run,
        // and a faster runner finishes the phase sooner.
        float duration = 10;
        GameCameraType cameraType = GameCameraType::Behind;
        bool strafeFlipped = false;
        TrackEntity::Kind excludedEntities = TrackEntity::Kind(0x0BEF8BFF); // enemies, obstacles, rings and power-ups
        std::uint32_t excludedTemplates = 0xE; // bits of ExcludedTemplates: gap, elevation and corner
        // One bit for each MotionState::GestureType. A set bit means that the runner ignores the gesture.
        std::uint32_t excludedGestures = 0;
        std::vector<AttackSettings> attackSettings;
        std::vector<GestureSettings> gestureSettings;

        int startIndex = -1, templateCount = -1; // range in the list of templates for boss battles
        float trackDistance = 0;                 // length of the phase's track, set when the track is generated
        int gestureIndex = -1;
        bool gesturesCompleted = false;

        DESCRIBE(Phase, void, name, type, enabled, difficulty, duration, cameraType, strafeFlipped, excludedEntities,
                 excludedTemplates, excludedGestures, attackSettings, gestureSettings)
    };

    // True from the moment when the boss's scene has been loaded until the battle is over.
    static bool IsEnabled() { return GetCurrentPhase() >= 0; }
    // True from the moment when the battle's track has been generated until the battle is over.
    static bool BattleInProgress() { return s_instance && s_instance->m_battleInProgress; }
    static bool CanAttackBoss() { return CurrentPhase() && CurrentPhase()->type == Phase::Types::Vulnerable; }
    static int GetCurrentPhase() { return s_instance ? s_instance->m_currentPhase : -1; }
    // Returns null if there is no battle. Don't keep the pointer: the phase is deleted together with the boss's scene.
    static Phase* CurrentPhase() { return GetPhase(GetCurrentPhase()); }
    static Phase* GetPhase(int index);
    static bool IsGestureValid(GestureSettings::Types gesture) {
        return !CurrentPhase() || CurrentPhase()->IsGestureValid(gesture);
    }
    static bool IsGestureStrafeFlipped() { return CurrentPhase() && CurrentPhase()->strafeFlipped; }

    // Makes the battle hard if the runner has passed enough springs. Call this before generating the battle's track.
    void SetDifficulty();
    int GetNextPhaseIndex(int index) const; // returns the number of phases if `index` is the last
    int GetNumPhasesOfType(Phase::Types type, DifficultySetting difficulty) const;
    bool IsPhaseValidForType(int index, Phase::Types type, DifficultySetting difficulty) const;
    int GetStartTemplateIndexForPhase(int index) const { return m_phases.at(index).startIndex; }
    int GetTemplateCountForPhase(int index) const { return m_phases.at(index).templateCount; }

    void UpdateSystem(float trackPosition);
    bool NextPhase(); // returns false if no phase is left
    void Deactivate();
    static void RecordEncounter();

    int BaseScore() const; // points for the battle itself, without the hits
    float StartTrackDistance() const { return m_clock.startTrackDistance.value_or(0); }
    float PhaseTrackDistance() const { return m_clock.phaseTrackDistance; }
    float TotalTrackDistance() const { return m_clock.totalTrackDistance; }
    float PhaseTime() const { return m_clock.phaseTime; }
    float TotalTime() const { return m_clock.totalTime; }
    bool ShowDebug() const { return m_showDebug; }

protected:
    void OnCreate() override;
    void OnStart() override;
    void OnDestroy() override { CleanUp(); }

private:
    struct PhaseClock {
        bool canUpdate = false; // true once the runner has landed on the battle's track
        std::optional<float> startTrackDistance;
        float phaseTrackDistance = 0, totalTrackDistance = 0;
        float phaseTime = 0, totalTime = 0;
    };

    void Event_OnTrackGenerationComplete();
    void Event_OnSpringEnd() { m_clock.canUpdate = true; }
    void ApplicationQuit() { CleanUp(); }
    void CleanUp();
    void ParseTrackDatabase();
    int ChooseVariant(int first) const;
    void CountDistance(float total);
    void CountTime(float seconds);

    std::vector<Phase> m_phases;
    int m_defaultBossScore = 1000;
    bool m_showDebug = false;

    int m_currentPhase = -1;
    bool m_battleInProgress = false;
    DifficultySetting m_difficulty = DifficultySetting::Easy;
    PhaseClock m_clock;

    DESCRIBE(BossBattleSystem, Component, m_phases, m_defaultBossScore, m_showDebug)
};
