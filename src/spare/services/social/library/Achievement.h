#pragma once
#include "core/events/FastAction.h"

namespace Quovell {

// An achievement that watches a counter by itself and reports to the active platform. This game counts with its
// AchievementTracker instead.
class Achievement : public Tracked {
public:
    static constexpr double MaxPercent = 100;
    using Tracker = std::function<int()>;

    explicit Achievement(std::string platformID) : m_platformID(std::move(platformID)) {}
    // `cleanup` is handed the listener to take off the event, once there is no more need to listen.
    Achievement(std::string platformID, int target, int prerequisiteTarget, FastAction<>& evaluateOn, Tracker tracker,
                std::function<void(Callback<void()>)> cleanup);

    // Without a tracker it is reached as soon as the event comes. Below the prerequisite nothing is reported.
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
    float m_target = 0, m_prerequisiteTarget = 0, m_progress = 0;
    Tracker m_tracker;
    std::function<void(Callback<void()>)> m_cleanupCallback;
    bool m_reportedComplete = false, m_currentlyReporting = false, m_reportIsQueued = false;
};

}
