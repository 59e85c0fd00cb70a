#include "common/events/LoadEvent.h"
#include "common/saves/PropertyStore.h"
#include "common/saves/SaveFile.h"
#include "engine/device/Device.h"
#include "engine/io/Files.h"
#include "engine/io/Folders.h"
#include "engine/io/Paths.h"
#include "progress/characters/Carousel.h"
#include "progress/characters/CharacterState.h"
#include "progress/characters/cards/CharacterCardSystem.h"
#include "progress/powerups/PowerUpsInventory.h"
#include "progress/store/StoreOffers.h"
#include "progress/store/StorePopulator.h"
#include "progress/store/StorePromoManager.h"
#include "progress/store/StoreTest.h"
#include "services/platform/ServiceSettings.h"

using testing::ElementsAre;

class StorePurchasesTest : public StoreTest {
protected:
    static int Owned(PowerUpType type) { return PowerUpsInventory::GetPowerUpCount(type, "Zolt"); }
    static int MagnetLevel() { return PowerUpsInventory::GetPowerUpLevel(PowerUpType::Magnet, "Zolt"); }
    static CharacterCardSystem& Cards() { return *ProcessManager::GetSystem<CharacterCardSystem>(); }
    static void PriceIn(PaymentMethod payment, StoreEntry& entry, int price) {
        entry.m_payment = entry.m_paymentBack = payment;
        entry.SetPrice(price);
        entry.StoreDefaults();
    }
};

TEST_F(StorePurchasesTest, TakesThePriceAndGivesTheGoodsOrNeither) {
    using enum PaymentMethod;
    const struct {
        PaymentMethod payment;
        int price;
        std::optional<Wallets> after; // no value if the purchase fails
    } cases[] = {
        {Rings, 100, Wallets{0, 0, 10}},
        {Rings, 101, {}},
        {Gems, 10, Wallets{100, 0, 0}},
        {StarRings, 1, {}},
        {Rings, 0, Wallets{100, 0, 10}},
        {Gems, 0, Wallets{100, 0, 10}},
        {Free, 500, Wallets{100, 0, 10}},
        {Unpurchasable, 0, {}},
        {EventLinked, 0, {}},
        {Money, 1, {}},
    };
    for (const auto& [payment, price, after] : cases) {
        SCOPED_TRACE(fmt::format("{} {}", price, NameOf(payment)));
        const Wallets before{100, 0, 10};
        Fill(before);
        PriceIn(payment, Entry("Head Start"), price);
        const int owned = Owned(PowerUpType::HeadStart);
        const Completions ends;

        ASSERT_TRUE(Buy("Head Start"));
        EXPECT_EQ(Has(), after.value_or(before));
        EXPECT_EQ(Owned(PowerUpType::HeadStart), owned + after.has_value());
        EXPECT_THAT(ends.lines, ElementsAre(after ? "head_start Success" : "head_start Fail"));
        EXPECT_FALSE(StoreUtils::IsStoreBusy());
    }
}

TEST_F(StorePurchasesTest, WhoIsShortOfRingsBuysTheSmallestPackOnTheWay) {
    Fill({.stars = 20});
    const Completions ends;
    ASSERT_TRUE(Buy("booster_score_multiplier"));
    EXPECT_FALSE(Buy("Gems Small")); // refused while the player decides about the other purchase

    RunSeconds(1);
    Play("tap Buy \n tap 0.5 0.4");
    RunSeconds(1);
    EXPECT_EQ(Has(), (Wallets{.rings = 500, .stars = 15}));
    EXPECT_EQ(Owned(PowerUpType::Booster_ScoreMultiplier), 1);
    EXPECT_EQ(m_events->Count("OnStorePurchaseStarted"), 2);
    EXPECT_THAT(ends.lines, ElementsAre("booster_score_multiplier Success"));
}

TEST_F(StorePurchasesTest, TheBackKeyEndsAPurchaseThatWaitsForAnAnswer) {
    for (const PaymentMethod currency : {PaymentMethod::Rings, PaymentMethod::Gems}) {
        Fill({1, 40, 1});
        PriceIn(currency, Entry("Head Start"), 20);
        const Completions ends;
        Buy("Head Start");
        RunSeconds(1);
        Play("key Escape \n key Escape");
        RunSeconds(1);

        EXPECT_THAT(ends.lines, ElementsAre("head_start Fail"));
        EXPECT_EQ(Has(), (Wallets{1, 40, 1}));
        EXPECT_EQ(Owned(PowerUpType::HeadStart), 0);
        EXPECT_FALSE(StoreUtils::IsStoreBusy());
        CloseDialogs();
    }
}

