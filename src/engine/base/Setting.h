#pragma once
#include "engine/base/Result.h"
#include "engine/base/Shape.h"
#include <span>

namespace engine {

class SettingBase {
public:
    SettingBase(const SettingBase&) = delete;

    static Result<> SetByName(std::string_view name, std::string_view text);
    static std::span<SettingBase* const> All(); // sorted by name
    static void ResetAll();
    // Takes the setting out of the program's options, so that it keeps its default. For distribution builds.
    void Withdraw();
    bool IsOffered() const;

    std::string_view Name() const { return m_name; }
    std::string_view Help() const { return m_help; }

protected:
    SettingBase(std::string_view name, std::string_view help, const Shape& shape, void* value, const void* byDefault);

private:
    std::string_view m_name, m_help;
    const Shape& m_shape;
    void* m_value;
    const void* m_default;
};

// A setting of the program, which `--set NAME=VALUE` and tests can change. Declare it as a variable in a source file:
//   Setting<int> startZone("zone", 0, "the zone that the track scene shows");
// On the command line, separate the parts of vectors and lists with commas. Every test starts with the defaults.
template <class T> class Setting : public SettingBase {
public:
    Setting(std::string_view name, T byDefault, std::string_view help)
        : SettingBase(name, help, ShapeOf<T>(), &m_value, &m_default), m_value(byDefault),
          m_default(std::move(byDefault)) {}

    const T& operator()() const { return m_value; }
    void Set(T value) { m_value = std::move(value); }

private:
    T m_value;
    const T m_default;
};

}
