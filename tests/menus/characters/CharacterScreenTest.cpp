/*
 * Drives the character screen with scripted taps, keys and drags, and checks what it sells, shows
 * and saves. The tests prepare rings, cards or a tuned set of characters, open the screen, act,
 * and wait until the main page is at rest before they look at the result. Many of them also call
 * an action twice, leave halfway or restart the game, because a purchase must be paid for once and
 * must last. Level and Wheel read the live state on each call, so they can be used again after
 * such a change.
 */
#include "common/time/TimeValidation.h"
#include "common/ui/motion/QVSheen.h"
#include "menus/characters/dialogs/Dialog_CharacterUnlock.h"
#include "menus/characters/lists/CardCarouselRolvo.h"
#include "menus/characters/lists/CardGalleryRolvo.h"
#include "menus/characters/screen/CharacterScreenUnlockController.h"
#include "menus/characters/screen/CharacterUpgradePanelController.h"
#include "progress/characters/CharactersTest.h"
#include "progress/characters/cards/CharacterCardFullSized.h"
#include "progress/levels/XpSystem.h"
#include "services/platform/ServiceSettings.h"
#include "support/AllocationCounter.h"
#include "support/CharacterTuning.h"

using testing::Contains, testing::ElementsAre, testing::IsSupersetOf;

