#pragma once
#include "core/Engine.h"

// A short separate log, for a developer who wants to see only a few lines. DebugLogOnDeviceUI shows it.
class DebugLogOnDevice {
public:
    static constexpr std::size_t MaxEntries = 100;
    using Entry = std::pair<std::string, std::string>; // time and message

    static void LogMessage(const Value& message) { Add("", message); }
    static void LogWarning(const Value& message) { Add("(W): ", message); }
    static void LogError(const Value& message) { Add("(!)_ERROR_: ", message); }
    static void ClearLog() { Shared<DebugLogOnDevice>().m_contents.clear(); }

    // Lists the newest entry first. If the log is empty, returns one entry that explains how to write to the log.
    static std::deque<Entry> GetLogList();
    static std::string GetMultilineLogString();

private:
    static void Add(std::string_view prefix, const Value& message);

    std::deque<Entry> m_contents;
};
