#pragma once
#include "core/logging/ConditionalOutput.h"
#include "core/systems/HasInstance.h"
#include "run/cameras/GameCameraType.h"
#include "run/track/entities/TrackEntity.h"

// Leads through the phases of a boss battle: by distance while they have track, then by the attack, then by time.
// It comes and goes with its boss's scene, so there are three ways to be in a battle: there is an Instance as long as
// that scene; it IsEnabled from its first frame, while the runner still dances on his way to it; and the
// BattleInProgress begins when the track is built.
class BossBattleSystem : public Component, public IConditionalLogger, public HasInstance<BossBattleSystem> {
public:
    ENUMERATION(DifficultySetting, Easy, Hard)

    // One missile, or one wave of mines.
    struct AttackSettings {
        std::string name;
        float delay = 1;      // until it is fired
        float distance = -10; // of the boss from the runner, for a missile
        int minesNumber = 1;
        DESCRIBE(AttackSettings, void, name, delay, distance, minesNumber)
    };

    // One chance to hit the boss.
    struct GestureSettings {
        ENUMERATION(Types, Up, Right, Down, Left, TapInZone, TapOnScreen, Any, RandomDirection)
        bool IsDirection() const { return type <= Types::Left; }

        std::string name;
        float delay = 1, duration = 6, wait = 1; // before the window, of the window, after the recoil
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
        int NextGesture(); // -1 after the last
        GestureSettings* Gesture(int index);
        GestureSettings* CurrentGesture() { return Gesture(gestureIndex); }

        // Authored
        std::string name;
        Types type = Types::Arrive;
        bool enabled = true;
        DifficultySetting difficulty = DifficultySetting::Easy; // of a variant
        float duration = 10;                                    // with track: at the runner's start speed
        GameCameraType cameraType = GameCameraType::Behind;
        bool strafeFlipped = false;
        TrackEntity::Kind excludedEntities = TrackEntity::Kind(0x0BEF8BFF); // all but gaps, springs and pads
        std::uint32_t excludedTemplates = 0xE;                              // flat and straight
        std::uint32_t excludedGestures = 0;
        std::vector<AttackSettings> attackSettings;
        std::vector<GestureSettings> gestureSettings;

        int startIndex = -1, templateCount = -1; // among the templates for boss battles
        float trackDistance = 0;                 // as the track has laid it
        int gestureIndex = -1;
        bool gesturesCompleted = false;

        DESCRIBE(Phase, void, name, type, enabled, difficulty, duration, cameraType, strafeFlipped, excludedEntities,
                 excludedTemplates, excludedGestures, attackSettings, gestureSettings)
    };

    // All of these may be asked without a battle. Phases are not to be kept.
    static bool IsEnabled() { return GetCurrentPhase() >= 0; }
    static bool BattleInProgress() { return s_instance && s_instance->m_battleInProgress; }
    static bool CanAttackBoss() { return CurrentPhase() && CurrentPhase()->type == Phase::Types::Vulnerable; }
    static int GetCurrentPhase() { return s_instance ? s_instance->m_currentPhase : -1; }
    static Phase* CurrentPhase() { return GetPhase(GetCurrentPhase()); }
    static Phase* GetPhase(int index);
    static bool IsGestureValid(GestureSettings::Types gesture) {
        return !CurrentPhase() || CurrentPhase()->IsGestureValid(gesture);
    }
    static bool IsGestureStrafeFlipped() { return CurrentPhase() && CurrentPhase()->strafeFlipped; }

    // For the track, while it lays the battle's stretch.
    void SetDifficulty();
    int GetNextPhaseIndex(int index) const; // the number of phases, after the last
    int GetNumPhasesOfType(Phase::Types type, DifficultySetting difficulty) const;
    bool IsPhaseValidForType(int index, Phase::Types type, DifficultySetting difficulty) const;
    int GetStartTemplateIndexForPhase(int index) const { return m_phases.at(index).startIndex; }
    int GetTemplateCountForPhase(int index) const { return m_phases.at(index).templateCount; }

    void UpdateSystem(float trackPosition);
    bool NextPhase(); // false if that was the last
    void Deactivate();
    static void RecordEncounter();

    int BaseScore() const; // what the battle pays besides its hits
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
        bool canUpdate = false; // from the runner's landing on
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

    // Authored
    std::vector<Phase> m_phases;
    int m_defaultBossScore = 1000;
    bool m_showDebug = false;

    int m_currentPhase = -1;
    bool m_battleInProgress = false;
    DifficultySetting m_difficulty = DifficultySetting::Easy;
    PhaseClock m_clock;

    DESCRIBE(BossBattleSystem, Component, m_phases, m_defaultBossScore, m_showDebug)
};
