#pragma once
#include "core/collections/BitFlags32.h"
#include "progress/powerups/PowerUpValues.h"

// What the player has of one character. The CharacterSaveDataManager owns the records, and saves each as JSON.
class CharacterSaveData {
public:
    static constexpr int BitflagIndexUnlocked = 0;

    bool GetUnlockState() const { return m_bitflags.IsIndexSet(BitflagIndexUnlocked); }
    void SetUnlockState(bool unlocked) { m_bitflags.SetIndex(BitflagIndexUnlocked, unlocked); }
    int GetCardsCollected() const { return m_cards; }
    void SetsCardsCollected(int total) { m_cards = std::max(total, 0); }

    // Power-ups that all characters share are not counted here.
    int GetPowerUpCount(PowerUpType type) const;
    void SetPowerUpCount(PowerUpType type, int count);
    // Between the character's first and highest level, as the tuning has them now.
    int GetPowerUpLevel(PowerUpType type) const;
    int GetLevelsBought(PowerUpType type) const { return m_upgrades.GetPowerUpValue(type); } // above the first
    void IncreasePowerUpLevel(PowerUpType type, int increase);

    bool AreValuesDefault() const;

    // For JSONRecord.
    void OnBeforeWriting() { m_flags = m_bitflags.ToInt(); }
    void OnAfterReading() { m_bitflags = m_flags; }

    std::string CharacterID;

private:
    int m_flags = 0;
    PowerUpValues m_powerUps;
    PowerUpValues m_upgrades;
    int m_cards = 0;

    BitFlags32 m_bitflags;

    DESCRIBE(CharacterSaveData, void, m_flags, m_powerUps, m_upgrades, m_cards)
};
