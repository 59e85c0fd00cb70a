#include "progress/powerups/PowerUpValues.h"
#include "core/logging/QVOutput.h"

int PowerUpValues::GetPowerUpValue(PowerUpType type) const {
    const auto entry = m_powerUpValues.find(type);
    return entry == m_powerUpValues.end() ? 0 : entry->second;
}

void PowerUpValues::SetPowerUpValue(PowerUpType type, int value) {
    if (type == PowerUpType::None) return;
    if (int(type) < 0 || int(type) > MaxPowerUpType) {
        QVOutput::LogError("Value of powerUp {} is out of available bytes boundary.", ToText(type));
        return;
    }
    if (value < 1) m_powerUpValues.erase(type);
    else m_powerUpValues[type] = std::min(value, MaxPowerUpValue);
}

void PowerUpValues::OnBeforeWriting() {
    m_data.clear();
    for (const auto& [type, value] : m_powerUpValues)
        m_data.push_back(std::uint32_t(type) | std::uint32_t(value) << MaxPowerUpTypeBits);
}

void PowerUpValues::OnAfterReading() {
    Clear();
    for (const std::uint32_t word : m_data) {
        const auto type = PowerUpType(word & MaxPowerUpType);
        if (!NameOf(type).empty()) m_powerUpValues[type] = int(word >> MaxPowerUpTypeBits);
    }
}