TEST_F(StorePurchasesTest, MissingGemsArePaidInStarRings) {
    PriceIn(PaymentMethod::Gems, Entry("Head Start"), 20);
    for (const int stars : {22, 33}) {
        Fill({7, stars, 5});
        const bool enough = stars >= 23;
        const Completions ends;
        Buy("Head Start");
        RunSeconds(1);
        Play("tap Confirm");
        RunSeconds(1);

        EXPECT_EQ(Has(), (enough ? Wallets{7, 10, 0} : Wallets{7, stars, 5}));
        EXPECT_EQ(Owned(PowerUpType::HeadStart), enough);
        EXPECT_EQ(ends.lines.back(), enough ? "head_start Success" : "head_start Fail");
        EXPECT_FALSE(StoreUtils::IsStoreBusy());
        CloseDialogs();
    }
}

TEST_F(StorePurchasesTest, AConversionThatIsRefusedIsAnswered) {
    Fill({.stars = 50});
    StorePurchases::BlockFuturePurchases();
    std::vector<bool> answers;
    StorePurchases::RequestConvertedGemsPurchase(5, [&](bool paid) { answers.push_back(paid); }, "Test");
    EXPECT_THAT(answers, ElementsAre(false));
    EXPECT_EQ(Has().stars, 50);
}

TEST_F(StorePurchasesTest, AnUpgradeCostsTheRingsAndCardsOfItsLevel) {
    StoreEntry& magnet = Entry("Zolt Magnet Upgrade");
    magnet.m_cost.resize(2); // fewer prices than levels
    magnet.m_cost[0] = {.m_playerCost = 100};
    magnet.m_cost[1] = {.m_playerCost = 200, .m_playerCharacterCardCost = 3, .m_characterCardID = "Zolt"};
    Cards().AddCardsToPlayerInventory("Zolt", 2, "Test", false);
    Fill({.rings = 1000});
    const auto upgrade = [&] {
        const bool offered = StoreUtils::GetAffordableItemCount(&magnet);
        const int level = MagnetLevel();
        Buy(magnet.m_identifier);
        EXPECT_EQ(MagnetLevel(), level + offered);
        return std::tuple(MagnetLevel(), Has().rings, Cards().GetNumberOfCardsInPlayerInventory("Zolt"));
    };

    EXPECT_EQ(upgrade(), std::tuple(1, 900, 2));
    EXPECT_EQ(upgrade(), std::tuple(1, 900, 2));
    Cards().AddCardsToPlayerInventory("Zolt", 5, "Test", false);
    EXPECT_EQ(upgrade(), std::tuple(2, 700, 4));
    EXPECT_EQ(upgrade(), std::tuple(2, 700, 4));
}

TEST_F(StorePurchasesTest, ARewardMayBeNamedByItsProduct) {
    StorePurchases::RequestReward("Rings.Small", 1, RewardReason::None, StorePurchases::ShowDialog::No, "Test");
    EXPECT_EQ(Has().rings, 1000);
}

TEST_F(StorePurchasesTest, AnUpgradeIsWithinReachOfWhoCanPayIt) {
    StoreEntry& magnet = *StoreUtils::GetCharacterUpgrade("Zolt", PowerUpType::Magnet);
    const int price = StoreUtils::GetItemCost(magnet);
    for (const int rings : {price - 1, price}) {
        Fill({.rings = rings});
        EXPECT_EQ(StoreUtils::HasEnoughCurrencyForUpgradeLevelUp("Zolt", PowerUpType::Magnet), rings == price);
    }
    for (const bool allowed : {false, true}) {
        magnet.m_cost[0].m_allowVideoPayment = allowed;
        EXPECT_EQ(StorePopulator::IsRewardedVideoUpgradeAllowed(magnet), allowed);
    }
}

TEST_F(StorePurchasesTest, VideosPayForTheTwoCheapestUpgradesFiveTimesInThreeHours) {
    const auto allowVideos = [] {
        int price = 500;
        for (StoreEntry* upgrade : StoreUtils::CharacterUpgrades("Zolt"))
            for (price -= 100; StoreEntry::Cost & cost : upgrade->m_cost)
                cost = {.m_playerCost = price + 1, .m_allowVideoPayment = true};
    };
    allowVideos();
    const std::span upgrades = StoreUtils::CharacterUpgrades("Zolt");
    const StorePopulator::UpgradeList offered = StorePopulator::GetRewardedVideoUpgrades("Zolt");
    EXPECT_THAT(*offered, ElementsAre(upgrades[4], upgrades[3]));
    EXPECT_EQ(StorePopulator::GetRewardedVideoUpgrades("Zolt"), offered);

    for (int video = 0; video < 5; ++video) {
        Fill({});
        ASSERT_EQ(StoreUtils::GetAvailableUpgradesForCharacter("Zolt").size(), 2u);
        ASSERT_TRUE(Buy(upgrades[3]->m_identifier));
        RunSeconds(1.1);
    }
    EXPECT_EQ(MagnetLevel(), 5);
    Fill({});
    EXPECT_FALSE(StoreUtils::UpgradeAvailableForCharacter("Zolt"));

    Open();
    allowVideos();
    EXPECT_FALSE(StorePopulator::IsRewardedVideoUpgradeAllowed("Zolt"));
    LoadEvent::GenerateEvent(ActiveProperties()); // loads a save in which no video was watched
    EXPECT_TRUE(StorePopulator::IsRewardedVideoUpgradeAllowed("Zolt"));
    Open({"--set", "now=2027-01-04T12:05Z"});
    EXPECT_TRUE(StorePopulator::IsRewardedVideoUpgradeAllowed("Zolt"));
}

