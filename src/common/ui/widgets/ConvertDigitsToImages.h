#pragma once
#include "core/Engine.h"

#include <array>
#include <optional>
#include <vector>

namespace engine {
class Image;
class Sprite;
}

// Draws a number with one sprite for each digit. Digits for which it has no image are left out.
class ConvertDigitsToImages : public Component {
public:
    void ProcessLevel();

    int levelInt = 0; // written by its owner

protected:
    void OnLateUpdate() override;

private:
    std::vector<Ref<Image>> digitImagesRightToLeft;
    std::array<Ref<Sprite>, 10> digits;

    std::optional<int> m_storedLevel;

    DESCRIBE(ConvertDigitsToImages, Component, levelInt, digitImagesRightToLeft, digits, ProcessLevel)
};
