#pragma once

#include "core/Engine.h"

namespace engine {
class Image;
}
class HintList;
class LocalisedStringProperties;

// Fills its panel with any hint that the player may see, each time it is shown.
class RandomHint : public Component {
protected:
    void OnEnable() override;

private:
    // Authored
    Ref<HintList> m_hintList;
    Ref<Image> m_image; // may be left out
    Ref<LocalisedStringProperties> m_hintLabel;

    DESCRIBE(RandomHint, Component, m_hintList, m_image, m_hintLabel)
};
