#include "common/ui/buttons/QVButton.h"
#include "engine/ui/Image.h"
#include "engine/ui/Text.h"
#include "menus/frame/GemContent.h"
#include "menus/store/StoreEntryController.h"
#include "menus/store/StoreEvents.h"
#include "menus/store/StoreMonitor.h"
#include "menus/store/videos/RingsDoublerButtonContent.h"
#include "progress/characters/cards/CharacterCardSystem.h"
#include "progress/stats/PlayerStats.h"
#include "progress/store/StorePromoManager.h"
#include "progress/store/StoreTest.h"
#include "shell/stacks/MenuRoot.h"
#include "shell/stacks/ScreenBlockController.h"
#include "support/AllocationCounter.h"
#include "support/FlowText.h"
#include "support/LiveEvents.h"

using testing::Contains;
using testing::ElementsAre;
using testing::IsEmpty;

class StorePageTest : public StoreTest {
protected:
    static Object& Page() { return MenuStack::Instance().GetMenuPage(MenuEnums::menu_store_rings)->GetObject(); }
    static std::vector<std::string> Listed(StoreGroup group) {
        std::vector<std::string> ids;
        for (const Ref<StoreEntryController>& card : Page().FindAllBelow<StoreEntryController>())
            if (card->GetStoreEntry()->m_group == group) ids.push_back(card->GetStoreEntry()->m_identifier);
        return ids;
    }
    static Object& Card(std::string_view id) {
        for (const Ref<StoreEntryController>& card : Page().FindAllBelow<StoreEntryController>())
            if (card->GetStoreEntry() == &Entry(id)) return card->GetObject();
        throw std::invalid_argument(fmt::format("The page shows no \"{}\".", id));
    }
    // Returns the text that a card shows in the place of its price.
    static std::string Says(std::string_view id) { return Card(id).FindChild("Price")->FindBelow<Text>()->GetText(); }
    // Presses the button of a card, even if the card is scrolled out of view.
    void Press(std::string_view id) {
        Card(id).FindBelow<QVButton>()->SimulateClick();
        RunSeconds(0.3);
    }
    void WatchForRings() {
        Play("tap WatchForRings");
        RunSeconds(1.1);
        CloseDialogs();
    }
};

TEST_F(StorePageTest, APackIsBoughtOnItsCardAndThePageComesToRest) {
    Fill({.stars = 7});
    GoTo(MenuEnums::menu_store_rings);
    Press("Rings Small");
    EXPECT_EQ(Has(), (Wallets{.rings = 1000, .stars = 2}));
    Press("Rings Small");
    EXPECT_EQ(Has(), (Wallets{.rings = 1000, .stars = 2}));
    CloseDialogs();

    Fill({.stars = 15});
    Press("Gems Small");
    const GemContent& counter = *Page().FindBelow<GemContent>();
    EXPECT_EQ(counter.NumGems, "0"); // until the gems that fly to the counter have arrived
    CloseDialogs();
    RunSeconds(6);
    EXPECT_EQ(counter.NumGems, "10");

    m_events.reset();
    const AllocationCounter allocations;
    RunSeconds(6);
    EXPECT_EQ(allocations.Count(), 0u);

    Play("key Escape");
    RunSeconds(1);
    EXPECT_EQ(MenuStack::GetCurrentPageEnum(), MenuEnums::menu_main);
}

TEST_F(StorePageTest, OneDialogConfirmsWhatWasBoughtInTheStore) {
    const struct {
        std::string_view id, reason;
        std::vector<std::string> dialogs;
    } cases[] = {
        {"Gems Small", StoreReason::StorePurchase, {"Purchase Complete Dialog"}},
        {"Starter Bundle", StoreReason::StorePurchase, {"Bundle Purchase Complete"}},
        {"Cards Brinza", StoreReason::StorePurchase, {"Rewards Dialog"}},
        {"booster_spring_bonus", StoreReason::Booster, {}},
    };
    Fill({.rings = 1000, .stars = 100, .gems = 100});
    for (const auto& [id, reason, expected] : cases) {
        std::vector<std::string> dialogs;
        StorePurchases::RequestPurchase(id, StorePurchases::LowCurrencyResponse::Fail, reason);
        for (RunSeconds(0.5); DialogStack::IsDialogShown(); RunSeconds(0.5)) {
            dialogs.push_back(DialogStack::GetDialogShown());
            DialogStack::HideDialog();
        }
        EXPECT_EQ(dialogs, expected) << id;
    }
}

