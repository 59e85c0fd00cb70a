#include "progress/characters/CharacterSaveData.h"
#include "progress/powerups/PowerUpsInventory.h"

int CharacterSaveData::GetPowerUpCount(PowerUpType type) const {
    return PowerUpsInventory::IsPowerUpForAllCharacters(type) ? 0 : m_powerUps.GetPowerUpValue(type);
}

void CharacterSaveData::SetPowerUpCount(PowerUpType type, int count) {
    if (!PowerUpsInventory::IsPowerUpForAllCharacters(type)) m_powerUps.SetPowerUpValue(type, count);
}

int CharacterSaveData::GetPowerUpLevel(PowerUpType type) const {
    if (!PowerUpsInventory::CanPowerUpBeUpgraded(type)) return 0;
    const int level = PowerUpsInventory::GetMinimumPowerUpLevel(type, CharacterID) + m_upgrades.GetPowerUpValue(type);
    return std::min(level, PowerUpsInventory::GetMaximumPowerUpLevel(type, CharacterID));
}

void CharacterSaveData::IncreasePowerUpLevel(PowerUpType type, int increase) {
    if (increase < 1 || !PowerUpsInventory::CanPowerUpBeUpgraded(type)) return;
    m_upgrades.SetPowerUpValue(type, TruncateToInt(double(m_upgrades.GetPowerUpValue(type)) + increase));
}

bool CharacterSaveData::AreValuesDefault() const {
    return !m_bitflags.IsAnySet() && !m_powerUps.HasDataStored() && !m_upgrades.HasDataStored() && m_cards < 1;
}
