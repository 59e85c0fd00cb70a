#pragma once
#include "core/events/FastAction.h"
#include "progress/missions/MissionSpecification.h"

// One of the player's missions. Counts one statistic until the target amount is reached. Owned by its MissionSlot.
// Loading a save replaces all Mission objects.
class Mission : public Tracked {
public:
    struct InitialisationData {
        int amount = 0;
        float delta = 0;
        int targetAmount = 0;
        bool notificationDisplayed = false;
    };
    using CompletionCallback = Callback<void(Mission&)>;

    Mission(const MissionSpecification& specification, CompletionCallback onComplete);
    Mission(const MissionSpecification& specification, const InitialisationData& data, CompletionCallback onComplete);

    int Amount() const { return m_amount; }
    float Delta() const { return m_delta; } // after 3.4 metres, Amount is 3 and Delta is 0.4
    int TargetAmount() const { return m_targetAmount; }
    bool IsMissionComplete() const { return m_amount >= m_targetAmount; }
    float GetProgress() const { return IsMissionComplete() ? 1 : float(m_amount) / float(m_targetAmount); }
    std::string GetProgressDisplay() const;

    const MissionSpecification& Specification() const { return m_missionSpecification; }
    const std::string& GetIdentifier() const { return m_missionSpecification.GetIdentifier(); }
    std::string GetTitle(bool localised = true) const;
    Ref<Sprite> GetIcon() const { return m_missionSpecification.Common().icon; }
    std::span<const Reward> GetRewards() const { return m_missionSpecification.GetRewards(); }

    // True if a toast has announced that the mission is complete.
    bool Notified() const { return m_notified; }
    bool RequiresNotification() const { return IsMissionComplete() && !m_notified; }
    void MarkAsNotified() { m_notified = true; }

    // The listener isn't called for the last step, which completes the mission. Use RegisterOnComplete for that.
    void RegisterOnProgress(Callback<void()> listener) { m_onProgressCallback.Add(listener); }
    void UnregisterOnProgress(Callback<void()> listener) { m_onProgressCallback.Remove(listener); }
    void RegisterOnComplete(CompletionCallback listener) { m_onCompleteCallback += listener; }
    void UnregisterOnComplete(CompletionCallback listener) { m_onCompleteCallback -= listener; }
    void UnhookListeners();

private:
    void OnMissionProgress(StatListener::Payload report);
    void CompleteMission();
    void StopCounting();

    const MissionSpecification& m_missionSpecification;
    int m_amount, m_targetAmount;
    float m_delta;
    bool m_notified;
    Listeners<> m_onProgressCallback;
    FastAction<Mission&> m_onCompleteCallback; // calls all listeners, even if the first one removes the others
};
