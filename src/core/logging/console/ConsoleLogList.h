#pragma once
#include "core/logging/console/QVLogMessage.h"

namespace Quovell {

struct ConsoleLogMessage {
    QVLogMessage LogMessage;
    std::int64_t IdStamp = 0;    // rises with each arrival
    int NumberOfTimesLogged = 0; // of one that is ignored
};

// The lines that the log window holds: by their severity, and those of the displayed severities in the order of
// their arrival.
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

    // From now on lines of the same text are only counted, on this one, and so are those that are there.
    void Ignore(Entry entry);
    Entry FindIgnored(std::string_view text) const;

private:
    void Rebuild();

    std::array<std::vector<Entry>, std::size(logTypes)> m_logMessagesPerType;
    std::vector<Entry> m_currentSortedFilteredLogMessageList, m_dynamicLogExclusionList;
    SupportedLogTypes m_logTypeToDisplay = AllLogTypes;
    std::int64_t m_lastIdStamp = 0;
};

}
