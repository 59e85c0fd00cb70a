#pragma once
#include "core/logging/console/QVLogHandlerSetting.h"
#include "core/systems/ISystem.h"
#include <atomic>

namespace Quovell {

// While enabled, captures all messages that are logged on any thread. Exports them to files in the data folder.
// Registered as a system.
class QVLogHandler : public Component, public ISystem {
public:
    static constexpr int BytesPerMB = 1'000'000, AverageLogMessagesPerMB = 1000, DefaultLogSizeInMB = 10;

    ~QVLogHandler() override;

    std::span<const QVLogMessage> LogMessages() const { return m_logMessages; } // messages since the last LogFlush
    Listeners<const QVLogMessage&>& OnLogMessageReceived() { return m_onLogMessageReceived; }
    int GetEstimatedLogMessagesCount() const;

    // Writes one file in each selected format, named after the time: "12-20-2026_1-05-09PM.txt". If that name is taken,
    // adds a number.
    void LogExport();
    void LogFlush();
    void EnableExclusionList(std::string_view name, bool enabled);
    // May be called on any thread. The message is added to LogMessages at the next update.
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

    Ref<QVLogHandlerSettingScriptableObject> m_settingsAsset; // optional

    // Don't change m_currentSetting after OnCreate, because other threads read it.
    QVLogHandlerSetting m_currentSetting;
    // After OnCreate, only the atomic field `enabled` of the elements may change, because other threads read the list.
    std::deque<Exclusion> m_exclusionLists;
    std::atomic<Queued*> m_logQueue = nullptr; // lock-free stack to which any thread adds messages; owns its elements

    std::vector<QVLogMessage> m_logMessages;
    std::int64_t m_currentLogByteSize = 0;
    Listeners<const QVLogMessage&> m_onLogMessageReceived;

    DESCRIBE(QVLogHandler, Component, m_settingsAsset, LogExport, LogFlush)
};

}

using Quovell::QVLogHandler;
