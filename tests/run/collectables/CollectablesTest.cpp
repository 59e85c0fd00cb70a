#include "app/modes/GameState.h"
#include "common/bundles/AssetManager.h"
#include "common/messages/schema/RunEffectMessages.h"
#include "common/saves/PropertyStore.h"
#include "common/time/TimeValidation.h"
#include "core/json/JSONRecord.h"
#include "core/systems/SystemRef.h"
#include "engine/text/TimeZone.h"
#include "play/PlayedGameTest.h"
#include "progress/characters/cards/CharacterCardSystem.h"
#include "progress/collectables/DailyCollectibleFallbackReward.h"
#include "progress/collectables/DailyCollectibleProgression.h"
#include "progress/collectables/DailyCollectibleSystem.h"
#include "progress/liveevents/EventData.h"
#include "progress/store/StoreContent.h"
#include "progress/wallets/RingStorage.h"
#include "run/collectables/DailyCollectibleTrackItem.h"
#include "run/collectables/EventCollectableDistanceGenerator.h"
#include "run/player/Zolt.h"
#include "run/player/ZoltSplineTracker.h"
#include "run/rings/Korvex.h"
#include "run/rings/KorvexGenerator.h"
#include "run/track/pacing/Difficulty.h"
#include "support/LiveEvents.h"

using testing::ElementsAre;

namespace {

Ref<Object> Template(std::string_view name) { return AssetManager::Instance()->LoadObject<Object>(name); }
void PassDays(double days) {
    Clock::SetDeviceMilliseconds(DateTime::UtcNow().AddDays(days).UnixMilliseconds());
    TimeValidation::SetTrustedTime(DateTime::UtcNow());
}

// A daily event for the test. Its items are named by their order, and its two days pay 1 and 2 star rings.
struct DailyEvent : Tracked, IDailyCollectibleDataAdapter {
    DailyEvent(std::vector<int> orders, float gap = 50) {
        auto assets = std::make_shared<DailyCollectibleAssetData>();
        for (const int order : orders)
            assets->trackItems.push_back({.identifier = std::to_string(order),
                                          .order = order,
                                          .minSpawnRange = gap,
                                          .maxSpawnRange = gap,
                                          .collectibleItem = Template("daily_collectible")});
        data.assetData = assets;
        data.eventParams = {{Stars(1), Stars(2)}, Stars(0)};
        data.progression = std::make_shared<DailyCollectibleProgression>("Parcels", "parcels-1");
        data.progression->InitialiseCollectibleState(int(orders.size()));
        data.progression->InitialiseNumberOfDays(2, 3);
    }
    bool FillData(DailyCollectibleData& filled) override {
        filled = data;
        return true;
    }
    static std::shared_ptr<DailyCollectibleReward> Stars(int count) {
        auto reward = std::make_shared<DailyCollectibleReward>();
        reward->InitialiseShopReward("Single Star Reward", count);
        return reward;
    }

    DailyCollectibleData data;
};

class CollectablesTest : public PlayedGameTest {
protected:
    void SetUp() override {
        ASSERT_TRUE(Install(1));
        PassDays(0);
    }
    void TearDown() override {
        m_daily.reset();
        m_bundle.reset();
        PlayedGameTest::TearDown();
    }

    static DailyCollectibleSystem& Daily() { return *SystemRef<DailyCollectibleSystem>(); }
    DailyEvent& BeginDaily(std::vector<int> orders, float gap = 50) {
        m_daily = std::make_unique<DailyEvent>(std::move(orders), gap);
        Daily().HandleDailyCollectibleDataAcquire(*m_daily, /*loadedFromSave=*/false);
        return *m_daily;
    }
    void BeginTokens(GameServerAPI::EventEffectTrackCollection tokens) {
        tokens.numToCollect = 1000;
        m_bundle.emplace().effectTrackCollection = {{Template("track_token")}};
        StartEvent({"tokens", {tokens}}, *m_bundle);
    }
    [[nodiscard]] bool StartUnharmed() {
        if (!PressPlay()) return false;
        Zolt::Tracker()->SetInvulnerable(true);
        return true;
    }

    std::unique_ptr<DailyEvent> m_daily;
    std::optional<ZoltVrisk::Server::EventData> m_bundle;
};

}

