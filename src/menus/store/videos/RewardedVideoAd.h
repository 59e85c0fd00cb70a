#pragma once
#include "core/Engine.h"
#include "progress/store/VideoWindow.h"

struct StoreEntry;

// What stands behind a button that gives something for a video: it knows whether the button may be pressed, has the
// store show the video, and counts the rewards against a limit. The count is in the save, where all buttons of a kind
// share it. It hears of rewards only while it is enabled, so it lies on a page's content.
class RewardedVideoAd : public Component {
public:
    void Trigger_RewardedVideo(std::string_view reason);

    bool ButtonActive() const { return m_buttonEnabled; }
    bool Used() const { return m_used; } // since it was last enabled
    virtual bool RewardAvailable() const;
    static bool GetAdAvailable();
    static bool CanWatchAd();
    void OverrideRewardedVideoParameters(float hours, int uses);

protected:
    struct Kind {
        std::string_view storeID;
        VideoWindow::Keys saveKeys;
        std::string_view adPosition; // as the publisher knows it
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

    // Authored
    float m_timeWindowLengthHours = 6;
    int m_allowedUsesInTimePeriod = 6;

    VideoWindow m_window;
    bool m_buttonEnabled = false;
    bool m_haveVideo = false; // the publisher has been told that it is on offer

    DESCRIBE(RewardedVideoAd, Component, m_timeWindowLengthHours, m_allowedUsesInTimePeriod, Trigger_RewardedVideo,
             ButtonActive, Used)
};
