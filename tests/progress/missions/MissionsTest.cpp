#include "common/messages/schema/RunEffectMessages.h"
#include "common/ui/buttons/QVButton.h"
#include "common/ui/timing/UnscaledTimeAnimation.h"
#include "menus/missions/MissionCardFrontEnd.h"
#include "menus/missions/MissionCardHUD.h"
#include "progress/levels/XpSystem.h"
#include "progress/missions/MissionSystemDataSO.h"
#include "progress/rewards/RewardingGameTest.h"
#include "progress/store/StorePurchases.h"
#include "services/platform/notifications/LocalNotificationManager.h"
#include "support/LiveEvents.h"
#include "support/TextsBelow.h"

namespace {

using Stat = StatListener::StatType;
using ServiceSettings::VideoAnswer;

class MissionsTest : public RewardingGameTest {
protected:
    static MissionSystem& Missions() { return MissionSystem::Instance(); }
    static std::string InSlot(int slot) {
        const Ref<Mission> mission = Missions().GetMission(slot);
        return mission ? mission->GetIdentifier() : "";
    }
    static const MissionSystemDataSO& Data() {
        for (const Ref<Asset> asset : Asset::All())
            if (const auto data = asset.As<MissionSystemDataSO>()) return *data;
        throw std::logic_error("no missions");
    }

