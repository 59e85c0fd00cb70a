#pragma once
#include "common/saves/PropertyStore.h"
#include "menus/characters/screen/CharacterScreenPanelController.h"
#include "play/PlayedGameTest.h"
#include "progress/characters/Carousel.h"
#include "progress/characters/CharacterState.h"
#include "progress/characters/cards/CharacterCardSystem.h"
#include "progress/store/StoreUtils.h"
#include "progress/wallets/RingStorage.h"
#include "shell/stacks/DialogStack.h"
#include "shell/stacks/ScreenBlockController.h"
#include "support/LiveEvents.h"
#include "support/TextsBelow.h"

// Test fixture with a new player in the main menu.
class CharactersTest : public PlayedGameTest {
protected:
    void SetUp() override {
        ASSERT_TRUE(Install(1));
        Settle();
    }
    void Settle() {
        ASSERT_TRUE(RunUntil([] { return !StoreUtils::IsStoreBusy(); }));
        RunSeconds(1);
        while (DialogStack::IsDialogShown()) DialogStack::HideDialog();
    }

    static CharacterCardSystem& Cards() { return CharacterCardSystem::Instance(); }
    static int CardsOf(std::string_view id) { return Cards().GetNumberOfCardsInPlayerInventory(id); }
    static void GiveCards(std::string_view id, int count) { Cards().AddCardsToPlayerInventory(id, count, "Test"); }
    static void GiveRings(int count) { RingStorage::AwardRings(count, "Test"); }
    static void Choose(std::string_view id) {
        CharacterState::UnlockCharacter(id, "Test");
        Carousel::SetFrontCharacterID(id);
    }
    static std::string Saved(std::string_view property) {
        return PropertyStore::GetActiveProperties().GetString(property);
    }
    static bool IsBlocked() { return ScreenBlockController::Instance()->IsBlocked(); }
    template <class T> static T& The() { return *Scene::FindFirst<T>(Include::Inactive); }

    // Starts a live event in which only cards of this character appear.
    static void StartCardEvent(std::string character, int dailyCap = 0, std::vector<ExtraCardDrops> prices = {}) {
        const GameServerAPI::EventEffectTrackCards cards{
            .uniqueId = "cards",
            .minRandomSpawnSpread = 20,
            .maxRandomSpawnSpread = 20,
            .maxDailyTrackCardDrops = dailyCap,
            .extraDailyTrackCardDrops = RequiredList<ExtraCardDrops>(prices.begin(), prices.end()),
            .characterDropWeightOverride = {{GameServerAPI::CharacterWeightOverride{character, 1}}},
            .localisationIdentifier = ""};
        StartEvent({"cards", {cards}});
    }

    static CharacterScreenPanelController& MainPage() { return The<CharacterScreenPanelController>(); }
    [[nodiscard]] bool MainPageRests() {
        return RunUntil([] { return MainPage().CanBackOut() && !IsBlocked(); });
    }
    [[nodiscard]] bool OpenScreen() {
        Play("tap HeroesButton");
        return MainPageRests();
    }
};
