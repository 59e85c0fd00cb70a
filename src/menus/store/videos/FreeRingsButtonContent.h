#pragma once
#include "menus/store/videos/RewardedVideoAd.h"
#include "progress/store/StorePurchases.h"
#include "services/tuning/GameData.h"

// Gives free rings for watching a video. The tuning data sets the number of rings, and how often the player can get
// them.
class FreeRingsButtonContent : public RewardedVideoAd {
public:
    FreeRingsButtonContent();

    int RingsAwarded() const { return m_ringsAwarded; }
    void Action_PressWatchAdButton();

protected:
    void OnEnable() override;
    void OnDisable() override;
    void DoReward() override;

private:
    Routine KeepFresh();
    void UpdateFreeRingsGameData(const GameData& data);

    void Event_GameDataUpdated(const GameData& data, GameData::GameDataTypes type);
    void Event_ProvideContent(std::string_view storeID, std::string_view, std::string_view, int, ProvideContentSource,
                              RewardReason, StorePurchases::ShowDialog, std::string_view, bool);

    int m_ringsAwarded = 0;
    Ref<Running> m_refreshing;

    DESCRIBE(FreeRingsButtonContent, RewardedVideoAd, RingsAwarded, Action_PressWatchAdButton)
};
