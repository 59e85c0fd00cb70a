#include "common/localisation/StringTable.h"
#include "common/saves/PropertyStore.h"
#include "engine/graphics/assets/Sprite.h"
#include "progress/liveevents/effects/store/EventEffectStoreItemModifier.h"
#include "progress/store/StoreOffers.h"
#include "progress/store/StoreTest.h"
#include "progress/store/pictures/StoreContentImageLoader.h"

using testing::ElementsAre;
using State = StoreEntry::State;

using StoreContentTest = StoreTest;

TEST_F(StoreContentTest, EveryEntryIsComplete) {
    EXPECT_NO_THROW(StoreContent::ValidateStoreContent());
    for (const StoreEntry* entry : StoreContent::StockList()) {
        SCOPED_TRACE(entry->m_identifier);
        EXPECT_EQ(StoreContent::GetStoreEntry(entry->m_identifier), entry);
        for (const std::string& id : {entry->m_title, entry->m_description, entry->m_buttonText,
                                      entry->m_purchasedString, entry->m_offerSellText})
            EXPECT_TRUE(id.empty() || StringTable::StringExists(TextId(id))) << id;
        EXPECT_TRUE(entry->m_image.empty() || StoreContentImageLoader().LoadSprite(*entry)) << entry->m_image;
        EXPECT_EQ(StoreUtils::BuildBundleChildItemList(*entry).size(), entry->m_metaItems.size());
    }
}

TEST_F(StoreContentTest, FindsAnEntryHoweverItsIdIsWritten) {
    EXPECT_EQ(StoreContent::GetStoreEntry("Single Ring Reward\r\n"), &Entry("single_ring_reward"));
    EXPECT_FALSE(StoreContent::GetStoreEntry("Single Ring"));
    EXPECT_FALSE(StoreContent::GetStoreEntry(""));
}

TEST_F(StoreContentTest, KnowsEachKindOfEntry) {
    const struct {
        const char *id, *shortName;
        bool isOneShotBundleOrPart;
    } cases[] = {{"Rings Small", "Rings", false},
                 {"Korvex Small", "Prismors", false},
                 {"Gems Small", "Gems", false},
                 {"free_revive", "FreeRevive", false},
                 {"Ottel", "Ottel", false},
                 {"Starter Bundle", "starter_bundle", true},
                 {"Starter Bundle GR", "Rings", false}};
    for (const auto& [id, shortName, isOneShotBundleOrPart] : cases) {
        EXPECT_EQ(StoreContent::ExtractStoreEntryIdentifier(Entry(id)), shortName);
        EXPECT_EQ(StoreUtils::IsBundleOrMetaItemAndOneShot(&Entry(id)), isOneShotBundleOrPart) << id;
        EXPECT_FALSE(StoreContent::IsGemsToPrismorsConversionStoreEntry(&Entry(id))) << id;
    }
    EXPECT_TRUE(
        StoreContent::IsGemsToPrismorsConversionStoreEntry(&Entry(StoreContent::GemsToPrismorsConversionIdentifier)));

    Entry("Starter Bundle GR").Set(State::OneShot, true);
    EXPECT_TRUE(StoreUtils::IsBundleOrMetaItemAndOneShot(&Entry("Starter Bundle GR")));
}

TEST_F(StoreContentTest, NoRoundOfTradesMakesRings) {
    double mostRingsForAStar = 0, fewestRingsPerStar = 1e9;
    for (const StoreEntry* pack : StoreOffers::GetStoreSubList(StoreGroup::Rings))
        mostRingsForAStar =
            std::max(mostRingsForAStar, 1.0 * pack->m_awards.m_baseRings / StoreUtils::GetItemCost(*pack));
    // A live event can double the star rings of a pack. Each star ring then costs half as much.
    for (const StoreEntry* pack : StoreOffers::GetStoreSubList(StoreGroup::Korvex))
        fewestRingsPerStar =
            std::min(fewestRingsPerStar, 0.5 * StoreUtils::GetItemCost(*pack) / pack->m_awards.m_baseStars);
    EXPECT_LT(mostRingsForAStar, fewestRingsPerStar);
}

TEST_F(StoreContentTest, AOneShotIsOnOfferAgainInASaveWithoutIt) {
    Fill({.stars = 500});
    PropertyStore::SaveImmediate();
    const std::string before = PropertyStore::GetSaveContentsString();
    const std::size_t stock = StoreContent::StockList().size();
    StoreEntry& pack = Entry("Starter Bundle");
    ASSERT_TRUE(Buy("Starter Bundle"));
    StoreContent::ValidateEntry(pack);
    EXPECT_TRUE(pack.IsHidden());

    ASSERT_TRUE(PropertyStore::ProcessSaveString(before));
    pack.ResetToDefaults();
    EXPECT_EQ(pack.m_payment, PaymentMethod::StarRings);
    StoreContent::ValidateEntry(pack);
    EXPECT_FALSE(pack.IsHidden());
    EXPECT_EQ(StoreContent::StockList().size(), stock); // no upgrade is listed twice
    RunSeconds(1);
    EXPECT_EQ(Has().gems, 0); // this save doesn't know the purchase, so none of its parts is given
}

