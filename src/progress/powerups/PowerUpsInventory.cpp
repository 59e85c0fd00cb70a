#include "progress/powerups/PowerUpsInventory.h"
#include "common/events/LoadEvent.h"
#include "common/saves/StoreRecord.h"
#include "core/collections/DictionaryExtensions.h"
#include "core/logging/QVOutput.h"
#include "core/systems/SystemRef.h"
#include "progress/characters/CharacterSaveDataManager.h"
#include "progress/characters/CharacterState.h"
#include "progress/characters/cards/CharacterCardSystem.h"
#include "progress/levels/XpSystem.h"
#include "progress/store/StoreContent.h"
#include "progress/wallets/GemStorage.h"
#include "progress/wallets/RingStorage.h"
#include "services/analytics/GameAnalyticsCollector.h"
#include "services/server/VriskServer.h"

REGISTER_TYPE(PowerUpsInventory);

namespace {

constexpr float durationWithoutTuning = 1;

struct Systems {
    SystemRef<CharacterSaveDataManager> records;
    SystemRef<VriskServer> server;
};
CharacterSaveDataManager& Records() { return *Shared<Systems>().records; }

bool IsAmong(std::span<const PowerUpType> types, PowerUpType type) {
    return std::ranges::find(types, type) != types.end();
}

const GameData_Character* GetCharacterGameData(std::string_view characterID) {
    const Ref<VriskServer> server = Shared<Systems>().server.GetSafe();
    return server ? server->GetGameData().Characters().FindCharacterData(characterID) : nullptr;
}

std::string_view ActiveCharacterID() {
    return CharacterState::NotNull() ? std::string_view(CharacterState::Instance()->ActiveCharacterID()) : "";
}

// Returns how long a power-up lasts, in seconds. Without a `level`, uses the level that the running character has.
float DurationAt(PowerUpType type, std::optional<int> level) {
    const GameData_Character* character = GetCharacterGameData(ActiveCharacterID());
    const GameData_PowerUps* table = character ? character->GetPowerUpData() : nullptr;
    if (!table) return durationWithoutTuning;
    if (!level) level = PowerUpsInventory::GetPowerUpLevel(type, ActiveCharacterID());
    const GameData_PowerUpLevel* record = table->GetPowerUpLevel(type, *level);
    return record ? record->durationSeconds : durationWithoutTuning;
}

}

void PowerUpsInventory::OnStart() {
    m_ringDropChanceWeightings[10] = m_ringPickupChance10;
    m_ringDropChanceWeightings[20] = m_ringPickupChance20;
    m_ringDropChanceWeightings[50] = m_ringPickupChance50;
    m_ringDropChanceWeightings[100] = m_ringPickupChance100;
    EventDispatch::RegisterInterest("OnGameDataSaveRequest", this, &PowerUpsInventory::Event_OnGameDataSaveRequest);
    LoadEvent::RegisterRoot(this, &PowerUpsInventory::Event_OnGameDataLoaded, After<CharacterState>());
}

bool PowerUpsInventory::CanPowerUpBeCollected(PowerUpType type) { return IsAmong(CollectablePowerUps, type); }
bool PowerUpsInventory::CanPowerUpBeUpgraded(PowerUpType type) { return IsAmong(UpgradeablePowerUps, type); }
bool PowerUpsInventory::IsPowerUpForAllCharacters(PowerUpType type) { return IsAmong(SharedPowerUps, type); }

int PowerUpsInventory::GetPowerUpCount(PowerUpType type, std::string_view characterID) {
    if (IsPowerUpForAllCharacters(type)) return Shared<Account>().counts.GetPowerUpValue(type);
    return CanPowerUpBeCollected(type) ? Records().GetPowerUpCount(characterID, type) : 0;
}

void PowerUpsInventory::ModifyPowerUpCount(PowerUpType type, std::string_view characterID, int change,
                                           std::string_view reason, std::string_view storeID, bool isBooster) {
    if (change == 0) {
        QVOutput::LogError("Attempting to change the value of powerup {} for character {} but the value has not been "
                           "changed. Reason: {}.",
                           NameOf(type), characterID, reason);
        return;
    }
    if (!CanPowerUpBeCollected(type)) return;

    const int count = TruncateToInt(double(GetPowerUpCount(type, characterID)) + change);
    if (IsPowerUpForAllCharacters(type)) {
        Shared<Account>().counts.SetPowerUpValue(type, count);
        Shared<Account>().dirty = true;
    } else {
        Records().SetPowerUpCount(characterID, type, count);
    }
    GameAnalyticsCollector::ResourceChanged(isBooster ? ResourceName::Booster : ResourceName::PowerUp, "Powerup",
                                            reason, storeID, GetPowerUpCount(type, characterID), change);
}

