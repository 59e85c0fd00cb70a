#pragma once
#include "menus/missions/MissionCardInGame.h"
#include "progress/store/StorePurchases.h"

namespace engine {
class Canvas;
}
class QVVideoButtonHelper;
class ToolTip;

// The card of the menu. It also shows what the mission pays, lets the player collect that, and offers a video for
// another mission or for the end of a wait.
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
    // A video that has been asked for, and what it is to pay for.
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

    // Authored
    std::vector<MissionReward> m_rewardData;
    Ref<ToolTip> m_tooltipReplaceDelay;
    Ref<Text> m_replaceDelayText;
    Ref<QVVideoButtonHelper> m_replaceButton, m_skipCooldownButton;
    Ref<Canvas> m_canvas; // its own, which rises above the other card's while a swap is offered

    std::deque<VisualContentLoader> m_contentLoaders; // by reward widget
    std::optional<StoreRequest> m_request;
    int m_baseSortingOrder = 0;

    DESCRIBE(MissionCardFrontEnd, MissionCardInGame, m_rewardData, m_tooltipReplaceDelay, m_replaceDelayText,
             m_replaceButton, m_skipCooldownButton, m_canvas, Action_CollectMission, Action_EnterSwapMissionState,
             Action_LeaveSwapMissionState, Action_SwapMission, Action_SkipCooldown)
};
