#pragma once
#include "core/Engine.h"

class GameData;
struct StoreEntry;

// Which upgrades a video pays for: so many of a character at once, and so many in a window of time. The limits are in
// the tuning's GameData_CharacterUpgrades.
class VideoUpgrades {
public:
    // Never none, and the same one for as long as nothing in it changes: comparing two tells whether to draw anew.
    using List = std::shared_ptr<const std::vector<StoreEntry*>>;

    static List OfferedFor(std::string_view characterID); // the cheapest first
    static bool AreAllowedFor(std::string_view characterID);
    static bool IsAllowed(const StoreEntry& upgrade);
    // For the store, when a video has paid for it. What is no such upgrade does not count.
    static void Count(const StoreEntry& upgrade);

    static void UpdateGameData(const GameData& serverData);
};
