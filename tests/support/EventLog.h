#pragma once
#include "common/events/EventDispatch.h"

// Records the named events and load notifications that are raised in the current world while this object exists.
class EventLog : public Tracked {
public:
    struct Entry {
        double time;
        std::string name;
        std::vector<std::string> arguments;
    };

    EventLog() { EventDispatch::OnRaised().Add(Bind<&EventLog::Record>(this)); }

    const std::vector<Entry>& Entries() const { return m_entries; }
    int Count(std::string_view name) const { return int(std::ranges::count(m_entries, name, &Entry::name)); }
    bool Has(std::string_view name) const { return Count(name) > 0; }
    // Returns events with their arguments, as in "StartGameState Menu": those with the given names, or all.
    std::vector<std::string> Lines(const std::set<std::string>& names = {}) const {
        std::vector<std::string> lines;
        for (const Entry& entry : m_entries) {
            if (!names.empty() && !names.contains(entry.name)) continue;
            std::string& line = lines.emplace_back(entry.name);
            for (const std::string& argument : entry.arguments) line += " " + argument;
        }
        return lines;
    }
    void Clear() { m_entries.clear(); }

private:
    void Record(std::string_view name, EventArguments arguments) {
        m_entries.push_back({Clock::Time(), std::string(name), {}});
        for (const EventArgument& argument : arguments) m_entries.back().arguments.push_back(argument.ToText());
    }

    std::vector<Entry> m_entries;
};
