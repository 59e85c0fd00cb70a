#pragma once
#include "core/Engine.h"

// What the dialog that celebrates a character is told. It is known by its id, for a live event closes only after it.
struct CharacterUnlockParameters {
    static constexpr std::string_view DialogId = "s_dialog_character_unlock";
    ENUMERATION(State, Unlocked, Won, Purchased, CardsPurchased)

    std::string CharacterID;
    State UnlockState = State::Unlocked;
};
