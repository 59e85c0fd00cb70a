#pragma once
#include "core/Engine.h"
#include "core/logging/QVDebug.h"

class LightweightTransform;

namespace Quovell {

// Assertions that are only checked in development builds. If a condition takes long to check, pass a function that
// returns a bool: other builds never call the function.
class QVAssert {
public:
    using Text = std::string_view;
    using Context = Ref<const Object>;

    static void True(const auto& test, Text message, Context context = {}) {
        if (Gives(test, false)) Fail(message, context);
    }
    static void False(const auto& test, Text message, Context context = {}) {
        if (Gives(test, true)) Fail(message, context);
    }
    static void Error(const auto& test, Text message, Context = {}) {
        if (Gives(test, false)) Fail(message);
    }
    static void Warn(const auto& test, Text message, Context context = {}) {
        if (Gives(test, false)) ReportWarning(message, context);
    }
    // Logs the message and the name of the context object as an error.
    static void Fail(Text message, Context context = {});

    // Fails if the value is infinite or not a number.
    static void NotInvalidFloat(float value, Text message, Context context = {});
    static void NotInvalid(const Vector3& value, Text message, Context context = {});
    static void NotInvalid(const Quaternion& value, Text message, Context context = {});
    static void NotInvalid(const LightweightTransform& value, Text message, Context context = {});
    static void NotInvalid(const Object& value, Text message, Context context = {});

private:
    static bool Gives(const auto& test, bool answer) {
        if (!QVDebug::IsDevelopmentBuild()) return false;
        if constexpr (std::invocable<decltype(test)>) return bool(test()) == answer;
        else return bool(test) == answer;
    }
    static void ReportWarning(Text message, Context context);
};

namespace DebugUtilities {

// Runs the action if the condition is true. Does nothing outside development builds.
void ConditionalAction(bool condition, const std::invocable auto& action) {
    if (condition && QVDebug::IsDevelopmentBuild()) action();
}

}

}

using Quovell::QVAssert;
