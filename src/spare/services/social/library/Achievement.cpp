/*
 * Measures progress towards a target and reports it to the active social platform as a percentage.
 * Each raise of the subscribed event runs Evaluate, which updates m_progress, reports it and, once
 * the target is reached, calls the cleanup callback to end the subscription. After a complete
 * report has succeeded, m_reportedComplete makes further events return at once.
 */
#include "spare/services/social/library/Achievement.h"
#include "services/social/SocialPlatformApi.h"

namespace Quovell {

Achievement::Achievement(std::string platformID, int target, int prerequisiteTarget, FastAction<>& evaluateOn,
                         Tracker tracker, std::function<void(Callback<void()>)> cleanup)
    : m_platformID(std::move(platformID)), m_cleanupCallback(std::move(cleanup)) {
    AddBehaviour(target, evaluateOn, std::move(tracker), prerequisiteTarget);
}

void Achievement::AddBehaviour(int target, FastAction<>& evaluateOn, Tracker tracker, int prerequisiteTarget) {
    // A negative target counts by its size, so -10 means 10.
    m_target = std::abs(float(target));
    m_prerequisiteTarget = prerequisiteTarget;
    m_tracker = std::move(tracker);
    evaluateOn += Bind<&Achievement::Evaluate>(this);
}

void Achievement::SyncPlatformValues(float progress, bool reportedComplete) {
    m_progress = progress;
    m_reportedComplete = reportedComplete;
}

void Achievement::OnLogin() {
    // Without a tracker, TrackProgress sets the progress to the target. Calling it here would
    // complete the achievement at login, before its event was raised.
    if (m_tracker) TrackProgress();
    Cleanup(/*onlyIfComplete=*/true);
}

void Achievement::Evaluate() {
    if (m_reportedComplete) return;
    TrackProgress();
    ReportProgress();
    Cleanup(/*onlyIfComplete=*/true);
}

void Achievement::Cleanup(bool onlyIfComplete) {
    if (onlyIfComplete && m_progress < m_target) return;
    // Passes the same binding that AddBehaviour subscribed, so that the receiver can remove it
    // from the event.
    if (m_cleanupCallback) m_cleanupCallback(Bind<&Achievement::Evaluate>(this));
}

// Sends one report at a time. All reports that are requested meanwhile are combined into one.
void Achievement::ReportProgress() {
    // While a report for 2 of 10 is under way, events at 3, 4 and 5 just set this flag. OnReported
    // then sends one report for 5, which is 50 percent. If no report is under way, the flag is
    // cleared.
    m_reportIsQueued = m_currentlyReporting;
    if (m_currentlyReporting || (m_prerequisiteTarget != 0 && m_progress < m_prerequisiteTarget)) return;
    // A target of 0 counts as complete, which also avoids dividing by zero.
    const float completion = m_target == 0 ? 1 : std::clamp(m_progress / m_target, 0.0f, 1.0f);

    SocialPlatformApi& platform = SocialPlatformApi::Active();
    if (!platform.localUser().authenticated) return OnReported(/*success=*/true, completion == 1);
    // Set before the call, because the platform may answer within it. The answer checks `self`,
    // since the achievement may be gone by then.
    m_currentlyReporting = true;
    platform.ReportProgress(m_platformID, completion * MaxPercent, [self = Ref(this), completion](bool success) {
        if (self) self->OnReported(success, completion == 1);
    });
}

void Achievement::OnReported(bool success, bool isComplete) {
    if (success) m_reportedComplete = isComplete;
    // Must be cleared before the queued report is sent, or ReportProgress would merely queue it
    // again.
    m_currentlyReporting = false;
    if (m_reportIsQueued) ReportProgress();
}

}