TEST_F(StoreContentTest, AGlobalModifierHoldsForTheTimeOfItsEvent) {
    StoreEntry& pack = Entry("Rings Small");
    pack.m_defaults.m_awards.m_playerRings = 75;
    StoreEntry& upgrade = *StoreUtils::GetCharacterUpgrade("Zolt", PowerUpType::Magnet);
    upgrade.Set(State::RewardedAd, true);
    Fill({.stars = 8});

    const GameServerAPI::EventEffectStoreGlobalModifier halfPrice{
        .ringMultiplier = 1.5f, .korvexMultiplier = 1, .gemMultiplier = 1, .playerCostsMultiplier = 0.5f};
    StartEvent({"sale", {halfPrice}});
    EXPECT_TRUE(upgrade.Has(State::RewardedAd));
    Buy("Rings Small");
    EXPECT_EQ(Has(), (Wallets{.rings = 113, .stars = 5}));

    EventManager::GetEvent("sale")->SetStatus(EventStatus::Ended);
    Buy("Rings Small");
    EXPECT_EQ(Has(), (Wallets{.rings = 113 + 75, .stars = 0}));
}

TEST_F(StoreContentTest, ASaleKeepsWhatAnEntryWas) {
    const StoreEntry& pack = Entry("Gems Small");
    for (const bool sale : {true, false}) {
        const GameServerAPI::EventEffectStoreItemModifier modifier{
            .storeId = "Gems Small\n",
            .onSale = sale,
            .payment = {{"rINGS", {7}}},
            .currencyRewardModifiers = {{GameServerAPI::EventEffectStoreItemModifierCurrency{"gems", 12}}}};
        StartEvent({"gems", {modifier}});
        EXPECT_EQ(pack.m_payment, PaymentMethod::Rings);
        EXPECT_EQ(std::pair(pack.m_awards.m_baseGems, pack.m_awards.m_playerGems), std::pair(sale ? 10 : 12, 12));
        EXPECT_EQ(std::pair(pack.CostAt(0).m_baseCost, pack.CostAt(0).m_playerCost), std::pair(sale ? 15 : 7, 7));
    }
}

TEST_F(StoreContentTest, ASalesPricesGoWithItsEffectOrItsEvent) {
    const GameServerAPI::EventEffectStoreItemModifier twoForOne{.storeId = "Head Start",
                                                                .backendId = {{"head_start_sale", ""}},
                                                                .payment = {{"Rings", {7}}},
                                                                .analytics = {{1.5f}},
                                                                .powerUpRewardModifier = {{"headstart", 2}}};
    StartEvent({"sale", {twoForOne}});
    EXPECT_EQ(Entry("Head Start").m_powerUpCount, 2);
    const auto& effect = *EventManager::GetEffectOfType<EventEffectStoreItemModifier>();
    EXPECT_TRUE(effect.GetBackendID() == "head_start_sale" && effect.GetAnalyticsPrice() == 1.5f);
    StartEvent({"sale", {GameServerAPI::EventEffectStorePromotionX2{}}});
    EXPECT_EQ(StoreUtils::GetItemCost(Entry("Head Start")), 750);

    const Ref<Event> event = StartEvent({"sale", {twoForOne}});
    EXPECT_EQ(StoreUtils::GetItemCost(Entry("Head Start")), 7);
    EventManager::Instance()->DestroyEvent(*event);
    EXPECT_EQ(StoreUtils::GetItemCost(Entry("Head Start")), 750);
}

TEST_F(StoreContentTest, CardsForMoneyCarryTheirProduct) {
    const GameServerAPI::EventEffectStoreCards offer{
        .uniqueId = "Big Pack", .characterCard = "Ottel", .paymentAndroid = {{.backendId = "cards_50"}}};
    StartEvent({"cards", {offer}});
    const StoreEntry& entry = Entry("eventeffectstorecards_big_pack");
    EXPECT_EQ(entry.m_payment, PaymentMethod::Money);
    EXPECT_TRUE(entry.m_osStore.m_baseiTunesId == "cards_50" && entry.m_osStore.m_playeriTunesId == "cards_50");
}

TEST_F(StoreContentTest, AnOfferIsFoundAfterItsEventUntilAnotherTakesItsId) {
    for (const int price : {3, 5}) {
        const GameServerAPI::EventEffectStoreCards offer{
            .uniqueId = "Pack",
            .characterCard = "Ottel",
            .awardAmount = 2,
            .paymentAndroid = {{.korvexPayment = true, .korvexCost = price}}};
        StartEvent({"cards", {offer}});
        const StoreEntry& entry = Entry("eventeffectstorecards_pack");
        EXPECT_EQ(StoreUtils::GetItemCost(entry), price);
        RemoveEvent("cards");
        EXPECT_THAT(StoreContent::StockList(), testing::Not(testing::Contains(&entry)));
        EXPECT_EQ(StoreContent::GetStoreEntry("eventeffectstorecards_pack"), &entry);
    }
}

TEST_F(StoreContentTest, AModifierThatDoesNotFitMakesNothingFree) {
    using Modifier = GameServerAPI::EventEffectStoreItemModifier;
    const ExpectedErrors errors;
    StartEvent({"odd",
                {Modifier{.storeId = "Head Start",
                          .payment = {{"CharacterCards", {5, 10}, std::vector<std::string>{"Zolt"}}},
                          .characterRewardModifier = "Zolt"},
                 Modifier{.storeId = "Head Start", .payment = {{"Crystals", {0}}}}}});
    EXPECT_THAT(errors.Texts(),
                ElementsAre(testing::HasSubstr("character reward for a store item head_start with type PowerUp."),
                            "Payment method Crystals not supported."));
    EXPECT_EQ(Entry("Head Start").m_payment, PaymentMethod::Rings);
    EXPECT_EQ(StoreUtils::GetItemCost(Entry("Head Start")), 750);
}
