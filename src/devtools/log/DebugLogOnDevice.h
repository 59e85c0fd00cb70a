#pragma once
#include "core/Engine.h"

// A short log of its own, for a developer who wants a few lines apart from all the rest. DebugLogOnDeviceUI shows it.
class DebugLogOnDevice {
public:
    static constexpr std::size_t MaxEntries = 100;
    using Entry = std::pair<std::string, std::string>; // the time, and the text

    static void LogMessage(const Value& message) { Add("", message); }
    static void LogWarning(const Value& message) { Add("(W): ", message); }
    static void LogError(const Value& message) { Add("(!)_ERROR_: ", message); }
    static void ClearLog() { Shared<DebugLogOnDevice>().m_contents.clear(); }

    // The newest first. The list of an empty log holds a tip.
    static std::deque<Entry> GetLogList();
    static std::string GetMultilineLogString();

private:
    static void Add(std::string_view prefix, const Value& message);

    std::deque<Entry> m_contents;
};
