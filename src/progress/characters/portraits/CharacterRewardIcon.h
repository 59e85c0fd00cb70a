#pragma once
#include "core/Engine.h"
#include "progress/store/pictures/RewardIcon.h"

namespace engine {
class Rectangle;
}

// A reward that is a character. Its particles fly from the icon's own place.
class CharacterRewardIcon : public RewardIcon {
public:
    Ref<Rectangle> CharacterRoot() const { return m_characterRoot; }
    void Reset() override { m_emitPosition = GetObject().Position(); }

private:
    Ref<Rectangle> m_characterRoot;

    DESCRIBE(CharacterRewardIcon, RewardIcon, m_characterRoot)
};
