#pragma once
#include "common/messages/Enumerations.h"
#include "core/Engine.h"

// A count or a level for each type of power-up. It is saved as one word a type: the type in the low nine bits, the
// value above them.
class PowerUpValues {
public:
    static constexpr int MaxPowerUpTypeBits = 9;
    static constexpr int MaxPowerUpType = (1 << MaxPowerUpTypeBits) - 1;
    static constexpr int MaxPowerUpValue = 0x7FFFFF;

    int GetPowerUpValue(PowerUpType type) const;
    // Below 1 the entry goes; above the maximum it holds the maximum.
    void SetPowerUpValue(PowerUpType type, int value);
    bool HasDataStored() const { return !m_powerUpValues.empty(); }
    void Clear() { m_powerUpValues.clear(); }

    // For JSONRecord.
    void OnBeforeWriting();
    void OnAfterReading();

private:
    std::vector<std::uint32_t> m_data;
    std::map<PowerUpType, int> m_powerUpValues;

    DESCRIBE(PowerUpValues, void, m_data)
};
