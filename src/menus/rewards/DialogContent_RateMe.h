#pragma once
#include "core/systems/MonoSingleton.h"
#include "services/tuning/GameData.h"

class ActiveProperties;
class DialogTriggerController;

// Gives the reward for rating the game, and configures when the player is asked for a rating. Lives on the root object
// of the rating dialog.
class DialogContent_RateMe : public MonoSingleton<DialogContent_RateMe> {
public:
    static constexpr std::string_view RateMeRewardFirstStoreId = "RATING_APP_REWARD_FIRST",
                                      RateMeRewardOtherStoreId = "RATING_APP_REWARD_OTHERS";

    void Trigger_Yes();
    bool ShouldDisableDialog() const;

protected:
    void OnStart() override;

private:
    static void UpdateReward(std::string_view rewardId, int newKorvexAward);

    void Event_GameDataUpdated(const GameData& gameData, GameData::GameDataTypes type);
    void Event_OnGameDataLoaded(const ActiveProperties& properties);
    void Event_OnGameDataSaveRequest();

    Ref<DialogTriggerController> m_dialogTriggerController;

    GameData_RateMeDialog m_gameDataRateMeDialog;
    std::string m_rateMeVersionAccepted; // empty if the player has never rated the game
    bool m_isFirst = true;

    DESCRIBE(DialogContent_RateMe, MonoSingleton<DialogContent_RateMe>, m_dialogTriggerController, Trigger_Yes)
};
