/*
 * Checks the configured folder of the translated texts against the package folder, and reports an
 * invalid path only in the log.
 */
#include "common/localisation/QVLocalisationConfigurationAsset.h"
#include "core/logging/QVOutput.h"
#include "engine/io/Folders.h"

REGISTER_TYPE(QVLocalisationConfigurationAsset);

void QVLocalisationConfigurationAsset::Validate() {
    if (!ValidateDirectory(m_localisedDefinitionsDirectory, Folders::Package()))
        QVOutput::LogError("Localised definitions directory path is not valid: {}", m_localisedDefinitionsDirectory);
}
