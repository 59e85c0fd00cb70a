#include "devtools/profiler/QVProfilerMarker.h"

namespace Quovell {
namespace {

// "GCUsedMemory" becomes "GC Used Memory".
std::string InWords(std::string_view name) {
    std::string words;
    for (std::size_t i = 0; i < name.size(); ++i) {
        if (i > 0 && i + 1 < name.size() && std::isupper(name[i]) && std::islower(name[i + 1])) words += ' ';
        words += name[i];
    }
    return words;
}

}

CounterCategory QVProfilerCategoryConverter::ToProfilerCategory(QVProfilerCategory category) {
    return ParseEnumeration<CounterCategory>(NameOf(category)).value();
}

std::string QVProfilerMarkerConverter::GetName(QVProfilerMarker marker) {
    if (marker == QVProfilerMarker::None) return {};
    std::string name(NameOf(marker));
    if (marker >= QVProfilerMarker::SystemUsedMemory) return InWords(name);
    for (const std::string_view module : {"Gfx", "GC", "Physics", "Profiler", "Semaphore", "Job", "Native"})
        if (name.starts_with(module)) return name.insert(module.size(), ".");
    return name;
}

}
