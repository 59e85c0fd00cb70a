/*
 * Converts the texts of a loaded save to typed values. The getters for numbers and dates pass the
 * result of TextOf straight to a parser, so a missing property, seen as an empty text, and an
 * unreadable one end in the same default. Nothing is cached: each call looks up and parses again.
 */
#include "common/saves/ActiveProperties.h"
#include "common/saves/PropertyStore.h"
#include "common/time/Utilities.h"

// Returns 0 or 1. The lookup uses a lower-case checksum, so it also finds other spellings: with
// "Coins" stored, "coins" exists but is counted as 0 here.
int ActiveProperties::GetPropertyCount(std::string_view exactName) const {
    const PropertyList::Property* property = GetProperty(exactName);
    return property && property->name == exactName;
}

// The default replaces only a missing property; one that is present with an empty text returns
// that empty text.
std::string ActiveProperties::GetStringWithDefault(std::string_view name, std::string_view byDefault) const {
    const PropertyList::Property* property = GetProperty(name);
    return property ? property->value : std::string(byDefault);
}

int ActiveProperties::GetIntWithDefault(std::string_view name, int byDefault) const {
    return ParseNumber<int>(TextOf(name)).value_or(byDefault);
}

std::int64_t ActiveProperties::GetLong(std::string_view name) const {
    return ParseNumber<std::int64_t>(TextOf(name)).value_or(0);
}

// A parsed infinity or NaN is replaced by the default too, because it would spread through later
// calculations.
float ActiveProperties::GetFloatWithDefault(std::string_view name, float byDefault) const {
    const std::optional<float> number = ParseNumber<float>(TextOf(name));
    return number && std::isfinite(*number) ? *number : byDefault;
}

double ActiveProperties::GetDouble(std::string_view name) const {
    const std::optional<double> number = ParseNumber<double>(TextOf(name));
    return number && std::isfinite(*number) ? *number : 0;
}

bool ActiveProperties::GetBool(std::string_view name) const { return ParseNumber<bool>(TextOf(name)).value_or(false); }

DateTime ActiveProperties::GetDateTime(std::string_view name) const {
    return TryGetDateTime(name).value_or(Utilities::ZeroDate());
}

// Use this instead of GetDateTime where a missing date must be told from the earliest one.
std::optional<DateTime> ActiveProperties::TryGetDateTime(std::string_view name) const {
    return Utilities::DateTimeFromString(TextOf(name));
}

std::string ActiveProperties::MetadataString() const {
    return fmt::format("Origin: {}, Fresh Game: {}, Data ever got from cloud: {}, Number of elements: {}",
                       NameOf(dataOrigin), ToText(freshSavegame), ToText(PropertyStore::GotRemoteDataInSession()),
                       properties.size());
}

// The view refers to the text inside the property list, so it must be used before the list
// changes. Both branches need to yield views: an std::string() in the second one would make the
// result a temporary copy and leave the view dangling.
std::string_view ActiveProperties::TextOf(std::string_view name) const {
    const PropertyList::Property* property = GetProperty(name);
    return property ? property->value : std::string_view();
}
