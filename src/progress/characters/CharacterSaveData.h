#pragma once
#include "core/collections/BitFlags32.h"
#include "progress/powerups/PowerUpValues.h"

// The player's data for one character: whether it is unlocked, its cards and its power-ups. The
// CharacterSaveDataManager owns these records and saves each as JSON.
class CharacterSaveData {
public:
    static constexpr int BitflagIndexUnlocked = 0;

    bool GetUnlockState() const { return m_bitflags.IsIndexSet(BitflagIndexUnlocked); }
    void SetUnlockState(bool unlocked) { m_bitflags.SetIndex(BitflagIndexUnlocked, unlocked); }
    int GetCardsCollected() const { return m_cards; }
    void SetsCardsCollected(int total) { m_cards = std::max(total, 0); }

    // Returns 0 for a power-up that all characters share. The PowerUpsInventory holds the count of those.
    int GetPowerUpCount(PowerUpType type) const;
    void SetPowerUpCount(PowerUpType type, int count);
    // Returns the level, limited to the range that the tuning data allows for this character.
    int GetPowerUpLevel(PowerUpType type) const;
    void IncreasePowerUpLevel(PowerUpType type, int increase);

    bool AreValuesDefault() const;

    // Copies the flags to m_flags, which is saved. Called by JSONRecord.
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
