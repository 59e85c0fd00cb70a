/*
 * Finds the log settings of the active platform by comparing identifiers regardless of case. The
 * result points into the asset's own list, so it mustn't outlive that list.
 */
#include "core/logging/console/QVLogHandlerSetting.h"
#include "core/platform/PlatformUtils.h"
#include "engine/text/Unicode.h"

namespace Quovell {

REGISTER_TYPE(QVLogHandlerSettingScriptableObject);

const QVLogHandlerSetting* QVLogHandlerSettingScriptableObject::GetPlatformSetting() const {
    for (const QVLogHandlerSetting& setting : m_platformSettings)
        if (EqualIgnoringCase(setting.m_platform, PlatformUtils::GetActivePlatformIdentifier())) return &setting;
    return nullptr;
}

}
