#pragma once
#include "common/AppModes.h"
#include "common/messages/schema/CharacterMessages.h"
#include "progress/powerups/PowerUpsInventory.h"
#include "support/ServerTuning.h"

// Replaces all characters, as a server could, with `count` common ones: "Zolt", "Hero1", "Hero2" and so on. All are
// shown, and each of their power-ups has `maxLevel` levels of the same price and duration.
inline void TuneCharacters(int count, int maxLevel = 5,
                           const GameServerAPI::GameDataPowerUpLevel& record = {.costGoldRings = 100,
                                                                                .durationSeconds = 1}) {
    namespace Api = GameServerAPI;
    Api::GameDataPowerUps prices;
    Api::GameDataCharacter character{.cardRarity = CharacterCardRarity::Common, .forceShow = true};
    const std::optional level = record;
    prices.powerUpCollections.emplace();
    character.powerUpLimits.emplace();
    for (const PowerUpType type : PowerUpsInventory::UpgradeablePowerUps) {
        prices.powerUpCollections->push_back(Api::GameDataPowerUpCollection{type, std::vector(maxLevel + 1, level)});
        character.powerUpLimits->push_back(Api::GameDataCharacterPowerUpLimits{type, maxLevel});
    }

    Api::GameDataCharacters roster;
    roster.defaultRaritySettings =
        std::vector{std::optional(Api::GameDataDefaultRaritySetting{CharacterCardRarity::Common, prices, 20})};
    roster.characters.emplace();
    for (int number = 0; number < count; ++number) {
        character.uniqueId = number == 0 ? "Zolt" : fmt::format("Hero{}", number);
        roster.characters->push_back(character);
    }

    // Pretend to be in the menu, because server data is only applied there.
    const AppMode mode = std::exchange(Shared<AppModes::State>().current, AppMode::Menu);
    TuneFromServer({roster});
    Shared<AppModes::State>().current = mode;
}
