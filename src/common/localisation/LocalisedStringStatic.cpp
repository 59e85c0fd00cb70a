/*
 * Passes each request to refresh a label on to the LocalisedStringProperties of the same object,
 * which does the actual work.
 */
#include "common/localisation/LocalisedStringStatic.h"
#include "core/logging/QVOutput.h"

REGISTER_TYPE(LocalisedStringStatic);

Ref<LocalisedStringProperties> LocalisedStringStatic::Properties() const {
    const Ref<LocalisedStringProperties> properties = GetObject().Find<LocalisedStringProperties>();
    if (!properties)
        QVOutput::LogError("LocalisedString::GetPropertiesComponent - Unable to find the properties node for the "
                           "localised string '{}'",
                           Name());
    return properties;
}

void LocalisedStringStatic::UpdateGuiText() {
    // Without the component nothing is refreshed, and Properties() has already logged the error.
    if (const Ref<LocalisedStringProperties> properties = Properties()) properties->RefreshLocalisations();
}
