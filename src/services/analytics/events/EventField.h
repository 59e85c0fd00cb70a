#pragma once
#include <cstdint>
#include <string>
#include <string_view>
#include <variant>

// One key of an analytics event, and the source of its value:
//   {"reason", Given::Text}                                  passed by the caller
//   {"score", [] { return ScoreTracker::CurrentScore(); }}   read when the event is created
//   Late({"age", [] { return ...; }})                        read later, because the value may still be unknown
struct EventField {
    enum class Given { Text, Whole, Real, Flag };
    // In the same order as Given, because the code converts a Value's index() to a Given.
    using Value = std::variant<std::string_view, std::int64_t, double, bool>;

    constexpr EventField(std::string_view key, Given type) : key(key), type(type) {}
    template <class Read>
    constexpr EventField(std::string_view key, Read)
        : key(key), read([](std::string& json) { Append(json, Read()()); }) {}

    static void Append(std::string& json, const Value& value);

    std::string_view key;
    // Appends the field's value to `json`. Null if the caller of Payload::Create supplies the value.
    void (*read)(std::string& json) = nullptr;
    Given type{};
    bool late = false;
};

constexpr EventField Late(EventField field) {
    field.late = true;
    return field;
}
