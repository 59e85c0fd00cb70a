#pragma once
#include "core/Engine.h"

// Parameters of the dialog that celebrates a new character.
struct CharacterUnlockParameters {
    static constexpr std::string_view DialogId = "s_dialog_character_unlock";
    ENUMERATION(State, Unlocked, Won, Purchased, CardsPurchased)

    std::string CharacterID;
    State UnlockState = State::Unlocked;
};