TEST_F(StorePurchasesTest, OnlyAVideoThatIsWatchedPays) {
    using enum ServiceSettings::VideoAnswer;
    for (const auto& [ready, answer] : {std::pair(false, Watched), {true, Aborted}, {true, Watched}}) {
        ServiceSettings::rewardedReady.Set(ready);
        ServiceSettings::rewardedAnswer.Set(answer);
        const bool pays = ready && answer == Watched;
        const Completions ends;
        ASSERT_TRUE(Buy("VideosForSpins"));
        RunSeconds(1.1);
        EXPECT_THAT(ends.lines, ElementsAre(pays ? "videosforspins Reward" : "videosforspins Fail"));
        EXPECT_EQ(m_events->Count("OnEventAwarded"), pays);
        CloseDialogs();
    }
}

TEST_F(StorePurchasesTest, ACharacterIsGivenOnceAndNeverSoldToHisOwner) {
    StoreEntry& ottel = *StoreContent::GetStoreEntryForCharacter("Ottel");
    for (int reward = 0; reward < 2; ++reward)
        StorePurchases::RequestReward(ottel.m_identifier, 1, RewardReason::None, StorePurchases::ShowDialog::Yes,
                                      StoreReason::CohortRewardSystem);
    EXPECT_TRUE(CharacterState::CharacterUnlocked("Ottel"));
    EXPECT_EQ(Carousel::FrontCharacterID(), "Ottel");
    EXPECT_EQ(m_events->Count("OnPlayerRewarded"), 1);

    ottel.Set(StoreEntry::State::OneShot, false);
    PriceIn(PaymentMethod::Rings, ottel, 10);
    Fill({.rings = 10});
    Buy(ottel.m_identifier);
    EXPECT_EQ(Has().rings, 10);
    EXPECT_FALSE(StoreUtils::IsStoreBusy());
}

TEST_F(StorePurchasesTest, ALinkPaysItsRingsOnce) {
    StoreEntry& link = Entry("Rings Small");
    PriceIn(PaymentMethod::Web, link, 0);
    link.Set(StoreEntry::State::OneShot, true);
    link.m_webLink = "https://news.zoltvrisk.invalid/";
    for (int tap = 0; tap < 2; ++tap) {
        Buy("Rings Small");
        RunSeconds(1.1);
    }
    EXPECT_EQ(Has().rings, 1000);
    EXPECT_THAT(Device::OpenedAddresses(), ElementsAre(link.m_webLink));
}

TEST_F(StorePurchasesTest, TheStarterPackIsPaidAndGivenOnceWheneverTheGameIsKilled) {
    Fill({.stars = 30});
    PropertyStore::SaveImmediate();
    ASSERT_TRUE(StorePromoManager::IsActive(StorePromoManager::StorePromotionRoots::Starter_pack));
    Buy("Starter Bundle");
    EXPECT_EQ(Has(), (Wallets{.stars = 20}));
    EXPECT_FALSE(StorePromoManager::GetActivePromotion());

    std::set<std::string> saves;
    for (int frame = 0; frame < 30; ++frame) {
        RunFrames(1);
        saves.insert(Files::Read(SaveFile::Path()).value());
    }
    ASSERT_GE(saves.size(), 2u); // one before and one after the parts of the pack were given
    for (const std::string& save : saves) {
        m_events.reset();
        Quit();
        ASSERT_TRUE(Files::Write(SaveFile::Path(), save));
        // Without its copy, the server has nothing with which this earlier save could be compared.
        ASSERT_TRUE(Files::DeleteFolder(Paths::Join(Folders::Data(), "home-server")));
        Open();
        Buy("Starter Bundle");
        RunSeconds(1);
        EXPECT_EQ(Has(), (Wallets{5000, 25, 20}));
        EXPECT_EQ(Owned(PowerUpType::Booster_GoldenEnemy), 2);
        EXPECT_FALSE(StorePromoManager::GetActivePromotion());
    }
}

TEST_F(StorePurchasesTest, ASaveThatOwesTooManyPartsStillStarts) {
    std::string owed;
    for (int part = 0; part < 100'000; ++part) owed += "starter_bundle_gr,";
    PropertyStore::Store("Owed Bundle Parts", owed);
    LoadEvent::GenerateEvent(PropertyStore::GetActiveProperties());
    RunSeconds(1);
    EXPECT_EQ(Has().rings, 100 * 5000);
    EXPECT_FALSE(PropertyStore::GetActiveProperties().DoesPropertyExist("Owed Bundle Parts"));
}
