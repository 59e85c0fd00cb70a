#pragma once
#include "core/Engine.h"
#include "core/systems/HasInstance.h"
#include "run/track/objects/SpringType.h"

class ActiveProperties;

// The difficulty of the track, which rises by one level at every spring of a run. Also stores the distances of the last
// three runs. Lives in the game scene.
class Difficulty : public Component, public HasInstance<Difficulty> {
public:
    static constexpr int minimumDifficultyLevel = 1, maximumDifficultyLevel = 10;

    static bool IsAvailable() { return bool(s_instance); }
    static std::pair<float, float> GetMinMaxDifficulty() { return {minimumDifficultyLevel, maximumDifficultyLevel}; }
    static float GetCurrentDifficultyLevel(); // the lowest level if there is no instance
    static std::string_view GetDifficultyTypeName() { return "IncreasePerLevel"; }
    static void IncreaseDifficultyLevel();

    void StoreRunDistance();

protected:
    void OnCreate() override;

private:
    void Event_OnSpringStart(SpringType) { IncreaseDifficultyLevel(); }
    void Event_OnGameFinished();
    void Event_RunCancelled() { m_currentTrackDifficultyLevel = minimumDifficultyLevel; }
    void Event_OnGameDataSaveRequest();
    void Event_OnGameDataLoaded(const ActiveProperties& properties);

    int m_currentTrackDifficultyLevel = minimumDifficultyLevel;
    std::array<float, 3> m_lastRunsDistances{}; // the latest run first

    DESCRIBE(Difficulty, Component)
};
