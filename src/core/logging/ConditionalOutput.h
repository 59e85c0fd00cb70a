#pragma once
#include "core/events/FastAction.h"
#include "core/logging/QVOutput.h"

namespace Quovell {

// Base of classes with their own category in the log. Each of these classes must declare its category in its source
// file:
//   const LogCategory<AssetManager> logCategory;
class IConditionalLogger {
public:
    virtual ~IConditionalLogger() = default;

    // Logs the message after the name of the object's class: "AssetManager - message". Works in development builds
    // only, and only while the category of this class is switched on.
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

// Switches log categories on and off, and stores their states in the Preferences. A category is the full name of a
// class that derives from IConditionalLogger.
class ConditionalOutput {
public:
    static const std::map<std::string, bool, std::less<>>& ConditionalLoggerLookup();
    static FastAction<>& OnConditionalLoggerToggled();

    // Without `enabled`, switches the category on if it is off, and the other way round.
    static void ToggleLog(const std::string& category, std::optional<bool> enabled = {});
    template <class T> static void ToggleLog(std::optional<bool> enabled = {}) { ToggleLog(FullName<T>(), enabled); }

    // Called at program start. Creates the ConditionalOutputSettings and reads the states of all categories. Then
    // writes the messages that other code has logged before this call.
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
    // `name` is the key in the Preferences. In it, a nested class follows its outer class after a plus sign.
    explicit LogCategory(std::string name = FullName<T>()) { ConditionalOutput::Declare(std::move(name)); }
};

}

using Quovell::ConditionalOutput;
using Quovell::IConditionalLogger;
using Quovell::LogCategory;
