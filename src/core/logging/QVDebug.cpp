/*
 * Answers which build is running, and formats byte counts for display.
 */
#include "core/logging/QVDebug.h"
#include "engine/device/Device.h"
#include "engine/text/Numbers.h"

namespace Quovell {

bool QVDebug::IsDevelopmentBuild() { return engine::Device::developmentBuild(); }

std::string QVDebug::FormatMemorySize(std::int64_t sizeInBytes) {
    constexpr std::pair<int, const char*> units[] = {{1 << 30, "GB"}, {1 << 20, "MB"}, {1 << 10, "KB"}};
    // Goes from the largest unit down and needs more than one whole unit: 1536 gives "1.50KB", but
    // 1024 gives "1024B".
    for (const auto& [size, name] : units)
        if (sizeInBytes > size) return engine::ToFixedText(float(sizeInBytes) / float(size), 2) + name;
    return std::to_string(sizeInBytes) + "B";
}

}
