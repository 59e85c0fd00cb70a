#pragma once
#include "core/logging/console/QVLogMessage.h"

namespace Quovell {

struct ConsoleLogMessage {
    QVLogMessage LogMessage;
    std::int64_t IdStamp = 0;    // increases with each message
    int NumberOfTimesLogged = 0; // how often the message was logged; counted only if its repetitions are hidden
};

// Stores the messages of the log window: one list for each severity, and one list of all displayed messages.
class ConsoleLogList {
public:
    using Entry = std::shared_ptr<ConsoleLogMessage>;

    Entry Wrap(const QVLogMessage& message);
    void Add(Entry entry);
    void Clear(SupportedLogTypes types);
    int Count(Severity severity) const { return int(m_logMessagesPerType[int(severity)].size()); }

    std::span<const Entry> Displayed() const { return m_currentSortedFilteredLogMessageList; }
    SupportedLogTypes DisplayedTypes() const { return m_logTypeToDisplay; }
    void Display(SupportedLogTypes types);
    // The selected row, or null. Filtering, clearing and ignoring messages end the selection.
    Entry Selected() const { return m_selected; }
    void Select(Entry entry) { m_selected = std::move(entry); }

    // Removes all other messages with the same severity and text as `entry`. From now on, messages with this text are
    // only counted, in `entry`.
    void Ignore(Entry entry);
    Entry FindIgnored(std::string_view text) const;

private:
    void Rebuild();

    std::array<std::vector<Entry>, std::size(logTypes)> m_logMessagesPerType;
    std::vector<Entry> m_currentSortedFilteredLogMessageList, m_dynamicLogExclusionList;
    Entry m_selected;
    SupportedLogTypes m_logTypeToDisplay = AllLogTypes;
    std::int64_t m_lastIdStamp = 0;
};

}
