#pragma once
#include "core/Engine.h"
#include "engine/text/Date.h"

// What the wrappers of Game Center share. A request is a routine that draws a tag, calls the native side and waits,
// without a limit, for the events that bear that tag. Records cross over as texts whose fields are parted by "|".
namespace Quovell::GameCenter {

inline constexpr std::string_view Separator = "|";

template <class... Values> using Event = Listeners<int /*tag*/, Values...>;
// Of a request; it may be left out.
template <class... Values> using Completion = std::function<void(bool success, Values...)>;

// A local of the routine that awaits it. What it listens to falls silent with it, also if the routine is stopped.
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

// None unless there are exactly that many; empty ones count.
std::optional<std::vector<std::string>> Fields(std::string_view text, std::size_t count);
// ISO 8601, with or without parts of a second. One that names a zone comes in UTC.
std::optional<DateTime> ReadDate(std::string_view text);
std::string WriteDate(DateTime date);

// Logs the error of a maker that has nothing for this platform.
void LogUnsupported(std::string_view who, std::string_view complaint);

}
