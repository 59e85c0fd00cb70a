#pragma once
#include "menus/missions/MissionCardInGame.h"
#include "progress/store/StorePurchases.h"

namespace engine {
class Canvas;
}
class QVVideoButtonHelper;
class ToolTip;

// The mission card in the menus, where the player collects the mission's rewards. By watching a video, the player can
// get another mission sooner.
class MissionCardFrontEnd : public MissionCardInGame {
public:
    void Action_CollectMission();
    void Action_EnterSwapMissionState();
    void Action_LeaveSwapMissionState();
    void Action_SwapMission();
    void Action_SkipCooldown();

protected:
    void OnCreate() override;
    void OnEnable() override;
    void OnDisable() override;
    void SetupMissionCard() override;
    void UpdateTrackedMission() override;
    void UpdateContent() override;

private:
    static constexpr int SwapStateLayerOffset = 1;

    struct MissionReward {
        Ref<Object> root, icon;
        Ref<Text> amount;

        DESCRIBE(MissionReward, void, root, icon, amount)
    };
    // A request to the store to show a video. When the player has watched the video, `action` replaces the mission or
    // ends the wait for the next mission.
    struct StoreRequest {
        std::string_view storeID;
        void (MissionSystem::*action)(int slotIndex, DateTime timeUTC);
        DateTime timeUTC;
    };

    void ShowRewards();
    void LaunchRewards() const;
    bool OnBackButton();
    void LeaveSwapState();

    bool CanReplaceMission() const { return Missions().CanReplaceMission(m_trackedSlotIndex); }
    bool CanSkipMissionCooldown() const { return Missions().CanSkipMissionCooldown(m_trackedSlotIndex); }
    std::string GetSkipMissionCooldownText() const;
    void StartVideoPurchase(std::string_view storeID, decltype(StoreRequest::action) action, std::string_view reason);
    void Event_OnStorePurchaseCompleted(const StoreEntry* entry, StorePurchases::Result result);

    std::vector<MissionReward> m_rewardData;
    Ref<ToolTip> m_tooltipReplaceDelay;
    Ref<Text> m_replaceDelayText;
    Ref<QVVideoButtonHelper> m_replaceButton, m_skipCooldownButton;
    Ref<Canvas> m_canvas; // in front of the other cards while the player decides whether to replace the mission

    std::deque<VisualContentLoader> m_contentLoaders; // one for each reward widget
    std::optional<StoreRequest> m_request;
    int m_baseSortingOrder = 0;

    DESCRIBE(MissionCardFrontEnd, MissionCardInGame, m_rewardData, m_tooltipReplaceDelay, m_replaceDelayText,
             m_replaceButton, m_skipCooldownButton, m_canvas, Action_CollectMission, Action_EnterSwapMissionState,
             Action_LeaveSwapMissionState, Action_SwapMission, Action_SkipCooldown)
};
