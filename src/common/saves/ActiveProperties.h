#pragma once
#include "common/saves/PropertyList.h"
#include "engine/text/Date.h"

ENUMERATION(ActivePropertiesOrigin, Local, Remote)

// A loaded save, from which systems read their properties when "OnGameDataLoaded" is sent:
//   void Event_OnGameDataLoaded(const ActiveProperties& properties);
// If a property is missing, or its text is not of the requested type, the default is returned.
class ActiveProperties {
public:
    const PropertyList::Property* GetProperty(std::string_view name) const { return properties.Find(name); }
    bool DoesPropertyExist(std::string_view name) const { return GetProperty(name); }
    int GetPropertyCount() const { return int(properties.size()); }
    int GetPropertyCount(std::string_view exactName) const;

    std::string GetString(std::string_view name) const { return GetStringWithDefault(name, {}); }
    std::string GetStringWithDefault(std::string_view name, std::string_view byDefault) const;
    int GetInt(std::string_view name) const { return GetIntWithDefault(name, 0); }
    int GetIntWithDefault(std::string_view name, int byDefault) const;
    std::int64_t GetLong(std::string_view name) const;
    float GetFloat(std::string_view name) const { return GetFloatWithDefault(name, 0); }
    float GetFloatWithDefault(std::string_view name, float byDefault) const;
    double GetDouble(std::string_view name) const;
    bool GetBool(std::string_view name) const;
    DateTime GetDateTime(std::string_view name) const; // the earliest possible date if the property is missing
    std::optional<DateTime> TryGetDateTime(std::string_view name) const;

    std::string MetadataString() const; // describes the origin and the size of the save, for developers

    PropertyList properties;
    ActivePropertiesOrigin dataOrigin = ActivePropertiesOrigin::Local;
    bool freshSavegame = true; // no save was found

private:
    std::string_view TextOf(std::string_view name) const;
};
