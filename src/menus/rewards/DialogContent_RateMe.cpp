#include "menus/rewards/DialogContent_RateMe.h"
#include "common/VersionIdentifiers.h"
#include "common/events/LoadEvent.h"
#include "common/saves/PropertyStore.h"
#include "menus/triggers/DialogTriggerController.h"
#include "menus/triggers/DialogTrigger_OnceDailyConstraints.h"
#include "menus/triggers/DialogTrigger_RunConstraints.h"
#include "progress/store/StoreContent.h"
#include "progress/store/StorePurchases.h"

REGISTER_TYPE(DialogContent_RateMe);

namespace {
constexpr std::string_view isFirstKey = "RateMeIsFirst", versionKey = "RateMeVersionAccepted";
}

void DialogContent_RateMe::OnStart() {
    LoadEvent::RegisterInterest(this, &DialogContent_RateMe::Event_OnGameDataLoaded);
    EventDispatch::RegisterInterest("OnGameDataSaveRequest", this, &DialogContent_RateMe::Event_OnGameDataSaveRequest);
    EventDispatch::RegisterInterest("GameDataUpdated", this, &DialogContent_RateMe::Event_GameDataUpdated);
}

bool DialogContent_RateMe::ShouldDisableDialog() const {
    const GameData_RateMeDialog& tuning = m_gameDataRateMeDialog;
    return !tuning.enabled ||
           (tuning.disableAfterVersionAccepted && m_rateMeVersionAccepted == VersionIdentifiers::Version);
}

void DialogContent_RateMe::Trigger_Yes() {
    const std::string_view reward = m_isFirst ? RateMeRewardFirstStoreId : RateMeRewardOtherStoreId;
    UpdateReward(reward,
                 m_isFirst ? m_gameDataRateMeDialog.firstKorvexAward : m_gameDataRateMeDialog.subsequentKorvexAwards);
    StorePurchases::RequestReward(reward, 1, RewardReason::RateMe, StorePurchases::ShowDialog::Yes,
                                  StoreReason::RateMeReward);
    m_rateMeVersionAccepted = VersionIdentifiers::Version;
    m_isFirst = false;
    m_dialogTriggerController->SetKillSwitch(ShouldDisableDialog());
}

void DialogContent_RateMe::UpdateReward(std::string_view rewardId, int newKorvexAward) {
    StoreEntry* entry = StoreContent::GetStoreEntry(rewardId);
    if (!entry) return;
    for (StoreEntry::Awards* awards : {&entry->m_awards, &entry->m_defaults.m_awards})
        awards->m_baseStars = awards->m_playerStars = newKorvexAward;
    EventDispatch::GenerateEvent("OnStoreEntryDefaultsUpdated");
}

void DialogContent_RateMe::Event_GameDataUpdated(const GameData& gameData, GameData::GameDataTypes type) {
    if (type != GameData::GameDataTypes::Server) return;
    const GameData_RateMeDialog& tuning = m_gameDataRateMeDialog = gameData.RateMeDialog();
    auto& runs = *m_dialogTriggerController->GetTrigger<DialogTrigger_RunConstraints>();
    runs.SetMinRunCount(tuning.minRunCount);
    runs.SetIntervalInRuns(tuning.intervalInRuns);
    runs.SetMinRunsSession(tuning.minRunsSession);
    runs.SetMinRunsToday(tuning.minRunsToday);
    m_dialogTriggerController->GetTrigger<DialogTrigger_OnceDailyConstraints>()->SetEnableBehaviour(
        tuning.showMaxOncePerDay);
    m_dialogTriggerController->SetKillSwitch(ShouldDisableDialog());
}

void DialogContent_RateMe::Event_OnGameDataLoaded(const ActiveProperties& properties) {
    m_rateMeVersionAccepted = properties.GetString(versionKey);
    m_isFirst = !properties.DoesPropertyExist(isFirstKey) || properties.GetBool(isFirstKey);
    m_dialogTriggerController->SetKillSwitch(ShouldDisableDialog());
}

void DialogContent_RateMe::Event_OnGameDataSaveRequest() {
    PropertyStore::Store(isFirstKey, m_isFirst);
    PropertyStore::Store(versionKey, m_rateMeVersionAccepted);
}
