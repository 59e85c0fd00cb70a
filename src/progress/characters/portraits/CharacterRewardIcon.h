#pragma once
#include "core/Engine.h"
#include "progress/store/pictures/RewardIcon.h"

namespace engine {
class Rectangle;
}

// The icon of a reward that is a character. The reward's particles start at the icon's position, not at its upper edge
// as for other rewards.
class CharacterRewardIcon : public RewardIcon {
public:
    Ref<Rectangle> CharacterRoot() const { return m_characterRoot; }
    void Reset() override { m_emitPosition = GetObject().Position(); }

private:
    Ref<Rectangle> m_characterRoot;

    DESCRIBE(CharacterRewardIcon, RewardIcon, m_characterRoot)
};