TEST_F(CollectablesTest, OneStarRingADayIsCollectedAndAMissedOneComesAgain) {
    EXPECT_FALSE(KorvexGenerator::CanSpawnKorvex(499));
    const int wallet = RingStorage::TotalStarRings();
    ASSERT_TRUE(StartUnharmed());
    ASSERT_TRUE(FlyUntil([] { return !KorvexGenerator::CanSpawnKorvex(1e6) && Scene::FindFirst<Korvex>(); }, 300));
    ASSERT_TRUE(FlyUntil([] { return KorvexGenerator::CanSpawnKorvex(1e6) || !Scene::FindFirst<Korvex>(); }, 60));
    ASSERT_TRUE(FlyUntil([&] { return RingStorage::TotalStarRings() > wallet; }, 600));

    Quit();
    ASSERT_TRUE(ComeBack());
    EXPECT_FALSE(KorvexGenerator::CanSpawnKorvex(1e6));
    // This date is in the future, because the clock was wrong when it was stored.
    PropertyStore::Store("Korvex_Today", "1/1/2040 12:00:00 AM");
    PropertyStore::ProcessSaveString(PropertyStore::GetSaveContentsString());
    EXPECT_FALSE(KorvexGenerator::CanSpawnKorvex(1e6));
    PassDays(1);
    EventDispatch::GenerateEvent("ResetTrackState");
    EXPECT_TRUE(KorvexGenerator::CanSpawnKorvex(1e6));
}

TEST_F(CollectablesTest, WestOfGreenwichTheSecondStarRingComesAtMidnightToo) {
    TimeZone::Set("Pacific/Pago_Pago"); // the local time is ten in the evening of the day before
    PropertyStore::Remove("Korvex_Today");
    PropertyStore::ProcessSaveString(PropertyStore::GetSaveContentsString());
    KorvexGenerator::KorvexCollected();
    EXPECT_FALSE(KorvexGenerator::CanSpawnKorvex(1e6));
    PassDays(0.1);
    EventDispatch::GenerateEvent("ResetTrackState");
    EXPECT_TRUE(KorvexGenerator::CanSpawnKorvex(1e6));
}

TEST_F(CollectablesTest, TheDaysItemsComeInOrderAndPayOnceEvenAfterMidnightInTheRun) {
    const DailyEvent& event = BeginDaily({2, 0, -1, 1});
    ASSERT_TRUE(StartUnharmed());
    std::vector<int> collected;
    ASSERT_TRUE(FlyUntil(
        [&] {
            for (int item = 0; item < 4; ++item)
                if (Daily().HasBeenCollected(item) && !std::ranges::count(collected, item)) collected.push_back(item);
            return Daily().IsRewardDue();
        },
        900));
    EXPECT_THAT(collected, ElementsAre(1, 3, 0, 2));

    PassDays(1);
    EventDispatch::GenerateEvent("OnApplicationFocus", true);
    ASSERT_TRUE(Daily().IsRewardDue());
    const int wallet = RingStorage::TotalStarRings();
    Daily().CollectDailyReward();
    Daily().CollectDailyReward();
    EXPECT_EQ(RingStorage::TotalStarRings(), wallet + 1);

    EventDispatch::GenerateEvent("TrackReloadStarted");
    EXPECT_FALSE(Daily().HasBeenCollected(0));
    EXPECT_EQ(event.data.progression->CurrentDayIndex(), 1);
    EXPECT_EQ(Daily().GetReward()->GetQuantity(), 2);
}

// The player only leaves the game and comes back. So each day begins before a server has confirmed the time.
TEST_F(CollectablesTest, WhoNeverClosesTheGameGetsEachDaysPrize) {
    const DailyEvent& event = BeginDaily({0});
    for (int day = 0; day < 7; ++day) {
        EXPECT_EQ(event.data.progression->CurrentDayIndex(), day % 2) << day;
        event.data.progression->SetCollected(0);
        Daily().CollectDailyReward();
        World::SetFocus(false);
        World::SetPaused(true);
        PassDays(1);
        World::SetPaused(false);
        World::SetFocus(true);
        ASSERT_TRUE(RunUntil(&TimeValidation::TrustedTime));
    }
}

