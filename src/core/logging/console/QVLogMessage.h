/*
 * Defines a captured message and the table that ties a severity to its flag, name and style.
 * Includes finds the flag through LogType::Of and tests it against a set.
 */
#pragma once
#include "core/Engine.h"

namespace Quovell {

// Each type has its own bit. AllLogTypes is their sum, 2 + 4 + 8 + 16 + 32 = 62, and must grow
// with them.
FLAG_ENUMERATION(SupportedLogTypes, Log = 2, Warning = 4, Error = 8, Assert = 16, Exception = 32)
inline constexpr SupportedLogTypes AllLogTypes{62};

struct QVLogMessage {
    bool HasStackTrace() const { return !StackTrace.empty(); }

    Severity Type = Severity::Log;
    std::string Message, StackTrace;

    DESCRIBE(QVLogMessage, void, Type, Message, StackTrace)
};

struct LogType {
    static const LogType& Of(Severity severity);

    Severity severity;
    SupportedLogTypes flag;
    std::string_view name, cssStyle;
};
// All types of messages, in the order in which the log window shows them.
inline constexpr LogType logTypes[] = {
    {Severity::Log, SupportedLogTypes::Log, "Log", "font-weight:bold"},
    {Severity::Warning, SupportedLogTypes::Warning, "Warning", "color:orange; font-weight:bold"},
    {Severity::Error, SupportedLogTypes::Error, "Error", "color:red; font-weight:bold"},
    {Severity::Assert, SupportedLogTypes::Assert, "Assert", "color:red; font-weight:bold"},
    {Severity::Exception, SupportedLogTypes::Exception, "Exception", "color:darkcyan; font-weight:bold"},
};
inline const LogType& LogType::Of(Severity severity) {
    // Needs an entry for the severity in logTypes: otherwise find returns the end, which must not
    // be dereferenced.
    return *std::ranges::find(logTypes, severity, &LogType::severity);
}

inline bool Includes(SupportedLogTypes types, Severity severity) { return HasFlag(types, LogType::Of(severity).flag); }

}
