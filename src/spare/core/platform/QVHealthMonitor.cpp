/*
 * Turns a comma-separated text into three integers, and falls back to zeros if the number of parts
 * is wrong.
 */
#include "spare/core/platform/QVHealthMonitor.h"
#include "core/logging/QVOutput.h"
#include "engine/text/Numbers.h"
#include "engine/text/Strings.h"

namespace Quovell {

QVHealthMonitor::HealthData QVHealthMonitor::HealthData::Parse(std::string_view text) {
    const std::vector<std::string> parts = Split(text, ',');
    if (parts.size() != 3) {
        QVOutput::LogError("Invalid health data received ({})", FullName<HealthData>());
        return {};
    }
    // A bad part becomes 0 without a log entry: "80,x,2000" gives 80, 0 and 2000.
    const auto number = [&](int index) { return ParseNumber<int>(parts[index]).value_or(0); };
    return {number(0), number(1), number(2)};
}

}
