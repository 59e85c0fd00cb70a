/*
 * Reports failed assertions and checks floats, vectors, rotations and transforms for infinity and
 * NaN. Each check reduces its value to one bool and passes it to True, which calls Fail on false
 * in development builds. The bool is computed before that call, so other builds do this work too,
 * but log nothing.
 */
#include "spare/core/logging/QVAssert.h"
#include "core/logging/QVOutput.h"
#include "core/maths/LightweightTransform.h"

namespace Quovell {
namespace {

// Works for types with a static length() and an index operator, so vectors and quaternions share
// it.
template <class Numbers> bool AllFinite(const Numbers& numbers) {
    for (int i = 0; i < Numbers::length(); ++i)
        if (!std::isfinite(numbers[i])) return false;
    return true;
}

}

void QVAssert::Fail(Text message, Context context) {
    // Fail is public and can be called without going through Gives, so it has to check the build
    // itself.
    if (!QVDebug::IsDevelopmentBuild()) return;
    if (context) QVOutput::LogError("{} - context: {}", message, context->Name());
    else QVOutput::LogError(message);
}

void QVAssert::ReportWarning(Text message, Context context) {
    QVOutput::LogWarning(message, Quovell::LogStyle{.context = context});
}

void QVAssert::NotInvalidFloat(float value, Text message, Context context) {
    True(std::isfinite(value), message, context);
}
void QVAssert::NotInvalid(const Vector3& value, Text message, Context context) {
    True(AllFinite(value), message, context);
}
void QVAssert::NotInvalid(const Quaternion& value, Text message, Context context) {
    True(AllFinite(value), message, context);
}

void QVAssert::NotInvalid(const LightweightTransform& value, Text message, Context context) {
    True(AllFinite(value.Location()) && AllFinite(value.Orientation()), message, context);
}

void QVAssert::NotInvalid(const Object& value, Text message, Context context) {
    True(AllFinite(value.Position()) && AllFinite(value.Rotation()) && AllFinite(value.LocalScale()), message, context);
}

}
