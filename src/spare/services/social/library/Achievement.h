#pragma once
#include "core/events/FastAction.h"

namespace Quovell {

// An achievement that reports its own progress to the active social platform whenever an event is raised. This game
// uses the AchievementTracker instead.
class Achievement : public Tracked {
public:
    static constexpr double MaxPercent = 100;
    using Tracker = std::function<int()>;

    explicit Achievement(std::string platformID) : m_platformID(std::move(platformID)) {}
    // Reports the achievement's progress whenever the event `evaluateOn` is raised.
    Achievement(std::string platformID, int target, int prerequisiteTarget, FastAction<>& evaluateOn, Tracker tracker,
                // Called when the achievement is complete or destroyed. Must unsubscribe the given callback from the
                // event `evaluateOn`.
                std::function<void(Callback<void()>)> cleanup);

    // Reports the achievement's progress whenever the event `evaluateOn` is raised. Without a `tracker`, the first
    // event completes the achievement.
    void AddBehaviour(int target, FastAction<>& evaluateOn, Tracker tracker, int prerequisiteTarget = 0);
    void SyncPlatformValues(float progress, bool reportedComplete);
    bool ReportedComplete() const { return m_reportedComplete; }
    void RefreshProgress() { Evaluate(); }

    virtual void OnLogin();
    virtual void OnDestroy() { Cleanup(/*onlyIfComplete=*/false); }

protected:
    virtual void TrackProgress() { m_progress = m_tracker ? m_tracker() : m_target; }
    virtual void Evaluate();
    virtual void Cleanup(bool onlyIfComplete);

private:
    void ReportProgress();
    void OnReported(bool success, bool isComplete);

    const std::string m_platformID;
    // Progress below m_prerequisiteTarget is not reported.
    float m_target = 0, m_prerequisiteTarget = 0, m_progress = 0;
    Tracker m_tracker;
    std::function<void(Callback<void()>)> m_cleanupCallback;
    bool m_reportedComplete = false, m_currentlyReporting = false, m_reportIsQueued = false;
};

}
