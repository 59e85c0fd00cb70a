#pragma once
#include <string_view>

// Differences between this edition of the game, which is for China, and the others. To switch a missing feature on,
// change its constant.
namespace Edition {

// If this is true, the main menu offers the newsletter. Off, because players are known by their publisher account, not
// by a mail address.
inline constexpr bool hasNewsletter = false;

// If this is true, a dialog asks for a rating after some runs. Off, because many stores offer the game, so it has no
// single page to be rated on.
inline constexpr bool asksForRating = false;

// Characters whose scenes are missing in this edition, so the store hides them. To bring a character back, make its
// scene and remove its name here.
inline constexpr std::string_view charactersOfOtherPlatforms[] = {"Mekhar", "Android"};
// Characters from other games. The store hides them, because this edition is for China, where they are not licensed.
inline constexpr std::string_view guestCharacters[] = {"Bunnet", "Quibbo", "Mocchi", "Purrlette"};

}
