#pragma once
#include "core/logging/console/QVLogMessage.h"

namespace Quovell {

FLAG_ENUMERATION(ExportFormats, Txt = 2, Json = 4, Markdown = 8, All = 14)
FLAG_ENUMERATION(ExportStages, OnApplicationQuit = 2, OnApplicationPause = 4)

// Log messages that contain one of the `Exclusions` are left out of the log window and of exported log files.
struct ExclusionList {
    std::string Name;
    std::vector<std::string> Exclusions;
    bool m_enabled = true;

    DESCRIBE(ExclusionList, void, Name, Exclusions, m_enabled)
};

// Determines which log messages are captured on one platform, and how they are exported. By default, none are captured.
struct QVLogHandlerSetting {
    std::string m_platform;
    std::string m_exportPath = "Logs"; // in the data folder
    ExportFormats m_logExportFormat = ExportFormats::Txt;
    SupportedLogTypes m_logTypeSupported{}, m_stackTraceExtractionPerLogType{};
    int m_maxLogSizeInMB = 0; // at this size, the log is exported and emptied; 0: never
    ExportStages m_logExportStage = ExportStages::OnApplicationQuit;

    DESCRIBE(QVLogHandlerSetting, void, m_platform, m_exportPath, m_logExportFormat, m_logTypeSupported,
             m_stackTraceExtractionPerLogType, m_maxLogSizeInMB, m_logExportStage)
};

class QVLogHandlerSettingScriptableObject : public Asset {
public:
    const QVLogHandlerSetting* GetPlatformSetting() const; // the first one for this platform, or null
    std::span<const ExclusionList> LogExclusionList() const { return m_logExclusionList; }

private:
    std::vector<QVLogHandlerSetting> m_platformSettings;
    std::vector<ExclusionList> m_logExclusionList;

    DESCRIBE(QVLogHandlerSettingScriptableObject, Asset, m_platformSettings, m_logExclusionList)
};

}