TEST_F(CollectablesTest, ARewardThatCannotBeGivenIsNotDueForEver) {
    const DailyEvent& event = BeginDaily({0});
    event.data.eventParams.dailyRewards[0]->InitialiseShopReward("No Such Thing", 1);
    event.data.progression->SetCollected(0);
    const ExpectedErrors errors;
    Daily().CollectDailyReward();
    EXPECT_THAT(errors.Texts(), ElementsAre(testing::HasSubstr("No store entry found")));
    EXPECT_FALSE(Daily().IsRewardDue());
}

TEST_F(CollectablesTest, AnEventThatEndsInARunLastsUntilItsEndAndThenTheNextBegins) {
    BeginDaily({0, 1});
    ASSERT_TRUE(StartUnharmed());
    Daily().HandleDataDestroy();
    BeginDaily({0, 1, 2});
    ASSERT_TRUE(FlyUntil([] { return Daily().HasBeenCollected(0); }, 300));
    EXPECT_EQ(Daily().GetTrackItemData().size(), 2);

    EventDispatch::GenerateEvent("TrackReloadStarted");
    EXPECT_EQ(Daily().GetTrackItemData().size(), 3);
}

TEST_F(CollectablesTest, AnEventThatEndsDuringTheResultsMakesRoomOnTheMainMenu) {
    BeginDaily({0, 1});
    ASSERT_TRUE(PressPlay() && Die() && Tap("DeclineButton") && PassTheAnimals());
    Daily().HandleDataDestroy();
    BeginDaily({0, 1, 2});
    EXPECT_EQ(Daily().GetTrackItemData().size(), 2);

    ASSERT_TRUE(Tap("HomeButton") && ReachMenu());
    EXPECT_EQ(Daily().GetTrackItemData().size(), 3);
}

TEST_F(CollectablesTest, ADayThatBeginsDuringTheResultsHasItsItemsInTheNextRun) {
    const DailyEvent& event = BeginDaily({0});
    for (const std::string_view way : {"HomeButton", "AgainButton"}) {
        ASSERT_TRUE(PressPlay() && Die());
        event.data.progression->SetCollected(0);
        Daily().CollectDailyReward();
        ASSERT_TRUE(Tap("DeclineButton") && PassTheAnimals());
        RunSeconds(3); // until the next track is ready
        PassDays(1);
        // The second time, the player has the results open at midnight.
        if (way == "HomeButton") EventDispatch::GenerateEvent("OnApplicationFocus", true);

        ASSERT_TRUE(Tap(way) && (way == "AgainButton" || (ReachMenu() && PressPlay())));
        ASSERT_TRUE(RunUntil(&AppModes::IsRacing));
        EXPECT_TRUE(Scene::FindFirst<DailyCollectibleTrackItem>()) << way;
        AppModes::RequestReset(AppMode::Menu, /*exitingRace=*/true);
        ASSERT_TRUE(ReachMenu());
    }
}

TEST_F(CollectablesTest, WhoOutrunsTheCalendarGetsTheLesserReward) {
    DailyCollectibleProgression& days = *BeginDaily({0}).data.progression;
    PassDays(1);
    // On the event's second day, only three rewards are possible without changing the clock. So the fourth one counts
    // as cheating.
    for (const bool isCheat : {false, false, false, true}) {
        EXPECT_EQ(days.ShouldAwardCheatReward(), isCheat);
        days.SetAwardedCurrentDayReward("");
    }
    EXPECT_EQ(days.TimesDayHasBeenRewarded(0), 2);
    EXPECT_EQ(days.TimesDayHasBeenRewarded(1), 1);

    TimeValidation::SetTrustedTime(false);
    for (const bool isCheat : {false, false, false, true}) {
        EXPECT_EQ(days.ShouldAwardCheatReward(), isCheat);
        days.AdvanceRewardScheduleDay();
    }
    // A reward on a trusted clock forgives nothing while there are more rewards than days.
    TimeValidation::SetTrustedTime(true);
    days.SetAwardedCurrentDayReward("");
    TimeValidation::SetTrustedTime(false);
    EXPECT_TRUE(days.ShouldAwardCheatReward());
    days.HandleRewardScheduleUpdate(2, -1);
    EXPECT_FALSE(days.ShouldAwardCheatReward());
}