    // Completes the mission in this slot, whatever it asks for.
    static void Complete(int slot) {
        const Ref<Mission> mission = Missions().GetMission(slot);
        const Stat stat = mission->Specification().Common().statType;
        StatListener::InvokeStat(stat, mission->TargetAmount());
        for (const auto& kind : EnumerationOf<TrackEntityKind>().Members())
            for (int i = 0; i < 20 && !mission->IsMissionComplete(); ++i)
                StatListener::InvokeStat(stat, TrackEntityKind(kind.value));
    }
    // Empties both mission slots. `allowance` is the number of missions that may start before a cooldown.
    void StartRegularSet(std::string_view allowance) {
        LoadWith({{"MissionIdentifier_0", ""},
                  {"MissionSlotProgressionType_0", "Regular"},
                  {"MissionIdentifier_1", ""},
                  {"MissionSlotProgressionType_1", "Regular"},
                  {"MissionActivationsBeforeCooldown", allowance}});
        RunFrames(2);
    }
};

TEST_F(MissionsTest, ARunCompletesTheFirstTwoAndTheirCardsPayOnce) {
    EXPECT_EQ(InSlot(0), "run_500");
    EXPECT_EQ(InSlot(1), "rings_100");
    ASSERT_TRUE(PressPlay());
    ASSERT_TRUE(RunUntil(
        [] { return std::ranges::count_if(Scene::FindAll<MissionCardHUD>(), &MissionCardHUD::CardVisible) == 2; }));
    ASSERT_TRUE(FlyUntil([] { return Missions().GetCompletedMissionCount() == 2; }, 120));
    ASSERT_TRUE(RunUntil(
        [] { return std::ranges::none_of(Scene::FindAll<MissionCardHUD>(), &MissionCardHUD::CardVisible); }, 4));

    PropertyStore::SaveImmediate();
    ASSERT_TRUE(ComeBack() && Settle());
    EXPECT_EQ(InSlot(0) + InSlot(1), "");
    const int rings = Rings();
    OpenPage(MenuEnums::menu_rewards);
    for (const Ref<MissionCardFrontEnd> card : Scene::FindAll<MissionCardFrontEnd>()) {
        card->Action_CollectMission();
        card->Action_CollectMission();
    }
    RunSeconds(2);
    EXPECT_EQ(Rings() - rings, 500);
    EXPECT_EQ(XpSystem::XpAmount(), 200);
    EXPECT_EQ(InSlot(0), "fight_5");
    EXPECT_EQ(InSlot(1), "jump_10");
    for (const Ref<MissionCardFrontEnd> card : Scene::FindAll<MissionCardFrontEnd>())
        EXPECT_EQ(card->CurrentState(), MissionCardInGame::State::InProgressState);
}

TEST_F(MissionsTest, FractionsAddUpAndSurviveARestart) {
    for (int i = 0; i < 3; ++i) StatListener::InvokeStat(Stat::RunDistance, 0.4f);
    PropertyStore::SaveImmediate();
    ASSERT_TRUE(ComeBack());
    StatListener::InvokeStat(Stat::RunDistance, 0.9f);
    EXPECT_EQ(Missions().GetMission(0)->Amount(), 2);
    EXPECT_NEAR(Missions().GetMission(0)->Delta(), 0.1f, 0.001f);
}

TEST_F(MissionsTest, EveryListedMissionExistsAndEveryStatisticHasOne) {
    std::set<Stat> counted;
    for (const auto type : {MissionSet::Type::Beginner, MissionSet::Type::Regular, MissionSet::Type::Infinite}) {
        const MissionSet& set = Data().GetSet(type);
        ASSERT_EQ(std::ssize(set.missionLists), Data().SlotCount());
        for (const MissionList& list : set.missionLists) {
            EXPECT_EQ(std::ssize(list.missionIdentifiers), set.GetNumberOfMissionsInList());
            for (const std::string& id : list.missionIdentifiers) {
                const MissionSpecification* mission = Data().FindSpecification(id);
                ASSERT_TRUE(mission) << id;
                EXPECT_GT(mission->GetTargetAmount(), 0) << id;
                EXPECT_TRUE(!mission->GetRewards().empty() && mission->GetRewards().size() <= 3) << id;
                counted.insert(mission->Common().statType);
            }
        }
    }
    EXPECT_EQ(std::ssize(counted), int(Stat::Count));
}

TEST_F(MissionsTest, OneThatNoListNamesAnyMoreStillPaysWhoHasFinishedIt) {
    for (const char* id : {"fight_30", "springs_12", "boss_2", "power_ups_12", "snapfins_2", "hurdles_by_level"}) {
        LoadWith({{"PendingCollectionIdentifiers_0", fmt::format(R"({{"Identifiers":["{}"]}})", id)}});
        EXPECT_TRUE(Missions().GetMissionForCollection(0)) << id;
    }
}

TEST_F(MissionsTest, TheEleventhOfADayWaitsTwoHoursOrUntilMidnight) {
    StartRegularSet("10");
    const auto finish = [this] {
        Complete(0);
        Missions().CollectMission(0);
        RunFrames(2);
    };
    for (int started = 2; started < 10; ++started) {
        finish();
        ASSERT_NE(InSlot(0), "") << started;
    }
    finish();
    EXPECT_EQ(InSlot(0), "");
    EXPECT_NEAR(Missions().GetTimeUntilNewMission(0).TotalMinutes(), 120, 0.1);
    EXPECT_EQ(ProcessManager::GetSystem<LocalNotificationManager>()->ActiveNotifications().size(), 1u);
    PassHours(1.9);
    EXPECT_EQ(InSlot(0), "");
    PassHours(0.2);
    ASSERT_NE(InSlot(0), "");

    PassHours(12.5); // half past eleven
    finish();
    EXPECT_LT(Missions().GetTimeUntilNewMission(0).TotalMinutes(), 30);
    PassHours(0.5);
    ASSERT_NE(InSlot(0), "");
    finish();
    EXPECT_NE(InSlot(0), "");
}

TEST_F(MissionsTest, AClockThatWasFarAheadLocksNothingForLonger) {
    PassHours(24 * 400);
    Missions().ReplaceMission(1, TimeValidation::GetCurrentTimeUtc());
    StartRegularSet("0");
    PassHours(-24 * 400);
    EXPECT_LE(Missions().GetTimeUntilCanReplaceMission(1).TotalMinutes(), 60);
    PassHours(2.01);
    ASSERT_NE(InSlot(0), "");
    PassHours(13);
    Complete(0);
    Missions().CollectMission(0);
    EXPECT_NE(InSlot(0), "") << "midnight has refilled the allowance";
}

TEST_F(MissionsTest, OnlyAWatchedVideoSwapsAndOnlyItsOwnSlot) {
    OpenPage(MenuEnums::menu_rewards);
    const auto cards = Scene::FindAll<MissionCardFrontEnd>();
    Play("tap SwapButton \n 0.06 tap SwapButton"); // the second tap comes while the card turns over
    RunSeconds(0.5);
    AnswerVideos(VideoAnswer::Aborted);
    cards[0]->Action_SwapMission();
    RunFrames(5);
    cards[0]->Action_SwapMission(); // refused, because the last video has only just started
    RunSeconds(1.5);
    EXPECT_EQ(InSlot(0), "run_500");

    AnswerVideos(VideoAnswer::Watched);
    cards[1]->Action_SwapMission();
    RunSeconds(1.5);
    EXPECT_EQ(InSlot(0), "run_500");
    EXPECT_EQ(InSlot(1), "jump_10");
    EXPECT_FALSE(Missions().CanReplaceMission(1));
    PassHours(1);
    EXPECT_TRUE(Missions().CanReplaceMission(1));

    PressBack(); // closes the open offer, but not the page
    EXPECT_EQ(MenuStack::GetCurrentPageEnum(), MenuEnums::menu_rewards);
    EXPECT_EQ(cards[0]->CurrentState(), MissionCardInGame::State::InProgressState);
}

// The game must check the time again after the tap, because the button still shows the state of the last frame.
TEST_F(MissionsTest, AClockSetBackAsThePlayerTapsRefusesTheSwap) {
    OpenPage(MenuEnums::menu_rewards);
    Missions().ReplaceMission(0, TimeValidation::GetCurrentTimeUtc());
    PassHours(1);
    const Ref<MissionCardFrontEnd> card = Scene::FindAll<MissionCardFrontEnd>()[0];
    card->Action_EnterSwapMissionState();
    RunSeconds(0.5);
    QVButton& button = card->GetObject().FindChild("Face/Swap/SwapVideoButton")->Get<QVButton>();
    ASSERT_TRUE(button.IsInteractable());
    const std::string before = InSlot(0);
    AnswerVideos(VideoAnswer::Watched);
    TimeValidation::SetTrustedTime(TimeValidation::GetCurrentTimeUtc().AddHours(-1));
    button.SimulateClick();
    RunSeconds(1.5);
    EXPECT_EQ(InSlot(0), before);
}

TEST_F(MissionsTest, AVideoEndsAWaitAndTheCardFollowsTheSlot) {
    OpenPage(MenuEnums::menu_rewards);
    StartRegularSet("0");
    RunSeconds(1);
    const auto cards = Scene::FindAll<MissionCardFrontEnd>();
    ASSERT_EQ(cards[1]->CurrentState(), MissionCardInGame::State::CooldownState);
    AnswerVideos(VideoAnswer::Watched);
    cards[0]->Action_SkipCooldown();
    RunSeconds(1.5);
    EXPECT_EQ(InSlot(0), "springs_3");
    EXPECT_EQ(InSlot(1), "");
    EXPECT_FALSE(Missions().CanSkipMissionCooldown(0));

    StartRegularSet("0");
    RunSeconds(1);
    Play("tap SkipVideoButton");
    RunSeconds(0.5);
    EXPECT_THAT(TextsBelow(*cards[0]), testing::Contains(testing::StartsWith("You can skip a wait again in")));

    PassHours(2);
    RunSeconds(1);
    EXPECT_EQ(cards[1]->GetMission(), Missions().GetMission(1));
    EXPECT_EQ(cards[1]->CurrentState(), MissionCardInGame::State::InProgressState);
}

TEST_F(MissionsTest, ThePausePageShowsBothSlotsAndRestsWhenAWaitEndsThere) {
    StartRegularSet("1");
    ASSERT_TRUE(PressPlay());
    Play("2 tap PauseButton");
    RunSeconds(1);
    const auto cards = Scene::FindAll<MissionCardInGame>();
    ASSERT_EQ(cards.size(), 2u);
    EXPECT_EQ(cards[0]->CurrentState(), MissionCardInGame::State::InProgressState);
    EXPECT_EQ(cards[1]->CurrentState(), MissionCardInGame::State::CooldownState);
    PassHours(3);
    EXPECT_FALSE(cards[1]->GetObject().Get<UnscaledTimeAnimation>().IsPlaying());
}

TEST_F(MissionsTest, ADamagedSlotStartsAnewAndTheOtherStillLoads) {
    StatListener::InvokeStat(Stat::CollectRings, 7);
    const ExpectedErrors errors;
    LoadWith({{"PendingCollectionIdentifiers_0", "{no"},
              {"MissionIdentifier_0", "gone"},
              {"MissionSlotProgressionType_0", "Count"},
              {"MissionSlotProgressionIndex_0", "2147483647"},
              {"MissionSlotProgressionMissionCooldown_0", "-5"}});
    RunFrames(2);
    EXPECT_EQ(errors.Texts().size(), 1u);
    EXPECT_EQ(InSlot(0), "springs_3");
    EXPECT_EQ(Missions().GetMission(1)->Amount(), 7);
}

TEST_F(MissionsTest, ASlotThatFindsNoMissionCostsNothingAndSaysSoOnce) {
    auto& endless = const_cast<MissionSet&>(Data().GetSet(MissionSet::Type::Infinite));
    std::ranges::fill(endless.missionLists[0].missionIdentifiers, "gone");
    const ExpectedErrors errors;
    LoadWith({{"MissionIdentifier_0", ""}, {"MissionSlotProgressionType_0", "Infinite"}});
    RunFrames(100);
    PropertyStore::SaveImmediate();
    EXPECT_EQ(errors.Texts().size(), 1u);
    EXPECT_EQ(PropertyStore::GetActiveProperties().GetInt("MissionActivationsBeforeCooldown"), 10);
}

TEST_F(MissionsTest, ATakeoverReplacesAMissionWhoseEnemiesAreAway) {
    const auto& missions = Data().GetSet(MissionSet::Type::Regular).missionLists[0].missionIdentifiers;
    const auto snapfins = std::ranges::find(missions, "snapfins_1");
    LoadWith({{"MissionIdentifier_0", ""},
              {"MissionSlotProgressionType_0", "Regular"},
              {"MissionSlotProgressionIndex_0", std::to_string(snapfins - missions.begin())}});
    RunFrames(2);
    ASSERT_EQ(InSlot(0), "snapfins_1");
    StatListener::InvokeStat(Stat::DestroyEnemies, TrackEntityKind::MultiLanePatrolEnemy);
    EXPECT_EQ(Missions().GetMission(0)->Amount(), 0);

    StartEvent({.id = "takeover", .effects = {GameServerAPI::EventEffectContentSet{"", true}}});
    EventDispatch::GenerateEvent("OnContentSetLoaded");
    ASSERT_TRUE(Missions().GetMission(0));
    EXPECT_TRUE(Missions().GetMission(0)->Specification().Common().validDuringTakeover);
    EXPECT_EQ(InSlot(1), "rings_100");
}

}
