#pragma once
#include "core/Engine.h"
#include "progress/store/VideoWindow.h"

struct StoreEntry;

// Base of the buttons that reward the player for watching a video. Must stay enabled while the page is shown, or the
// player gets no reward.
class RewardedVideoAd : public Component {
public:
    void Trigger_RewardedVideo(std::string_view reason);

    bool ButtonActive() const { return m_buttonEnabled; }
    bool Used() const { return m_used; } // true if the video was watched since this component was last enabled
    virtual bool RewardAvailable() const;
    static bool GetAdAvailable();
    static bool CanWatchAd();
    void OverrideRewardedVideoParameters(float hours, int uses);

protected:
    struct Kind {
        std::string_view storeID;
        VideoWindow::Keys saveKeys;
        std::string_view adPosition; // name of this video button in the publisher's analytics
    };
    explicit RewardedVideoAd(const Kind& kind) : m_kind(kind) {}

    void OnCreate() override;
    void OnEnable() override;
    void OnDisable() override;

    virtual void DoReward();
    void RefreshAdState();
    StoreEntry* Entry() const;

    const Kind m_kind;
    bool m_used = false;

private:
    VideoWindow::Limit Limit() const { return {m_timeWindowLengthHours, m_allowedUsesInTimePeriod}; }
    Routine RefreshOnceTheStoreOpens();
    void Event_OnEventAwarded(const StoreEntry* entry);
    void Event_OnGameDataLoaded(const ActiveProperties& properties);

    float m_timeWindowLengthHours = 6;
    int m_allowedUsesInTimePeriod = 6;

    VideoWindow m_window;
    bool m_buttonEnabled = false;
    bool m_haveVideo = false; // true once the button has offered a video; analytics count only the first offer

    DESCRIBE(RewardedVideoAd, Component, m_timeWindowLengthHours, m_allowedUsesInTimePeriod, Trigger_RewardedVideo,
             ButtonActive, Used)
};
