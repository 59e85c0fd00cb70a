#pragma once
#include "core/logging/console/QVLogHandlerSetting.h"
#include "core/systems/ISystem.h"
#include <atomic>

namespace Quovell {

// Captures what any thread logs while it is enabled, and exports it to files in the data folder. A system.
class QVLogHandler : public Component, public ISystem {
public:
    static constexpr int BytesPerMB = 1'000'000, AverageLogMessagesPerMB = 1000, DefaultLogSizeInMB = 10;

    ~QVLogHandler() override;

    std::span<const QVLogMessage> LogMessages() const { return m_logMessages; } // since the last flush
    Listeners<const QVLogMessage&>& OnLogMessageReceived() { return m_onLogMessageReceived; }
    int GetEstimatedLogMessagesCount() const;

    // One file for each format, named after the time: "12-20-2026_1-05-09PM.txt", with a number if that is taken.
    void LogExport();
    void LogFlush();
    void EnableExclusionList(std::string_view name, bool enabled);
    // On any thread. The line is listed in the next step.
    void LogMessageReceiveThreaded(const LogLine& line);

protected:
    void OnCreate() override;
    void OnEnable() override;
    void OnUpdate() override;
    void OnDisable() override;
    void OnDestroy() override;
    void OnPause(bool) override { ExportAt(ExportStages::OnApplicationPause); }
    void OnQuit() override { ExportAt(ExportStages::OnApplicationQuit); }

private:
    struct Queued {
        QVLogMessage message;
        Queued* earlier;
    };
    struct Exclusion {
        ExclusionList list;
        std::atomic<bool> enabled = list.m_enabled;
    };

    bool IsExcluded(std::string_view message) const;
    std::vector<QVLogMessage> TakeQueued();
    void ListQueued();
    void ExportAt(ExportStages stage);

    Ref<QVLogHandlerSettingScriptableObject> m_settingsAsset; // authored; may be left out

    // Other threads read these two, and add to the queue, which is a stack without a lock.
    QVLogHandlerSetting m_currentSetting;
    std::deque<Exclusion> m_exclusionLists;
    std::atomic<Queued*> m_logQueue = nullptr; // owned

    std::vector<QVLogMessage> m_logMessages;
    std::int64_t m_currentLogByteSize = 0;
    Listeners<const QVLogMessage&> m_onLogMessageReceived;

    DESCRIBE(QVLogHandler, Component, m_settingsAsset, LogExport, LogFlush)
};

}

using Quovell::QVLogHandler;
