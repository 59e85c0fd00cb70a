/*
 * Tests gifts that are offered once, partly in the booted game, where the dialog appears on
 * arrival in the main menu, and partly on OneOffPromo objects alone. An offer depends on the
 * dates, the country and a stage that hasn't been claimed, and the welcome gift also waits for a
 * run after the start of the game. Claims are part of the save, so they outlast a boot and change
 * when another save is loaded.
 */
#include "progress/promotions/OneOffPromo.h"
#include "common/messages/schema/EconomyMessages.h"
#include "common/saves/PropertyStore.h"
#include "common/time/TimeValidation.h"
#include "menus/promotions/Dialog_OneOffPromo.h"
#include "menus/promotions/OneOffPromoHandler.h"
#include "progress/stats/PlayerStats.h"
#include "progress/wallets/RingStorage.h"
#include "services/tuning/GameData.h"
#include "shell/stacks/DialogStack.h"
#include "shell/stacks/MenuStack.h"
#include "support/BootedGameTest.h"
#include "support/ServerTuning.h"

namespace {

constexpr std::string_view giftDialog = OneOffPromoHandler::DialogOneOffPromoIdentifier;

class OneOffPromoTest : public BootedGameTest {
protected:
    // Waits for the trusted time too, because the gifts are bound to dates.
    [[nodiscard]] bool BootWithGifts() {
        return Boot({"--set", "skip-gifts=false"}) && RunUntil([] { return TimeValidation::TrustedTime(); });
    }
    static void CountRuns(int count) { PlayerStats::IncreaseStat(PlayerStats::StatNames::NumberOfRuns_Total, count); }
    // Goes to the options first, because the gift is offered on arrival and the game may already
    // stand in the main menu. Each move has to end before the next one begins.
    void EnterMainMenu() {
        for (const MenuEnums page : {MenuEnums::menu_options, MenuEnums::menu_main}) {
            MenuStack::MoveToPage(page);
            ASSERT_TRUE(RunUntil([] { return !MenuStack::IsTransitioning(); }));
        }
    }
    // The dialog comes a moment after the menu does, so the wait is part of the question.
    bool IsOfferedOnArrival() {
        EnterMainMenu();
        RunSeconds(0.6);
        return DialogStack::GetDialogShown() == giftDialog;
    }
    // Takes fractions and negative numbers: -1 is this time yesterday. Counting from the game's
    // own clock keeps the tests independent of the day they run on.
    static DateTime InDays(double days) { return TimeValidation::GetCurrentTimeUtc().AddSeconds(days * 86400); }
};

TEST_F(OneOffPromoTest, TheWelcomeGiftPaysEachStageOnceAndTheSecondAfterARestart) {
    ASSERT_TRUE(BootWithGifts());
    ASSERT_TRUE(BootWithGifts()); // a player who makes only one run at a time gets the gift too
    EXPECT_FALSE(IsOfferedOnArrival()) << "before a run";
    CountRuns(1);
    const int rings = RingStorage::TotalBankedRings();
    EnterMainMenu(); // this visit to the menu is too short for the dialog to appear
    ASSERT_TRUE(IsOfferedOnArrival());
    // The gift is claimed twice by hand, and then Confirm is tapped as well. Still the wallet may
    // grow by 1500 only once.
    for (int tap = 0; tap < 2; ++tap) DialogStack::CurrentDialog().As<Dialog_OneOffPromo>()->Action_Claim();
    Play("tap Confirm");
    RunSeconds(1);
    EXPECT_EQ(RingStorage::TotalBankedRings(), rings + 1500);
    EXPECT_FALSE(DialogStack::IsDialogShown());
    // Another run isn't enough for the second stage, which also needs a new start of the game.
    CountRuns(1);
    EXPECT_FALSE(IsOfferedOnArrival());
    EXPECT_TRUE(PropertyStore::GetActiveProperties().GetBool("OneOffPromoClaimed_WelcomeGift_1_1_2024_Stage1"));

    ASSERT_TRUE(BootWithGifts());
    EXPECT_FALSE(IsOfferedOnArrival()) << "before a run";
    CountRuns(1);
    ASSERT_TRUE(IsOfferedOnArrival());
    const int starRings = RingStorage::TotalStarRings();
    Play("key Escape");
    RunSeconds(1);
    EXPECT_EQ(RingStorage::TotalStarRings(), starRings + 10) << "backing out claims too";

    // Both stages are claimed now, so a new start and a run bring nothing more.
    ASSERT_TRUE(BootWithGifts());
    CountRuns(1);
    EXPECT_FALSE(IsOfferedOnArrival());
    EXPECT_EQ(RingStorage::TotalBankedRings(), rings + 1500);
}

TEST_F(OneOffPromoTest, WhatStandsInForACharacterHasPicturesOfItsOwn) {
    ASSERT_TRUE(Boot());
    const Ref<Dialog_OneOffPromo> dialog = DialogStack::Instance()->FindDialog(giftDialog).As<Dialog_OneOffPromo>();
    // The dialog's lists are reached by name and come back as untyped pointers. The casts must
    // match the declared types exactly, as the compiler can't check them.
    auto& usual = *static_cast<std::vector<Ref<Object>>*>(FindMember(*dialog, "stageRectTransforms").Field());
    auto& instead = *static_cast<std::vector<Ref<Object>>*>(FindMember(*dialog, "fallbackRectTransforms").Field());
    // The fallback list gets the picture of the second stage. That way entry 0 is a different
    // object in each list, and the test can tell which list the dialog used.
    instead = {usual.at(1)};
    DialogStack::ShowDialog(giftDialog, OneOffPromo::Offer{.Amount = 1, .IsFallback = true});
    RunSeconds(1);
    EXPECT_EQ(DialogStack::GetDialogShown(), giftDialog);
    EXPECT_TRUE(instead[0]->Active());
    EXPECT_FALSE(usual[0]->Active());
}

TEST_F(OneOffPromoTest, TheServerMovesTheGiftsDates) {
    ASSERT_TRUE(BootWithGifts());
    ASSERT_TRUE(RunUntil(&DialogStack::IsDialogShown)) << "the skipped tutorial counts as a run";
    DialogStack::HideDialog(); // without claiming the gift
    const auto moveTo = [](double starts, double ends) {
        // The message takes milliseconds, so the seconds are multiplied by 1000.
        TuneFromServer({GameServerAPI::GameDataOneOffPromo{"welcomegift", InDays(starts).UnixSeconds() * 1000,
                                                           InDays(ends).UnixSeconds() * 1000}});
    };
    // The first period starts tomorrow, so nothing is offered. The second contains the present,
    // and the same gift, still unclaimed, comes back.
    moveTo(1, 2);
    EXPECT_FALSE(IsOfferedOnArrival());
    moveTo(-1, 1);
    EXPECT_TRUE(IsOfferedOnArrival());
}

TEST_F(OneOffPromoTest, DatesCountriesAndTheSaveDecideWhatIsOffered) {
    ASSERT_TRUE(Boot());
    ASSERT_TRUE(RunUntil([] { return TimeValidation::TrustedTime(); }));
    // Both stages offer the same character. Whoever claims the first has him by the second, which
    // then pays 7 star rings instead.
    const OneOffPromoData::StageData stages[] = {{"Ottel", 1, "Single Star Reward", 7},
                                                 {"Ottel", 1, "Single Star Reward", 7}};

    // No countries means no limit. With countries given, the player's own has to be among them.
    // The last two cases fail by their dates alone: one hasn't begun, the other is over.
    const struct {
        double starts, ends;
        std::vector<std::string> countries;
        bool isShown;
    } cases[] = {{-1, 1, {}, true},
                 {-1, 1, {"IE", "GB"}, true},
                 {-1, 1, {"", "us"}, false},
                 {1, 2, {}, false},
                 {-2, -1, {}, false}};
    for (const auto& [starts, ends, countries, isShown] : cases)
        EXPECT_EQ(OneOffPromo("Case", InDays(starts), InDays(ends), countries, stages).CanShow(), isShown) << starts;

    // The gift's own dates lie in the future, so it can only be shown if the override took effect.
    OneOffPromo gift("Otter", InDays(5), InDays(6), {}, stages);
    gift.OverrideDates(InDays(-1), InDays(1));
    ASSERT_TRUE(gift.CanShow());
    PropertyStore::SaveImmediate();
    // Taken before the first claim, so that loading it at the end gives a save in which nothing is
    // claimed.
    const std::string saveWithoutClaims = PropertyStore::GetSaveContentsString();

    const OneOffPromo::Offer first = gift.OfferCurrentStage();
    // An offer that is claimed twice moves the gift on by one stage only, from 0 to 1.
    first.OnClaim();
    first.OnClaim();
    EXPECT_EQ(gift.GetFirstUnclaimedStageIndex(), 1);

    const int starRings = RingStorage::TotalStarRings();
    const OneOffPromo::Offer second = gift.OfferCurrentStage();
    EXPECT_TRUE(second.IsFallback && second.Amount == 7) << "he has Ottel by now";
    second.OnClaim();
    EXPECT_EQ(RingStorage::TotalStarRings(), starRings + 7);
    EXPECT_FALSE(gift.CanShow());

    ASSERT_TRUE(PropertyStore::ProcessSaveString(saveWithoutClaims));
    EXPECT_EQ(gift.GetFirstUnclaimedStageIndex(), 0) << "another save has its own claims";
}

}
