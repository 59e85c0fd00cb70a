#pragma once
#include "core/Engine.h"
#include "core/logging/QVDebug.h"

class LightweightTransform;

namespace Quovell {

// Checks of development builds. A test is a flag, or a function that is asked only there.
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
    static void Fail(Text message, Context context = {}); // an error: "message - context: Player"

    // Every number in it is finite.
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

// In development builds alone.
void ConditionalAction(bool condition, const std::invocable auto& action) {
    if (condition && QVDebug::IsDevelopmentBuild()) action();
}

}

}

using Quovell::QVAssert;
