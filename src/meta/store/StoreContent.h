#pragma once
#include "common/messages/Enumerations.h"
#include "core/systems/MonoSingleton.h"

class ActiveProperties;

// The catalogue of the store. Lives in the global scene.
// Stand-in: it opens, with nothing to sell.
class StoreContent : public MonoSingleton<StoreContent> {
public:
    ENUMERATION(EntryType, Character = 4, CharacterCards = 7)
    struct StoreEntry {
        int AwardedCharacterCards() const { return awardedCharacterCards; }

        EntryType type{};
        std::string characterID, imageName;
        int awardedCharacterCards = 0;
    };
    struct UpgradeRewards {
        int rewardXP = 0, rewardGems = 0, rewardKorvex = 0;
    };
    static UpgradeRewards GetRewardsForUpgradeLevel(int /*level*/, PowerUpType, std::string_view /*characterID*/) {
        return {};
    }
    static bool StoreInitialised() { return NotNull() && Instance()->m_storeInitialised; }

protected:
    void OnStart() override;

private:
    void Event_OnGameDataLoaded(const ActiveProperties&) {}
    void Event_NQStorePlugin_Started();

    bool m_storeInitialised = false;

    DESCRIBE(StoreContent, MonoSingleton<StoreContent>)
};
