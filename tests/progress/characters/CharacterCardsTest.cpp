#include "CharactersTest.h"
#include "common/time/TimeValidation.h"
#include "menus/characters/dialogs/Dialog_CardDailyCap.h"
#include "menus/characters/lists/RunSummaryRolvo.h"
#include "menus/triggers/MenuTriggers.h"
#include "progress/characters/Characters.h"
#include "progress/characters/cards/CharacterCardImageLoader.h"
#include "progress/liveevents/effects/EventCardWeights.h"
#include "run/collectables/cards/TrackCardCollectable.h"
#include "run/hud/cards/HudContent_CardCollection.h"
#include "services/platform/ServiceSettings.h"
#include "services/server/VriskServer.h"
#include "services/tuning/CharacterSections.h"
#include "support/ExpectedErrors.h"
#include "support/LiveEvents.h"
#include "support/Reports.h"

using testing::Contains, testing::ElementsAre, testing::IsSupersetOf, testing::SizeIs;

namespace {

using enum CharacterCardRarity;
constexpr auto onTrack = CharacterCardSystem::CardWeightingTypes::TrackDropWeighting;

class CharacterCardsTest : public CharactersTest {
protected:
    static std::vector<Ref<TrackCardCollectable>> CardsOnTrack() { return Scene::FindAll<TrackCardCollectable>(); }
    static bool CapDialogShows() { return DialogStack::GetDialogShown() == "Card Daily Cap"; }
    static void SetStarRings(int count) { RingStorage::SpendStarRings(RingStorage::TotalStarRings() - count, "Test"); }
    void LayNewTrack() {
        EventDispatch::GenerateEvent("ResetTrackState");
        RunSeconds(3);
    }
    void FindCardsUpToTheCap(std::vector<ExtraCardDrops> prices) {
        StartCardEvent("Ottel", /*dailyCap=*/10, prices);
        Cards().AddCardsToPlayerInventory("Glimmet", 10, CharacterCardSystem::CollectedInRun);
        LayNewTrack();
        ASSERT_FALSE(Cards().ShouldDisplayDailyCapDialog());
        Cards().AddCardsToPlayerInventory("Glimmet", 1, CharacterCardSystem::RunSpring);
        LayNewTrack();
        EXPECT_THAT(CardsOnTrack(), SizeIs(0));
        Play("tap PlayButton");
        RunSeconds(0.5);
        ASSERT_TRUE(CapDialogShows());
    }
};

TEST_F(CharacterCardsTest, AmountsThatCannotBeChangeNothing) {
    GiveCards("Ottel", 5);
    const ExpectedErrors errors;
    EXPECT_FALSE(Cards().AddCardsToPlayerInventory("Ottel", -3, "Test"));
    EXPECT_FALSE(Cards().RemoveCardsFromPlayerInventory("Ottel", 6, "Test"));
    EXPECT_TRUE(Cards().RemoveCardsFromPlayerInventory("Ottel", 5, "Test"));
    EXPECT_EQ(CardsOf("Ottel"), 0);
    EXPECT_THAT(errors.Texts(), SizeIs(2));
}

TEST_F(CharacterCardsTest, ARaritySharesItsWeightAndASpotlightHasItsOwn) {
    CharacterCardWeighting weighting;
    weighting.InitialiseWeightings({{{Rare, 10}, {Epic, 0}}, {{"Yurra", 5}, {"Ottel", 0}}});
    std::map<std::string, int> drawn;
    for (int draw = 0; draw < 9000; ++draw) ++drawn[weighting.SelectRandomCharacterType()];
    std::vector<std::string> rare = Characters::Tuning().CharacterIDs();
    std::erase_if(rare, [](const std::string& id) { return Characters::RarityOf(id) != Rare; });
    EXPECT_THAT(drawn, SizeIs(rare.size() + 1));
    EXPECT_NEAR(drawn["Yurra"], 3000, 200);
    for (const std::string& id : rare) EXPECT_NEAR(drawn[id], 6000.0 / rare.size(), 200) << id;
    EXPECT_EQ(weighting.GetSpotlitCharacterCount(), 1);
}

TEST_F(CharacterCardsTest, CardsOfARunArePoppedUpSavedReportedOnceAndSummedUp) {
    StartCardEvent("Lottle");
    RunSeconds(3); // until the event's track is generated
    ASSERT_TRUE(PressPlay());
    HandMadeEvent({.id = "another"}).Start(); // must not change the track
    ASSERT_TRUE(FlyUntilEvent("CardCollectibleCollected"));
    for (const Ref<TrackCardCollectable>& card : CardsOnTrack())
        if (CardsOf("Lottle") < 3) card->NotifyCollection();
    RemoveEvent("cards");
    RunFrames(1);
    EXPECT_THAT(CardsOnTrack(), SizeIs(0));
    EXPECT_FALSE(Cards().HasChanceOfDropping(onTrack, "Lottle"));

    const auto popUps = [] {
        return The<HudContent_CardCollection>().GetObject().FindAllBelow<CharacterCardImageLoader>().size();
    };
    EXPECT_FALSE(FlyUntil([&] { return popUps() > 2; }, 2));
    EXPECT_EQ(popUps(), 1);
    EXPECT_TRUE(FlyUntil([&] { return popUps() == 0; }, 1.2));
    EXPECT_THAT(Saved("CharID_Lottle"), testing::HasSubstr("\"m_cards\":3"));

    ASSERT_TRUE(RunUntil([this] { return m_hand.Tap("PauseButton"); }));
    RunSeconds(1.5);
    const Ref<RunSummaryRolvo> summary = Scene::FindFirst<RunSummaryRolvo>();
    ASSERT_TRUE(summary);
    EXPECT_THAT(TextsBelow(*summary), IsSupersetOf({"Lottle", "x3", "3/60"}));

    MenuTriggers::Instance()->Trigger_QuitMidGame();
    ASSERT_TRUE(ReachMenu());
    std::vector<std::string> reports;
    for (const Report& report : Reports("resource_given"))
        if (report["resource_type"] == "Cards") reports.push_back(report["resource"] + " " + report["quantity"]);
    EXPECT_THAT(reports, ElementsAre("Lottle_Cards 3"));
}

TEST_F(CharacterCardsTest, AnEventsHeroShinesInTheSummaryOfARun) {
    StartCardEvent("Lottle");
    RunSeconds(3); // until the event's track is generated
    ASSERT_TRUE(PressPlay() && RunUntilEvent("OnNewGameHudShown"));
    for (const auto& [hero, count] : {std::pair("Glimmet", 1), {"Scutt", 3}, {"Truffa", 2}, {"Lottle", 2}})
        Cards().AddCardsToPlayerInventory(hero, count, CharacterCardSystem::CollectedInRun);
    ASSERT_TRUE(Tap("PauseButton"));
    RunSeconds(3);
    // All heroes except the event's own hero, in the order of the summary: the rarest comes last.
    std::vector<std::string> regular;
    const RunSummaryRolvo& summary = The<RunSummaryRolvo>();
    for (int item = 0; item < summary.ItemCount(); ++item)
        if (const auto* column = dynamic_cast<const CharacterCardGroupModel*>(&summary.ModelAt(item)))
            for (const CharacterCardModel& card : column->CardsWithAmount) regular.push_back(card.CharacterID);
    EXPECT_THAT(regular, ElementsAre("Truffa", "Scutt", "Glimmet"));
    SavePicture("EventCards");
    const Ref<Object> rays = Scene::FindByName("[Particle] Epic");
    ASSERT_TRUE(rays);
    EXPECT_THAT(TextsBelow(rays->Parent()->Get<Rectangle>()), Contains("Lottle"));
    Play("tap ResumeButton");
    RunSeconds(1);
    EXPECT_FALSE(Scene::FindByName("[Particle] Epic"));
}

TEST_F(CharacterCardsTest, ARunBeyondTheCapIsPaidOnceAndTheNextCostsMoreUntilMidnight) {
    SetStarRings(9);
    FindCardsUpToTheCap({{3}, {5}});
    Play("tap CardsForStarRings");
    The<Dialog_CardDailyCap>().Action_UseKorvexForExtraRun();
    ASSERT_TRUE(RunUntilEvent("OnNewGameStarted"));
    EXPECT_EQ(RingStorage::TotalStarRings(), 6);
    EXPECT_FALSE(CardsOnTrack().empty());

    MenuTriggers::Instance()->Trigger_QuitMidGame();
    ASSERT_TRUE(ReachMenu());
    Settle();
    Play("tap PlayButton");
    ASSERT_TRUE(CapDialogShows());
    EXPECT_THAT(TextsBelow(The<Dialog_CardDailyCap>()), Contains("5"));

    TimeValidation::SetTrustedTime(TimeValidation::GetCurrentTimeUtc().Date().AddDays(1).AddSeconds(1));
    LayNewTrack();
    EXPECT_FALSE(Cards().ShouldDisplayDailyCapDialog());
}

TEST_F(CharacterCardsTest, AfterMidnightARunWithCardsCostsNothing) {
    SystemRef<VriskServer>()->Disconnect(); // another login would set the clock back
    SetStarRings(9);
    FindCardsUpToTheCap({{3}});
    TimeValidation::SetTrustedTime(TimeValidation::GetCurrentTimeUtc().Date().AddDays(1).AddSeconds(1));
    Play("tap CardsForStarRings");
    ASSERT_TRUE(RunUntilEvent("OnNewGameStarted"));
    EXPECT_EQ(RingStorage::TotalStarRings(), 9);
    EXPECT_FALSE(CardsOnTrack().empty());
}

TEST_F(CharacterCardsTest, ATrackWithoutCardsIsReplacedAfterMidnight) {
    SystemRef<VriskServer>()->Disconnect(); // another login would set the clock back
    FindCardsUpToTheCap({{3}});
    Play("tap Close");
    RunSeconds(1);
    TimeValidation::SetTrustedTime(TimeValidation::GetCurrentTimeUtc().Date().AddDays(1).AddSeconds(1));
    Play("tap PlayButton");
    ASSERT_TRUE(RunUntilEvent("OnNewGameStarted"));
    EXPECT_FALSE(CardsOnTrack().empty());
}

TEST_F(CharacterCardsTest, ACapFromAWrongFutureHoldsUntilMidnight) {
    const DateTime now = TimeValidation::GetCurrentTimeUtc();
    TimeValidation::SetTrustedTime(now.AddDays(400));
    CharacterCardDailyLimits limits;
    limits.Initialise(10, {});
    limits.CountCardsCollected(11);

    const std::pair<DateTime, bool> checks[] = {
        {now, true}, {now.AddDays(-1), true}, {now, true}, {now.Date().AddDays(1).AddSeconds(1), false}};
    for (const auto& [time, isMet] : checks) {
        TimeValidation::SetTrustedTime(time);
        limits.CheckDailyLimit();
        EXPECT_EQ(limits.MetDailyLimit(), isMet);
    }
}

TEST_F(CharacterCardsTest, TheCapEndsWithItsEventSoThatSpringsGiveCardsInTheNextOne) {
    FindCardsUpToTheCap({{3}});
    EXPECT_TRUE(Cards().DailyCardSpawnLimitReached());
    RemoveEvent("cards");
    StartEvent({"springs", {GameServerAPI::EventEffectSpringRewards{.uniqueId = "springs"}}});
    EXPECT_FALSE(Cards().DailyCardSpawnLimitReached());
    EXPECT_FALSE(Cards().ShouldDisplayDailyCapDialog());
}

TEST_F(CharacterCardsTest, WhoDoesNotPayBeyondTheCapRunsWithoutCards) {
    SetStarRings(9);
    FindCardsUpToTheCap({{3}});
    Play("tap RunInstead");
    ASSERT_TRUE(RunUntilEvent("OnNewGameStarted"));
    EXPECT_THAT(CardsOnTrack(), SizeIs(0));
    EXPECT_EQ(RingStorage::TotalStarRings(), 9);
}

TEST_F(CharacterCardsTest, TooFewStarRingsBuyNoRunNowOrLater) {
    SetStarRings(1);
    FindCardsUpToTheCap({{3}});
    Play("tap CardsForStarRings \n 1 tap Confirm");
    ASSERT_TRUE(RunUntil(&CapDialogShows));
    Play("0.5 tap Close");
    RunSeconds(1);

    SetStarRings(9);
    GiveRings(500);
    ASSERT_TRUE(
        StorePurchases::RequestPurchase(StoreUtils::GetCharacterUpgrade("Zolt", PowerUpType::Magnet)->m_identifier,
                                        StorePurchases::LowCurrencyResponse::Fail, "Test"));
    RunSeconds(2);
    EXPECT_EQ(RingStorage::TotalStarRings(), 9);
    EXPECT_FALSE(m_events->Has("OnNewGameStarted"));

    RemoveEvent("cards");
    EXPECT_TRUE(PressPlay()); // without the event, the number of cards per day is not limited
}

TEST_F(CharacterCardsTest, AnAbortedVideoCanBeTriedAgain) {
    FindCardsUpToTheCap({{.costRewardedVideo = true}});
    ServiceSettings::rewardedAnswer.Set(ServiceSettings::VideoAnswer::Aborted);
    Play("tap CardsForVideo");
    RunSeconds(2);
    EXPECT_FALSE(Cards().HasPurchasedExtraCardsRun());

    ServiceSettings::rewardedAnswer.Set(ServiceSettings::VideoAnswer::Watched);
    Play("tap CardsForVideo");
    ASSERT_TRUE(RunUntilEvent("OnNewGameStarted"));
    EXPECT_FALSE(CardsOnTrack().empty());
    EXPECT_TRUE(RunUntil([] { return !IsBlocked(); }, 2));
}

}
