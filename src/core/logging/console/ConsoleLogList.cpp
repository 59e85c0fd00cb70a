/*
 * Keeps the displayed list in step with the lists for each severity. Entries are shared pointers,
 * so a count that changes in one list shows in the others. Add extends the displayed list
 * directly, while the other changes go through Rebuild.
 */
#include "core/logging/console/ConsoleLogList.h"

namespace Quovell {

// Stamps start at 1 and follow the order of the calls. Rebuild relies on them to restore this
// order across severities.
ConsoleLogList::Entry ConsoleLogList::Wrap(const QVLogMessage& message) {
    return std::make_shared<ConsoleLogMessage>(message, ++m_lastIdStamp);
}

void ConsoleLogList::Add(Entry entry) {
    const Severity severity = entry->LogMessage.Type;
    m_logMessagesPerType[int(severity)].push_back(entry);
    if (Includes(m_logTypeToDisplay, severity)) m_currentSortedFilteredLogMessageList.push_back(std::move(entry));
}

void ConsoleLogList::Clear(SupportedLogTypes types) {
    for (const LogType& type : logTypes)
        if (HasFlag(types, type.flag)) m_logMessagesPerType[int(type.severity)].clear();
    // The ignored texts are kept, so their repetitions are still counted after clearing.
    Rebuild();
}

void ConsoleLogList::Display(SupportedLogTypes types) {
    m_logTypeToDisplay = types;
    Rebuild();
}

void ConsoleLogList::Ignore(Entry entry) {
    m_dynamicLogExclusionList.push_back(entry);
    const auto isRepetition = [&](const Entry& other) {
        return other != entry && other->LogMessage.Message == entry->LogMessage.Message;
    };
    // Counts the entry itself plus the repetitions removed: with two others of the same text, it
    // adds 3.
    entry->NumberOfTimesLogged +=
        1 + int(std::erase_if(m_logMessagesPerType[int(entry->LogMessage.Type)], isRepetition));
    Rebuild();
}

ConsoleLogList::Entry ConsoleLogList::FindIgnored(std::string_view text) const {
    for (const Entry& entry : m_dynamicLogExclusionList)
        if (entry->LogMessage.Message == text) return entry;
    return {};
}

void ConsoleLogList::Rebuild() {
    m_selected = nullptr;
    std::vector<Entry>& displayed = m_currentSortedFilteredLogMessageList;
    displayed.clear();
    for (const LogType& type : logTypes) {
        if (!HasFlag(m_logTypeToDisplay, type.flag)) continue;
        const std::vector<Entry>& own = m_logMessagesPerType[int(type.severity)];
        const auto added = displayed.insert(displayed.end(), own.begin(), own.end());
        // Both parts are already sorted by stamp, so a merge is enough: 1, 4 and 2, 3 become 1, 2,
        // 3, 4.
        std::ranges::inplace_merge(displayed, added, {}, &ConsoleLogMessage::IdStamp);
    }
}

}
