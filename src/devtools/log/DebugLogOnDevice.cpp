#include "devtools/log/DebugLogOnDevice.h"
#include "engine/text/Date.h"

void DebugLogOnDevice::Add(std::string_view prefix, const Value& message) {
    std::deque<Entry>& contents = Shared<DebugLogOnDevice>().m_contents;
    contents.emplace_front(std::string(prefix) + ToText(DateTime::LocalNow(), DateForms::logPreciseTime),
                           message.ToText());
    if (contents.size() > MaxEntries) contents.pop_back();
}

std::deque<DebugLogOnDevice::Entry> DebugLogOnDevice::GetLogList() {
    const std::deque<Entry>& contents = Shared<DebugLogOnDevice>().m_contents;
    if (!contents.empty()) return contents;
    return {{"Tip", "[7777CC]Log messages will appear here only on development builds and only if code logs to the "
                    "DebugLogOnDevice class.[-]"}};
}

std::string DebugLogOnDevice::GetMultilineLogString() {
    std::string text;
    for (const auto& [time, message] : Shared<DebugLogOnDevice>().m_contents)
        text += fmt::format("{}: {}\n", time, message);
    return text;
}
