#pragma once
#include "common/messages/PowerUpType.h"
#include "services/social/Achievements.h"

class ActiveProperties;

// Reports the player's progress to the platform's achievements. Each achievement watches one counter, either in total
// or within one run. Lives in the global scene.
class AchievementTracker : public Component {
public:
    static constexpr std::string_view AchievementStatePropertyPrefix = "AchievementState_";

    // An achievement, and the player's progress in it. Distances are in ten-thousandths of a metre.
    struct Achievement {
        FLAG_ENUMERATION(State, Completed = 1, SpecialCheck = 2, ResetEachRun = 4, Pending = 16, ValidOnPlatform = 32)

        Achievements::Types m_id{};
        std::string m_saveKey;
        State m_state = State::ValidOnPlatform;
        std::int64_t m_amountNeeded = 0, m_amountStart = 0, m_amountCurrent = 0;
        // The achievement is complete when its counter reaches this value. For an achievement within one run, this is
        // the counter's value at the start of the run plus m_amountNeeded.
        std::optional<std::int64_t> m_amountTarget;

        bool Is(State flag) const { return HasFlag(m_state, flag); }
    };

    void CheckAllAchievements(bool skipCompleted);
    void ReportAllProgress();
    std::int64_t AmountNeeded(Achievements::Types id) const; // what the counter must reach; distances are in metres
    void AwardMembership() { Report(Get(Achievements::Types::OneOfUs), 100); }

protected:
    void OnStart() override;
    void OnPause(bool paused) override;

private:
    Achievement& Get(Achievements::Types id) { return m_achievements[int(id)]; }
    Routine CheckNowAndThen();
    static void SetTarget(Achievement& achievement);
    static void CheckAchievement(Achievement& achievement);
    static void CheckAndReportProgress(Achievement& achievement);
    static void Report(Achievement& achievement, float percent);

    void Event_OnNewGameStarted();
    void Event_PowerUpLeveledUp(PowerUpType) { CheckAndReportProgress(Get(Achievements::Types::FullyTuned)); }
    void Event_OnGameDataLoaded(const ActiveProperties& properties);
    void Event_OnGameDataSaveRequest();

    // Indexed by achievement. Distances are in metres.
    std::vector<int> m_achivementeNeededValues;

    std::array<Achievement, Achievements::Count> m_achievements;

    DESCRIBE(AchievementTracker, Component, m_achivementeNeededValues)
};
