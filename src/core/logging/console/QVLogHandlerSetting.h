#pragma once
#include "core/logging/console/QVLogMessage.h"

namespace Quovell {

FLAG_ENUMERATION(ExportFormats, Txt = 2, Json = 4, Markdown = 8, All = 14)
FLAG_ENUMERATION(ExportStages, OnApplicationQuit = 2, OnApplicationPause = 4)

// Lines that contain one of its fragments are not captured.
struct ExclusionList {
    std::string Name;
    std::vector<std::string> Exclusions;
    bool m_enabled = true;

    DESCRIBE(ExclusionList, void, Name, Exclusions, m_enabled)
};

// What is captured on one platform, and how it is exported. As it starts out it captures nothing.
struct QVLogHandlerSetting {
    std::string m_platform;
    std::string m_exportPath = "Logs"; // in the data folder
    ExportFormats m_logExportFormat = ExportFormats::Txt;
    SupportedLogTypes m_logTypeSupported{}, m_stackTraceExtractionPerLogType{};
    int m_maxLogSizeInMB = 0; // at this size the log is exported and emptied; 0 for never
    ExportStages m_logExportStage = ExportStages::OnApplicationQuit;

    DESCRIBE(QVLogHandlerSetting, void, m_platform, m_exportPath, m_logExportFormat, m_logTypeSupported,
             m_stackTraceExtractionPerLogType, m_maxLogSizeInMB, m_logExportStage)
};

class QVLogHandlerSettingScriptableObject : public Asset {
public:
    const QVLogHandlerSetting* GetPlatformSetting() const; // the first for this platform, if any
    std::span<const ExclusionList> LogExclusionList() const { return m_logExclusionList; }

private:
    std::vector<QVLogHandlerSetting> m_platformSettings;
    std::vector<ExclusionList> m_logExclusionList;

    DESCRIBE(QVLogHandlerSettingScriptableObject, Asset, m_platformSettings, m_logExclusionList)
};

}
