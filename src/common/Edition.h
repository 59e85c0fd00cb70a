#pragma once
#include <string_view>

// This is the edition for China, where a publisher signs the players in. What it leaves out stands here, with the
// reason. The code asks these constants wherever the game differs, so a change here brings a thing back.
namespace Edition {

// The publisher checks the age when a player signs in, so everybody counts as 18. With 0 the first start asks for the
// age, and the options can change it. The privacy policy says that nobody is asked: it would need another text.
inline constexpr int assumedAge = 18;

// Players are known by their account with the publisher, not by a mail address. Otherwise the main menu offers to sign
// up for the newsletter.
inline constexpr bool hasNewsletter = false;

// The game comes from many stores, and has no common page to be rated on. Otherwise a dialog asks after some runs.
inline constexpr bool asksForRating = false;

// The publisher already knows through which channel each player came. Otherwise the attribution service is told, too.
inline constexpr bool startsAttribution = false;

// For testers alone: buttons on the main menu, each of which wipes the save.
inline constexpr bool hasLevelPresets = false;

// The store lists these characters but never shows them. The guests belong to other games, whose makers have not
// licensed them for China. To bring one back, make its scene and take it off the list.
inline constexpr std::string_view charactersOfOtherPlatforms[] = {"Mekhar", "Android"};
inline constexpr std::string_view guestCharacters[] = {"Bunnet", "Quibbo", "Mocchi", "Purrlette"};

}
