#pragma once
#include "core/events/FastAction.h"
#include "core/logging/QVOutput.h"

namespace Quovell {

// Marks a class as a category of the log, which developers switch on and off. Its source file lists it:
//   const LogCategory<AssetManager> logCategory;
class IConditionalLogger {
public:
    virtual ~IConditionalLogger() = default;

    // In development builds, while the category of the object's actual class is on: "AssetManager - message".
    void ConditionalLog(std::string_view message, const LogStyle& style = {}) const {
        ConditionalLog(true, message, style);
    }
    void ConditionalLog(std::same_as<bool> auto condition, std::string_view message, const LogStyle& style = {}) const {
        if (condition && QVDebug::IsDevelopmentBuild()) Write(message, style);
    }
    template <class First, class... Rest>
    void ConditionalLog(QVOutput::Format<First, Rest...> format, const First& first, const Rest&... rest) const {
        if (QVDebug::IsDevelopmentBuild()) Write(fmt::vformat(format, fmt::make_format_args(first, rest...)), {});
    }

private:
    void Write(std::string_view message, const LogStyle& style) const;
};

// The switches of the log's categories, which go by their classes' full names and are kept in the preferences.
// Outside development builds there are none.
class ConditionalOutput {
public:
    static const std::map<std::string, bool, std::less<>>& ConditionalLoggerLookup();
    static FastAction<>& OnConditionalLoggerToggled();

    // Without a state it flips the present one.
    static void ToggleLog(const std::string& category, std::optional<bool> enabled = {});
    template <class T> static void ToggleLog(std::optional<bool> enabled = {}) { ToggleLog(FullName<T>(), enabled); }

    // Runs when the program starts: finds the settings, reads the switches, writes the lines that were waiting.
    static void Initialise();
    static void InitialiseSettings();

private:
    friend class IConditionalLogger;
    template <class> friend struct LogCategory;
    static void Declare(std::string category);
    static void InitialiseLoggerLookup();
    static void DumpLogQueue();
    static void ConditionalLogInternal(const std::string& category, std::string_view message, const LogStyle& style);
};

template <class T> struct LogCategory {
    static_assert(std::is_base_of_v<IConditionalLogger, T>);
    LogCategory() { ConditionalOutput::Declare(FullName<T>()); }
};

}

using Quovell::ConditionalOutput;
using Quovell::IConditionalLogger;
using Quovell::LogCategory;
