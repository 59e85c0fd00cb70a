/*
 * Keeps pointers to the settings in one list sorted by name, and changes their values through
 * their Shape without knowing their types. Constructing a setting enters it in the list. SetByName
 * looks up the name there, turns the text into Authored data and lets a Loader write the value;
 * ResetAll copies the defaults back.
 */
#include "engine/base/Setting.h"
#include "engine/base/Loader.h"
#include "engine/text/Strings.h"
#include <algorithm>

namespace engine {

// Settings in different source files are constructed in no fixed order, so the list is made at its
// first use.
static std::vector<SettingBase*>& Registered() {
    static std::vector<SettingBase*> settings;
    return settings;
}

// Only keeps the two addresses: Setting<T> constructs its value and default after this base.
SettingBase::SettingBase(std::string_view name, std::string_view help, const Shape& shape, void* value,
                         const void* byDefault)
    : m_name(name), m_help(help), m_shape(shape), m_value(value), m_default(byDefault) {
    Registered().insert(std::ranges::upper_bound(Registered(), name, {}, &SettingBase::m_name), this);
}

std::span<SettingBase* const> SettingBase::All() { return Registered(); }

void SettingBase::Withdraw() { std::erase(Registered(), this); }
bool SettingBase::IsOffered() const { return std::ranges::find(Registered(), this) != Registered().end(); }

void SettingBase::ResetAll() {
    for (SettingBase* setting : Registered()) setting->m_shape.copy(setting->m_value, setting->m_default);
}

Result<> SettingBase::SetByName(std::string_view name, std::string_view text) {
    Loader loader;
    const auto found = std::ranges::find(Registered(), name, &SettingBase::m_name);
    if (found == Registered().end()) {
        std::vector<std::string_view> known;
        for (const SettingBase* setting : Registered()) known.push_back(setting->m_name);
        loader.Unknown({}, "setting", name, known);
        return loader.Outcome();
    }

    const Shape& shape = (*found)->m_shape;
    Authored data = Authored::Text(std::string(text), std::string(name));
    // For a vector, "1,2,3" becomes three items; for a colour, "#FF0000" has no comma and stays
    // one text.
    if (shape.kind == Shape::Kind::List || (shape.kind == Shape::Kind::Floats && text.contains(','))) {
        data = Authored::List({}, data.name);
        for (const std::string& part : Split(text, ',', EmptyParts::Drop))
            data.items.push_back(Authored::Text(std::string(Trimmed(part)), data.name));
    }
    loader.Load((*found)->m_value, shape, data);
    return loader.Outcome();
}

}