int PowerUpsInventory::GetPowerUpLevel(PowerUpType type, std::string_view characterID) {
    return CanPowerUpBeUpgraded(type) ? Records().GetPowerUpLevel(characterID, type) : 0;
}

int PowerUpsInventory::GetMinimumPowerUpLevel(PowerUpType type, std::string_view characterID) {
    const GameData_Character* character = GetCharacterGameData(characterID);
    return character ? character->GetStartingLevelForPowerup(type) : 0;
}

int PowerUpsInventory::GetMaximumPowerUpLevel(PowerUpType type, std::string_view characterID) {
    const GameData_Character* character = GetCharacterGameData(characterID);
    return character ? character->GetMaximumLevelForPowerUp(type) : 0;
}

bool PowerUpsInventory::QZUpgrade(PowerUpType type, std::string_view characterID, int increase) {
    const int before = GetPowerUpLevel(type, characterID);
    Records().IncreasePowerUpLevel(characterID, type, increase);
    return GetPowerUpLevel(type, characterID) > before;
}

void PowerUpsInventory::ModifyPowerUpLevel(PowerUpType type, std::string_view characterID, int increase,
                                           std::string_view currency, int price, int cardPrice) {
    if (!CanPowerUpBeUpgraded(type) || !QZUpgrade(type, characterID, increase)) return;

    constexpr const char* reason = "CharacterUpgrade";
    const int level = GetPowerUpLevel(type, characterID);
    const StoreContent::UpgradeRewards rewards = StoreContent::GetRewardsForUpgradeLevel(level - 1, type, characterID);
    XpSystem::AwardXp(rewards.rewardXP, reason, false, false);
    if (rewards.rewardKorvex > 0) RingStorage::AwardStarRings(rewards.rewardKorvex, reason);
    if (rewards.rewardGems > 0) GemStorage::AwardGems(rewards.rewardGems, reason);

    EventDispatch::GenerateEvent("PowerUpLeveledUp", type);
    GameAnalyticsCollector::UpgradeCharacterEvent(characterID, CharacterCardSystem::GetRarityString(characterID),
                                                  currency, NameOf(type), price, level, rewards.rewardXP, cardPrice,
                                                  rewards.rewardKorvex, rewards.rewardGems);
    GameAnalyticsCollector::FtueEvent("First upgrade complete", "850", "Behaviour");
}

float PowerUpsInventory::Duration(PowerUpType type) { return DurationAt(type, {}); }
float PowerUpsInventory::LongestDuration(PowerUpType type) { return DurationAt(type, std::numeric_limits<int>::max()); }

int PowerUpsInventory::GetRingsForRingsPickup() {
    return VriskDictionaryExtensions::RandomElementByWeight(Instance()->m_ringDropChanceWeightings);
}

void PowerUpsInventory::Event_OnGameDataLoaded(const ActiveProperties& properties) {
    const std::string text = properties.GetString(SharedPowerUpsSaveData);
    if (IsBlank(text)) return LoadOlderSave(properties);
    Shared<Account>().counts = JSONRecord::Read<PowerUpValues>(text).value_or(PowerUpValues());
}

// Reads the counts from an older save, which has one property for each type. The text before the first comma is the
// count.
void PowerUpsInventory::LoadOlderSave(const ActiveProperties& properties) {
    Account& account = Shared<Account>();
    account = {.counts = {}, .dirty = true};
    for (const PowerUpType type : SharedPowerUps) {
        const std::string text = properties.GetString(NameOf(type));
        account.counts.SetPowerUpValue(type, ParseNumber<int>(text.substr(0, text.find(','))).value_or(0));
    }
}

void PowerUpsInventory::Event_OnGameDataSaveRequest() {
    Account& account = Shared<Account>();
    if (std::exchange(account.dirty, false)) StoreRecord(SharedPowerUpsSaveData, account.counts);
}