TEST_F(StorePageTest, ThreeVideosPayRingsInSixHours) {
    GoTo(MenuEnums::menu_store_rings);
    for (int video = 0; video < 4; ++video) WatchForRings();
    EXPECT_EQ(Has().rings, 7500);
    EXPECT_FALSE(ScreenBlockController::Instance()->IsBlocked());

    for (const auto& [now, rings] : {std::pair("now=2027-01-04T14:55Z", 7500),
                                     {"now=2027-01-04T08:00Z", 7500},
                                     {"now=2027-01-03T15:05Z", 12500},
                                     {"now=2027-01-04T15:05Z", 17500}}) {
        Open({"--set", now});
        GoTo(MenuEnums::menu_store_rings);
        for (int video = 0; video < 2; ++video) WatchForRings();
        EXPECT_EQ(Has().rings, rings);
    }
}

TEST_F(StorePageTest, TheDoublerPaysTheRingsOfARunOnce) {
    auto& doubler = Object::Make("Doubler").Add<RingsDoublerButtonContent>();
    for (const auto& [banked, wallet] : {std::pair(0, 0), {70, 70}, {70, 70}}) {
        RingStorage::SetRunBankedRings(banked);
        RunFrames(1);
        doubler.Trigger_RewardedVideo(StoreReason::WatchedVideoAdToDoubleGoldRingsReward);
        RunSeconds(1.1);
        EXPECT_EQ(Has().rings, wallet);
    }
}

TEST_F(StorePageTest, CardOffersComeWhileThePageIsOpenAndGoByTheNextVisit) {
    const auto start = [](int price) {
        const auto offer = [](std::string id, int cards, int cost, bool onlyToUnlock) {
            GameServerAPI::EventEffectStoreCards message{std::move(id), "Ottel", cards};
            message.paymentAndroid = {.korvexPayment = true, .korvexCost = cost};
            if (onlyToUnlock) message.displayRuleEnoughToUnlock = {.enabled = true};
            return message;
        };
        StartEvent({"cards",
                    {offer("unlocks", 2, 1, true), offer("too few", 1, 1, true), offer("dear", 1, 30, false),
                     offer("cheap", 1, price, false), GameServerAPI::EventEffectStoreCards{"not here", "Ottel", 1}}});
    };
    CharacterCardSystem& cards = *ProcessManager::GetSystem<CharacterCardSystem>();
    cards.AddCardsToPlayerInventory("Ottel", 18, "Test", false); // the character needs 20
    Fill({.stars = 20});
    GoTo(MenuEnums::menu_store_rings);
    EXPECT_THAT(Listed(StoreGroup::CharacterCardsStore), IsEmpty());

    start(10);
    EXPECT_THAT(
        Listed(StoreGroup::CharacterCardsStore),
        ElementsAre("eventeffectstorecards_cheap", "eventeffectstorecards_dear", "eventeffectstorecards_unlocks"));
    EXPECT_EQ(StoreUtils::GetItemCost(Entry("EventEffectStoreCards_cheap")), 10);

    start(4);
    Press("EventEffectStoreCards_cheap");
    EXPECT_EQ(Has().stars, 16);
    EXPECT_EQ(cards.GetNumberOfCardsInPlayerInventory("Ottel"), 19);
    EXPECT_THAT(Listed(StoreGroup::CharacterCardsStore), Contains("eventeffectstorecards_too_few"));

    RemoveEvent("cards");
    GoTo(MenuEnums::menu_main);
    GoTo(MenuEnums::menu_store_rings);
    EXPECT_THAT(Listed(StoreGroup::CharacterCardsStore), IsEmpty());
}

TEST_F(StorePageTest, StarRingsAreDoubledOnceTheStarterPackIsOver) {
    StartEvent({.id = "double", .effects = {GameServerAPI::EventEffectStorePromotionX2{}}, .endsIn = 10});
    Fill({.rings = 12000, .stars = 10});
    GoTo(MenuEnums::menu_store_rings);
    Press("Korvex Small");
    EXPECT_EQ(Has().stars, 15);

    Press("Starter Bundle");
    EXPECT_THAT(Listed(StoreGroup::Promos), IsEmpty());
    Fill({.rings = 8000});
    Press("Korvex Small");
    EXPECT_EQ(Has().stars, 10);

    RunSeconds(10);
    Press("Korvex Small");
    EXPECT_EQ(Has().stars, 15);
}

