#pragma once
#include <cstdint>
#include <string>
#include <string_view>

namespace Quovell {

// Tells which type of build is running.
class QVDebug {
public:
    static constexpr std::string_view DebugConditional = "BUILD_DEVELOPMENT", EditorConditional = "VESSA_EDITOR";

    static bool IsDevelopmentBuild();
    static constexpr bool IsEditor() { return false; }
    static std::string FormatMemorySize(std::int64_t sizeInBytes); // "512B", "1.50MB"
};

}

using Quovell::QVDebug;
