#pragma once
#include <string>

// Holds the character that the player has chosen for the next run.
// Stand-in: it is always Zolt.
class Carousel {
public:
    static constexpr std::string_view DefaultCharacterID = "Zolt";

    static std::string FrontCharacterID() { return std::string(DefaultCharacterID); }
};