namespace {

using enum PowerUpType;

class CharacterScreenTest : public CharactersTest {
protected:
    static int Level(PowerUpType type) { return PowerUpsInventory::GetPowerUpLevel(type, "Zolt"); }
    static CardCarouselRolvo& Wheel() { return The<CardCarouselRolvo>(); }
    [[nodiscard]] bool LeaveScreen() {
        Play("0.4 key Escape");
        return ReachPage(MenuEnums::menu_main);
    }
    // Scrolls the gallery down and up. Returns the lowest number of cards that each row has shown, which is 0 for a
    // heading.
    std::vector<std::size_t> ScrollThroughGallery() {
        CardGalleryRolvo& gallery = The<CardGalleryRolvo>();
        // Starts above any real number of cards, so a row that never becomes visible keeps 99 and
        // fails the comparison.
        std::vector<std::size_t> fewest(gallery.ItemCount(), 99);
        // The absolute value makes the position run from 1 down to 0 and back to 1 in steps of
        // 0.05, so rows come into view from both directions.
        for (int step = -20; step <= 20; ++step) {
            gallery.SetPosition(float(std::abs(step)) / 20);
            RunFrames(1);
            // Keeping the minimum catches a row that was empty or incomplete for even a single
            // frame.
            for (const RolvoBaseViewHolder& row : gallery.Visible())
                fewest[row.ItemIndex()] = std::min(
                    fewest[row.ItemIndex()], row.Root().GetObject().FindAllBelow<CharacterCardFullSized>().size());
        }
        return fewest;
    }
};

TEST_F(CharacterScreenTest, AnUpgradeIsPaidOnceByEitherButtonAndLasts) {
    const UpgradeStep magnet = UpgradeStep::Of("Zolt", Magnet), boost = UpgradeStep::Of("Zolt", VriskLength);
    // Pays for exactly one of each upgrade and leaves 100, so a double charge cannot go unnoticed.
    GiveRings(magnet.record.costGoldRings + boost.record.costGoldRings + 100);
    ASSERT_TRUE(OpenScreen());
    Play("tap MagnetBar \n 0.6 tap BuyUpgrade");
    // Asks for the same upgrade again while the first purchase may still be running. It must not
    // be charged or raised twice.
    The<CharacterUpgradePanelController>().Action_RequestPurchaseUpgrade();
    Play("tap UpgradeBackButton");
    ASSERT_TRUE(MainPageRests());
    Play("tap Buy"); // the first upgrade that the player can afford
    // A second tap on the quick button, with the same demand as above.
    m_hand.Tap("Buy");
    ASSERT_TRUE(MainPageRests());

    ASSERT_TRUE(ComeBack());
    // Checked after the restart, so the values come from the save and not from memory.
    EXPECT_EQ(RingStorage::TotalBankedRings(), 100);
    EXPECT_EQ(XpSystem::XpAmount(), magnet.record.rewardXP + boost.record.rewardXP);
    EXPECT_EQ(Level(Magnet), 1);
    EXPECT_EQ(Level(VriskLength), 1);
    // The step was read before the purchase, so its duration is that of the old level.
    EXPECT_GT(PowerUpsInventory::Duration(Magnet), magnet.record.durationSeconds);
}

TEST_F(CharacterScreenTest, AnUpgradeForStarRingsIsSoldOnItsPageAlone) {
    RingStorage::AwardStarRings(2, "Test");
    // Taken after the award, so the check at the end does not depend on how many star rings the
    // game starts with.
    const int held = RingStorage::TotalStarRings();
    TuneCharacters(1, 5, {.costKorvex = 2, .durationSeconds = 1});
    ASSERT_TRUE(OpenScreen());
    // The quick button on the main page must not offer an upgrade that costs star rings.
    EXPECT_FALSE(m_hand.Tap("Buy"));
    Play("tap MagnetBar \n 0.6 tap BuyUpgrade");
    EXPECT_TRUE(RunUntil([] { return Level(Magnet) == 1; }));
    EXPECT_EQ(RingStorage::TotalStarRings(), held - 2);
}

TEST_F(CharacterScreenTest, LeavingInTheMiddleOfAnUpgradeBlocksNothing) {
    GiveRings(1100);
    // Covers both ways to buy, and the rings have to last for the two of them.
    for (const char* purchase : {"tap MagnetBar \n 0.6 tap BuyUpgrade", "tap Buy"}) {
        ASSERT_TRUE(OpenScreen());
        Play(purchase);
        // Without a block at this point, the check after leaving would prove nothing.
        ASSERT_TRUE(IsBlocked());
        // Changes the page directly, since no tap gets through while input is blocked.
        MenuStack::MoveToPage(MenuEnums::menu_main);
        RunSeconds(1);
        EXPECT_FALSE(IsBlocked());
    }
    EXPECT_TRUE(OpenScreen());
}

TEST_F(CharacterScreenTest, CharactersAreUnlockedInTurnAndPaidOnceEvenWhenSkippedLate) {
    GiveCards("Glimmet", 230);
    GiveCards("Gekka", 45);
    Play("tap HeroesButton \n tap RevealButton");
    ASSERT_TRUE(RunUntil([] { return CharacterState::CharacterUnlocked("Gekka"); }));
    // Gekka is already unlocked here, so the late skip may only shorten the show. It must not pay
    // again or go on to the next character.
    The<CharacterScreenUnlockController>().Action_TapToSkip();
    RunSeconds(5);
    EXPECT_FALSE(CharacterState::CharacterUnlocked("Glimmet")); // she is unlocked only after another tap
    Play("tap RevealButton");
    ASSERT_TRUE(MainPageRests());

    // Each price is taken once: 45 - 20 = 25 for Gekka and 230 - 100 = 130 for Glimmet.
    EXPECT_EQ(CardsOf("Gekka"), 25);
    EXPECT_EQ(CardsOf("Glimmet"), 130);
    EXPECT_EQ(Wheel().FocusedCard()->CharacterID(), "Glimmet");
    EXPECT_THAT(TextsBelow(MainPage()), IsSupersetOf({"Legendary", "Select"}));
    Play("tap SelectButton");
    ASSERT_TRUE(LeaveScreen());
    ASSERT_TRUE(ComeBack());
    EXPECT_EQ(CharacterState::Instance()->ActiveCharacterID(), "Glimmet");
}

// A killed game continues from its last written save, so no save may have only half of a purchase.
TEST_F(CharacterScreenTest, NoSaveHasThePriceWithoutTheUnlockOrTheUpgrade) {
    // Rings and cards match the prices exactly, so a paid price shows in the save as a plain zero.
    GiveRings(500);
    GiveCards("Gekka", 20);
    RunFrames(1);
    int wrongFrames = 0;
    const auto watch = [&] {
        const std::string gekka = Saved("CharID_Gekka");
        // Being unlocked and having no cards left must become true in the same save. If only one
        // of them holds, the comparison adds 1.
        wrongFrames += gekka.contains("\"m_flags\":1") != gekka.contains("\"m_cards\":0");
        // Wrong when there is no upgrade although the rings are gone, or an upgrade although they
        // are still there. With no upgrade and 500 rings, true == false adds nothing.
        wrongFrames +=
            gekka.contains("\"m_upgrades\":{\"m_data\":[]}") == (Saved(RingStorage::BankedRingsSaveProperty) == "0");
    };
    // The comma runs the watch at each poll and lets the tap alone decide whether to go on, so no
    // frame between the taps is missed.
    for (const char* button : {"HeroesButton", "RevealButton", "Buy"})
        ASSERT_TRUE(RunUntil([&] { return watch(), m_hand.Tap(button); })) << button;
    // Keeps watching after the last tap, because the price of the upgrade may reach the save only
    // later.
    ASSERT_TRUE(RunUntil(
        [&] { return watch(), MainPage().CanBackOut() && Saved(RingStorage::BankedRingsSaveProperty) == "0"; }));
    EXPECT_EQ(wrongFrames, 0);
}

TEST_F(CharacterScreenTest, TheGalleryHasNoEmptyRowAndLeadsToTheTappedCard) {
    TuneCharacters(30);
    for (int hero = 1; hero < 7; ++hero) CharacterState::UnlockCharacter(fmt::format("Hero{}", hero), "Test");
    ASSERT_TRUE(OpenScreen());
    Play("tap GalleryButton");
    RunSeconds(1);
    // The 30 characters fill these rows: 4 + 3 are the seven unlocked ones, 0 is a heading, and 5
    // * 4 + 3 are the 23 still locked.
    EXPECT_THAT(ScrollThroughGallery(), ElementsAre(4, 3, 0, 4, 4, 4, 4, 4, 3));

    // Position 0 is the bottom of the list, so the button has the whole way to go.
    The<CardGalleryRolvo>().SetPosition(0);
    Play("tap TopButton");
    RunSeconds(1);
    EXPECT_EQ(The<CardGalleryRolvo>().Visible().front().ItemIndex(), 0);
    The<CardGalleryRolvo>().SetPosition(0);
    RunFrames(1);
    const auto lastRow =
        The<CardGalleryRolvo>().Visible().back().Root().GetObject().FindAllBelow<CharacterCardFullSized>();
    // Taps find their target by name, so a name of its own singles out this card.
    lastRow[1]->Root().GetObject().SetName("Tapped");
    Play("tap Tapped");
    ASSERT_TRUE(MainPageRests());
    // The last row holds three cards, and index 1 is the one before the last of the 30.
    EXPECT_EQ(MainPage().FocusedCharacter(), "Hero28");
}

TEST_F(CharacterScreenTest, AtRestTheGalleryPointsOutWhoCanBeUpgraded) {
    GiveRings(500);
    ASSERT_TRUE(OpenScreen());
    Play("tap GalleryButton");
    RunSeconds(1);
    const Object& gallery = The<CardGalleryRolvo>().GetObject();
    const auto marked = [&] {
        return std::ranges::count_if(gallery.FindAllBelow<CharacterCardFullSized>(),
                                     [](const auto& card) { return card->IsShowingUpgradeState(); });
    };
    EXPECT_EQ(marked(), 1);
    // The sheen comes only after a while at rest, hence the longer wait.
    EXPECT_TRUE(RunUntil([&] { return bool(gallery.FindBelow<QVSheen>()); }, 7));

    // Takes the rings away again, after which the marks must be gone once the gallery has been
    // moved and has come to rest.
    GiveRings(-500);
    Play("drag 0.5 0.4 0.5 0.6 0.3");
    RunSeconds(2);
    EXPECT_EQ(marked(), 0);
    Play("tap GalleryBackButton");
    EXPECT_TRUE(MainPageRests());
}

TEST_F(CharacterScreenTest, TheArrowsTurnTheWheelCardByCardAndEndAtTheFirst) {
    ASSERT_TRUE(OpenScreen());
    const std::vector<std::string> shown = Carousel::CharactersToShow();
    // Each entry names the arrow to tap and the index in the shown list that must be in focus
    // afterwards.
    const std::pair<const char*, std::size_t> steps[] = {
        {"NextHeroButton", 1}, {"NextHeroButton", 2}, {"PreviousHeroButton", 1}, {"PreviousHeroButton", 0}};
    for (const auto& [arrow, place] : steps) {
        EXPECT_TRUE(m_hand.Tap(arrow));
        RunSeconds(1);
        EXPECT_EQ(MainPage().FocusedCharacter(), shown.at(place));
    }
    // At the first card there is nothing before it, so the arrow cannot be tapped.
    EXPECT_FALSE(m_hand.Tap("PreviousHeroButton"));
}

TEST_F(CharacterScreenTest, ACardCountsDownToTheEndOfItsOffer) {
    ASSERT_TRUE(OpenScreen());
    CharacterCardFullSized& card = *Wheel().FocusedCard();
    // The extra half minute keeps the text at 1h 12m even if some seconds pass before it is read.
    const DateTime end = TimeValidation::GetCurrentTimeUtc().AddMinutes(72.5);
    card.StartRoutine(card.UpdateLimitedTimer(end));
    // No frame runs in between, so the routine has to write the text before its first pause.
    EXPECT_THAT(TextsBelow(card), Contains("1h 12m"));
    TimeValidation::SetTrustedTime(end);
    // Gives the running countdown time to notice that the clock has jumped to the end.
    RunSeconds(11);
    // Looks for the bare letter, so no text on the card may contain an m, whatever the remaining
    // time would be.
    EXPECT_THAT(TextsBelow(card), testing::Not(Contains(testing::HasSubstr("m"))));
}

TEST_F(CharacterScreenTest, TheWheelSettlesOnACardAndManyVisitsLeaveNothing) {
    const auto look = [] {
        // Inactive loaders are counted too, since cards left over from earlier visits could be
        // hidden.
        return std::pair(Scene::FindAll<CharacterCardImageLoader>(Include::Inactive).size(),
                         Wheel().FocusedCard()->GetObject().Position());
    };
    std::optional<decltype(look())> first;
    for (int visit = 0; visit < 20; ++visit) {
        ASSERT_TRUE(OpenScreen());
        Play("drag 0.2 0.3 0.2 0.7 0.8");
        RunSeconds(2);
        // The drag must really have moved the wheel, or its resting place would say nothing.
        EXPECT_NE(MainPage().FocusedCharacter(), "Zolt");
        if (!first) first = look();
        // Later visits are measured against the first, so cards that pile up show as a growing
        // number.
        EXPECT_EQ(look().first, first->first);
        EXPECT_LT(glm::distance(look().second, first->second), 1);
        // The card in focus has to rest at the height of the wheel itself and not halfway between
        // two cards.
        EXPECT_NEAR(look().second.y, Wheel().GetObject().Position().y, 1);
        ASSERT_TRUE(LeaveScreen());
    }
}

TEST_F(CharacterScreenTest, AVideoOnOfferRebuildsNothingPaysForALevelAndLeavesWhenThereIsNone) {
    Choose("Scutt"); // a video can pay for the next level of Scutt's shield
    PowerUpsInventory::QZUpgrade(Magnet, "Scutt", 2);
    ASSERT_TRUE(OpenScreen());
    RunSeconds(3);
    // Drops the event recorder so that its own entries cannot add to the allocations counted next.
    m_events.reset();
    const AllocationCounter allocations;
    RunSeconds(2);
    // A screen that rebuilt the offer on each frame would allocate, so zero means that it is left
    // alone.
    EXPECT_EQ(allocations.Count(), 0);

    Play("tap Watch");
    ASSERT_TRUE(MainPageRests());
    // The shield was set to 2 above, so one video is worth exactly one level.
    EXPECT_EQ(PowerUpsInventory::GetPowerUpLevel(Magnet, "Scutt"), 3);
    ServiceSettings::rewardedReady.Set(false);
    RunFrames(2);
    EXPECT_FALSE(m_hand.Tap("Watch"));
}

TEST_F(CharacterScreenTest, WithoutCharactersItOpensEmptyAndCanBeLeft) {
    TuneCharacters(0);
    ASSERT_TRUE(OpenScreen());
    EXPECT_TRUE(LeaveScreen());
}

TEST_F(CharacterScreenTest, AHeldBackUnlockDialogComesWhenItIsReleased) {
    using Dialog = Dialog_CharacterUnlock;
    Dialog::DelayShow(true);
    DialogStack::ShowDialog(CharacterUnlockParameters::DialogId,
                            CharacterUnlockParameters{"Brinza", CharacterUnlockParameters::State::CardsPurchased});
    Play("1 key Escape");
    RunSeconds(1);
    // An empty matcher: while the dialog is held back it shows no text at all, even after Escape.
    EXPECT_THAT(TextsBelow(The<Dialog>()), ElementsAre());

    Dialog::DelayShow(false);
    Play("key Escape"); // ignored, because the dialog is still opening
    RunSeconds(1);
    // The text being there also shows that the early Escape did not close the dialog.
    EXPECT_THAT(TextsBelow(The<Dialog>()), Contains("Open Heroes to unlock Brinza."));
    Play("key Escape");
    EXPECT_TRUE(RunUntil([] { return !DialogStack::IsDialogShown(); }));
}

}
