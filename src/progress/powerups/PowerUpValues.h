#pragma once
#include "common/messages/PowerUpType.h"
#include "core/Engine.h"

// Holds a count or a level for each type of power-up. Saved as integers: the low nine bits are the type, the others the
// value.
class PowerUpValues {
public:
    static constexpr int MaxPowerUpTypeBits = 9;
    static constexpr int MaxPowerUpType = (1 << MaxPowerUpTypeBits) - 1;
    static constexpr int MaxPowerUpValue = 0x7FFFFF;

    int GetPowerUpValue(PowerUpType type) const;
    // Removes the entry if `value` is below 1. Limits `value` to MaxPowerUpValue.
    void SetPowerUpValue(PowerUpType type, int value);
    bool HasDataStored() const { return !m_powerUpValues.empty(); }
    void Clear() { m_powerUpValues.clear(); }

    // Packs each power-up type and its value into one integer for the save. Called by JSONRecord.
    void OnBeforeWriting();
    void OnAfterReading();

private:
    std::vector<std::uint32_t> m_data;
    std::map<PowerUpType, int> m_powerUpValues;

    DESCRIBE(PowerUpValues, void, m_data)
};
