/*
 * Logs an error for each Gradle override path that is set but does not pass ValidateFile; an empty
 * path is skipped because it selects the default file.
 */
#include "core/platform/AndroidConfigurationAsset.h"
#include "core/logging/QVOutput.h"
#include "engine/io/Folders.h"

namespace Quovell {

REGISTER_TYPE(AndroidConfigurationAsset);

void AndroidConfigurationAsset::Validate() {
    const auto check = [](const std::string& path, std::string_view what) {
        if (!path.empty() && !ValidateFile(path, Folders::Package()))
            QVOutput::LogError("Path to QVCore {} not valid: {}", what, path);
    };
    check(m_gradleTemplateFileOverride, "Gradle template file");
    check(m_gradleFileOverride, "Gradle file");
}

}
