#pragma once
#include "common/localisation/LocalisedStringProperties.h"

// Makes the LocalisedStringProperties of its object show their text from the start.
class LocalisedStringStatic : public Component {
public:
    // Logs an error if there are none.
    Ref<LocalisedStringProperties> Properties() const;
    void UpdateGuiText();

protected:
    void OnStart() override { UpdateGuiText(); }

    DESCRIBE(LocalisedStringStatic, Component)
};
