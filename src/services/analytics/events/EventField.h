#pragma once
#include <cstdint>
#include <string>
#include <string_view>
#include <variant>

// One key of an analytics event, and where its value comes from:
//   {"reason", Given::Text}                                  the next of the values that the reporter gives
//   {"score", [] { return ScoreTracker::CurrentScore(); }}   the game, at the moment of the report
//   Late({"age", [] { return ...; }})                        the game, when the event's wait is over
struct EventField {
    enum class Given { Text, Whole, Real, Flag };
    using Value = std::variant<std::string_view, std::int64_t, double, bool>; // in the same order

    constexpr EventField(std::string_view key, Given type) : key(key), type(type) {}
    template <class Read>
    constexpr EventField(std::string_view key, Read)
        : key(key), read([](std::string& json) { Append(json, Read()()); }) {}

    // As JSON.
    static void Append(std::string& json, const Value& value);

    std::string_view key;
    void (*read)(std::string& json) = nullptr; // none for one that is given
    Given type{};                              // of one that is given
    bool late = false;
};

constexpr EventField Late(EventField field) {
    field.late = true;
    return field;
}
