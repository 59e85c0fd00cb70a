#pragma once
#include "core/Engine.h"
#include <array>
#include <optional>
#include <vector>

namespace engine {
class Image;
class Sprite;
}

// Draws a number with one image for each digit. If there are more digits than images, the first digits are left out.
class ConvertDigitsToImages : public Component {
public:
    void ProcessLevel();

    int levelInt = 0; // the number to draw; OnLateUpdate notices a change and updates the digit images

protected:
    void OnLateUpdate() override;

private:
    std::vector<Ref<Image>> digitImagesRightToLeft;
    std::array<Ref<Sprite>, 10> digits;

    std::optional<int> m_storedLevel;

    DESCRIBE(ConvertDigitsToImages, Component, levelInt, digitImagesRightToLeft, digits, ProcessLevel)
};
