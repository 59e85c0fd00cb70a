#pragma once
#include "core/Engine.h"
#include "engine/text/Date.h"

// Helpers for requests to Game Center's native code. The answer to a request consists of events that carry the tag of
// the request.
namespace Quovell::GameCenter {

inline constexpr std::string_view Separator = "|";

template <class... Values> using Event = Listeners<int /*tag*/, Values...>;
// A function that is called at the end of a request. Can be empty if the caller doesn't need the result.
template <class... Values> using Completion = std::function<void(bool success, Values...)>;

// Waits until Game Center has completed one request, for example to load a leaderboard. Create a Request in a routine
// and co_await it there. Its destructor removes its event listeners.
class Request : public Tracked {
public:
    explicit Request(Event<bool>& completed);

    int Tag() const { return m_tag; }
    bool Done() const { return m_success.has_value(); }
    bool Succeeded() const { return m_success.value_or(false); }

    template <class... Values> void On(Event<Values...>& event, auto handler) {
        event.Add(*this, [this, handler](int tag, Values... values) {
            if (tag == m_tag) handler(values...);
        });
    }
    template <class Value> void Keep(Event<Value>& event, auto& last) {
        On(event, [&last](Value value) { last = value; });
    }
    template <class Item> void Collect(Event<>& started, Event<const Item&>& event, std::vector<Item>& items) {
        On(started, [&items] { items.clear(); });
        On(event, [&items](const Item& item) { items.push_back(item); });
    }

private:
    const int m_tag;
    std::optional<bool> m_success;
};

template <class... Parameters, class... Values>
void Complete(const std::function<void(Parameters...)>& completion, Values&&... values) {
    if (completion) completion(std::forward<Values>(values)...);
}

// Splits a text at each "|". Returns nothing unless there are exactly `count` fields. Fields may be empty.
std::optional<std::vector<std::string>> Fields(std::string_view text, std::size_t count);
// Parses an ISO 8601 date, with or without fractions of a second. A date with a time zone is converted to UTC.
std::optional<DateTime> ReadDate(std::string_view text);
std::string WriteDate(DateTime date);

// Logs an error of the form "<who> - <complaint> on platform 'Android'."
void LogUnsupported(std::string_view who, std::string_view complaint);

}
