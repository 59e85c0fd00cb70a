#pragma once

#include <span>
#include <string>

#include "core/Engine.h"

// Where one character's picture stands in the main menu.
struct CharacterImageOffset {
    std::string character;
    Vector2 offset;

    DESCRIBE(CharacterImageOffset, void, character, offset)
};

// Shows the chosen character on the main menu's background.
// Stand-in: the background has Zolt's model in it, and a tap on him leads nowhere.
class ActiveCharacterView : public Component {
public:
    void SetCharacterOffsets(std::span<const CharacterImageOffset>) {}
    void SetButtonEnabled(bool) {}

    DESCRIBE(ActiveCharacterView, Component)
};
