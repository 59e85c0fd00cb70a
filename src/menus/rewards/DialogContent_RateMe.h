#pragma once
#include "core/systems/MonoSingleton.h"
#include "services/tuning/GameData.h"

class ActiveProperties;
class DialogTriggerController;

// Pays for a rating of the game, and tunes when the player is asked for one. On the root of that dialog.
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

    Ref<DialogTriggerController> m_dialogTriggerController; // authored

    GameData_RateMeDialog m_gameDataRateMeDialog;
    std::string m_rateMeVersionAccepted; // empty if he has never rated
    bool m_isFirst = true;

    DESCRIBE(DialogContent_RateMe, MonoSingleton<DialogContent_RateMe>, m_dialogTriggerController, Trigger_Yes)
};
