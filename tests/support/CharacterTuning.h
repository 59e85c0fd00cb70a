#pragma once
#include "common/AppMode.h"
#include "common/messages/MessageType.h"
#include "common/messages/schema/CharacterMessages.h"
#include "common/messages/schema/GameDataMessages.h"
#include "online/server/VriskServer.h"
#include "run/powerups/PowerUpsInventory.h"

// Replaces the roster, as a server would: Zolt and further common characters "Hero1", "Hero2" and so on, all shown,
// whose power-ups have so many levels of one second, at 100 rings each.
inline void TuneCharacters(int count, int maxLevel = 5) {
    namespace Api = GameServerAPI;
    Api::GameDataPowerUps prices;
    Api::GameDataCharacter character{.cardRarity = CharacterCardRarity::Common, .forceShow = true};
    const std::optional level = Api::GameDataPowerUpLevel{.costGoldRings = 100, .durationSeconds = 1};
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

    const AnyMessage section = roster;
    Api::GameData configuration{.payloadIdentifier = "test"};
    configuration.entries = std::vector{std::optional(Api::GameDataEntry{section.GetType()->Id(), section})};
    const AppMode mode = std::exchange(Shared<AppModes>().current, AppMode::Menu); // or it would be held back
    ProcessManager::GetSystemAutoCreate<VriskServer>()->GetGameData().UpdateServerGameData(std::move(configuration));
    Shared<AppModes>().current = mode;
}