TEST_F(StorePageTest, TheStarterPackAsksAfterFiveRunsAndThenEverySeven) {
    std::vector<int> askedAt;
    for (int runs = 1; runs <= 20; ++runs) {
        PlayerStats::SetStat(PlayerStats::StatNames::NumberOfRuns_Total, runs);
        EventDispatch::GenerateEvent("MainMenuActive");
        if (DialogStack::GetDialogShownOrQueued("s_dialog_starter_pack")) askedAt.push_back(runs);
        CloseDialogs();
    }
    EXPECT_THAT(askedAt, ElementsAre(5, 12, 19));

    Open({"--set", "now=2027-01-07T09:05Z"});
    EXPECT_FALSE(StorePromoManager::GetActivePromotion());

    // This date was stored while the clock was wrong.
    PlayerStats::SetDate(PlayerStats::DateNames::StarterPackDate, DateTime::UtcNow().AddDays(400));
    Open();
    EXPECT_NEAR(StorePromoManager::GetActiveTimeLeft().TotalHours(), 72, 1);
}

TEST_F(StorePageTest, ACardTellsWhyItsEntryCannotBeBought) {
    Fill({.stars = 50});
    GoTo(MenuEnums::menu_store_rings);
    EXPECT_EQ(Says("free_revive"), "50");
    Buy("free_revive");
    EXPECT_EQ(Says("free_revive"), "Yours");

    StoreEntry& pack = Entry("Rings Small");
    pack.m_payment = pack.m_paymentBack = PaymentMethod::Unpurchasable;
    pack.m_title = "CHARACTER_OTTEL";
    for (const auto& [hero, reason] : {std::pair("", "Not available"), {"Ottel", "Rebuild Saltmere to meet Ottel"}}) {
        pack.m_character = hero;
        EventDispatch::GenerateEvent("OnStoreUpdateFinished");
        EXPECT_EQ(Says("Rings Small"), reason);
    }

    pack.Set(StoreEntry::State::Downloading, true);
    for (const float progress : {0.25f, 0.5f}) {
        pack.m_downloadProgress = progress;
        RunFrames(1);
        EXPECT_EQ(Card("Rings Small").FindChild("Progress/Fill")->Get<Image>().Fill(), progress);
    }
    EXPECT_EQ(Says("Rings Small"), "Loading");
}

TEST_F(StorePageTest, ACardElsewhereMayShowAnythingOnOffer) {
    Object& place = Object::Make("Place");
    const StoreEvents& button = Object::Make("Button", place).Add<StoreEvents>();
    StoreMonitor& monitor = AddAuthored<StoreMonitor>(place, "{ randomiseEntry: true }");
    RunFrames(2);
    std::set<const StoreEntry*> shown;
    for (int draw = 0; draw < 100; ++draw) {
        monitor.InitialiseEntry();
        ASSERT_TRUE(monitor.Entry());
        EXPECT_FALSE(monitor.Entry()->IsHidden());
        EXPECT_EQ(button.GetStoreEntry(), monitor.Entry());
        shown.insert(monitor.Entry());
    }
    EXPECT_GE(shown.size(), 10u);
}

TEST_F(StorePageTest, ThePromotionLeadsHereUntilItEnds) {
    Fill({.stars = 10});
    Buy("Starter Bundle"); // otherwise this pack's promotion would come first
    CloseDialogs();
    StartEvent({.id = "double", .effects = {GameServerAPI::EventEffectStorePromotionX2{}}, .endsIn = 10});
    DialogStack::ShowDialog("s_dialog_generic_store_promo");
    RunSeconds(0.5);
    Play("tap Confirm");
    RunSeconds(0.5);
    EXPECT_EQ(MenuStack::GetCurrentPageEnum(), MenuEnums::menu_store_rings);

    DialogStack::ShowDialog("s_dialog_generic_store_promo");
    RunSeconds(5);
    EXPECT_TRUE(DialogStack::IsDialogShown());
    RunSeconds(5);
    EXPECT_FALSE(DialogStack::IsDialogShown());
}
