#include "shell/device/QualityLevels.h"
#include "engine/device/Screen.h"

REGISTER_TYPE(QualityLevels);

void QualityLevels::SetQualityLevel() {
    const auto fitting = std::ranges::find_if(m_qualityLevels, &SupportedDevices::Support::CoversThisDevice);
    Screen::SetQualityLevel(std::min(int(fitting - m_qualityLevels.begin()), int(m_qualityLevels.size()) - 1));
}
