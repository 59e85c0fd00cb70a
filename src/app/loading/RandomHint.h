#pragma once

#include "core/Engine.h"

namespace engine {
class Image;
}
class HintList;
class LocalisedStringProperties;

// Shows a new random hint each time its object is activated. Only chooses hints that are allowed for the player's age.
class RandomHint : public Component {
protected:
    void OnEnable() override;

private:
    Ref<HintList> m_hintList;
    Ref<Image> m_image; // optional
    Ref<LocalisedStringProperties> m_hintLabel;

    DESCRIBE(RandomHint, Component, m_hintList, m_image, m_hintLabel)
};