TEST_F(CollectablesTest, ProgressIsSavedAndDatesThatCannotBeReadHarmNobody) {
    DailyCollectibleProgression& days = *BeginDaily({0, 1}).data.progression;
    days.SetCollected(1);
    const std::string saved = JSONRecord::Write(days);
    EXPECT_THAT(saved, testing::StartsWith(R"({"m_collectedCollectibles":[false,true],)"));
    EXPECT_EQ(JSONRecord::Read<DailyCollectibleProgression>(saved)->EventStartTime().Date(),
              days.EventStartTime().Date());

    const auto damaged = JSONRecord::Read<DailyCollectibleProgression>(
        R"({"m_totalNonCheatRewardsReceived":9,"m_eventStartTimeString":"?","m_localDayStartTimeString":""})");
    EXPECT_FALSE(damaged->ShouldAwardCheatReward());
    EXPECT_EQ(damaged->CurrentDayStartTimeLocal(), DailyCollectibleProgression::GetLocalTime());
}

TEST_F(CollectablesTest, ACharacterThatThePlayerHasIsReplacedByTheFallback) {
    StoreEntry& character = *StoreContent::GetStoreEntry("Single Gem Reward");
    character.m_type = StoreEntryType::Character;
    DailyCollectibleFallbackReward reward;
    reward.InitialiseShopReward(character.m_identifier, 1, "Single Star Reward", 7);

    character.m_character = "Brinza";
    EXPECT_EQ(reward.GetRewardStoreEntry(), &character);
    character.m_character = "Zolt";
    const int wallet = RingStorage::TotalStarRings();
    EXPECT_TRUE(reward.Award("test"));
    EXPECT_EQ(RingStorage::TotalStarRings(), wallet + 7);
}

TEST_F(CollectablesTest, EachDaysCardsAreItsOwnThoughTheyShareAnEntryOfTheStore) {
    const DailyEvent& event = BeginDaily({0});
    event.data.eventParams.dailyRewards[0]->InitialiseCharacterCardReward("Brinza", 3);
    event.data.eventParams.dailyRewards[1]->InitialiseCharacterCardReward("Lottle", 5);
    for (const auto& reward : Daily().GetAllRewards()) ASSERT_TRUE(reward->GetRewardStoreEntry());

    event.data.progression->SetCollected(0);
    Daily().CollectDailyReward();
    EXPECT_EQ(CharacterCardSystem::Instance().GetNumberOfCardsInPlayerInventory("Brinza"), 3);
    EXPECT_EQ(CharacterCardSystem::Instance().GetNumberOfCardsInPlayerInventory("Lottle"), 0);
}

TEST_F(CollectablesTest, TokensKeepTheirDistanceUnlessForced) {
    using Tokens = EventCollectableDistanceGenerator;
    EXPECT_FALSE(Tokens::CalculateNextCollectableDistance(100, /*forceSpawn=*/true));
    BeginDaily({0}, 1000);
    BeginTokens({.minDistanceOtherCollectibles = 10,
                 .enableDifficultyBasedSpawnDistance = true,
                 .minSpawnDistances = std::vector<float>{100, 300}});
    const auto fits = [](float distance) { return Tokens::CalculateNextCollectableDistance(distance, false); };
    EXPECT_TRUE(fits(990) && !fits(995) && Tokens::CalculateNextCollectableDistance(995, /*forceSpawn=*/true));

    Tokens::OnCollectibleSpawned(50);
    EXPECT_TRUE(!fits(149) && fits(150));
    for (int spring = 0; spring < 6; ++spring) Difficulty::IncreaseDifficultyLevel();
    Tokens::OnCollectibleSpawned(150);
    EXPECT_TRUE(!fits(449) && fits(450));

    RemoveEvent("tokens");
    EXPECT_FALSE(fits(2000));
}

TEST_F(CollectablesTest, TokensAreCollectedAndTheirEventMayEndInTheRun) {
    BeginTokens({});
    ASSERT_TRUE(StartUnharmed());
    ASSERT_TRUE(FlyUntil([this] { return m_events->Has("EventCollectibleCollected"); }, 200));
    RemoveEvent("tokens");
    const int landings = m_events->Count("OnSpringEnd");
    EXPECT_TRUE(FlyUntil([&] { return m_events->Count("OnSpringEnd") > landings; }, 90));
}
