#pragma once
#include "common/localisation/LocalisedStringProperties.h"

// Translates the label of its object when the object starts. Without this component, LocalisedStringProperties
// only translates the label when the translations are loaded again.
class LocalisedStringStatic : public Component {
public:
    // Logs an error if the object has no LocalisedStringProperties.
    Ref<LocalisedStringProperties> Properties() const;
    void UpdateGuiText();

protected:
    void OnStart() override { UpdateGuiText(); }

    DESCRIBE(LocalisedStringStatic, Component)
};
