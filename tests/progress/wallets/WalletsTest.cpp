#include "common/saves/PropertyStore.h"
#include "run/RunObjectsTest.h"
#include "shell/stacks/BackButtonHandler.h"
#include "shell/stacks/DialogRoot.h"
#include "shell/stacks/DialogStack.h"
#include "support/TestScreens.h"

using testing::ElementsAre;
using testing::HasSubstr;

namespace {

using Offer = GemStorage::ConversionOffer;

// A dialog that stores the parameters with which it is shown.
class OfferDialog : public DialogRoot {
    void BeforeShow(const std::any& parameters) override { Shared<Offer>() = std::any_cast<Offer>(parameters); }

    DESCRIBE(OfferDialog, DialogRoot)
};
REGISTER_TYPE(OfferDialog);

class WalletsTest : public RunObjectsTest {
protected:
    static void Bank(int held) {
        RingStorage::SetHeldRings(held);
        Raise("OnRingBankRequest");
    }
    // Returns what the wallet would hold if the game were killed in this frame.
    static int SavedRings() {
        Raise("OnGameDataSaveRequest");
        return PropertyStore::GetActiveProperties().GetInt(RingStorage::BankedRingsSaveProperty);
    }
    void Spend(int price) {
        GemStorage::SpendGems(price, "Test", {}, [this](bool success) { m_answers.push_back(success); });
    }
    void AwaitOffers() {
        ProcessManager::RegisterSystem<BackButtonHandler>();
        Make<DialogStack>();
        AddScreen<OfferDialog>(fmt::format("identifier: {}", GemStorage::ConversionDialog));
        RunFrames(1);
    }
    static void Answer(bool bought) {
        DialogStack::HideDialog();
        Shared<Offer>().completion(bought);
    }

    std::vector<bool> m_answers;
};

TEST_F(WalletsTest, ARunPaysWhatItBanked) {
    const struct {
        std::vector<int> bankings;
        bool doubler;
        const char* end;
        int paid, nextMultiplier;
    } cases[] = {
        {{}, false, "OnGameFinished", 0, 1},           {{10, 20, 0}, false, "OnGameFinished", 50, 4},
        {{10}, false, "RunCancelled", 10, 2},          {std::vector(25, 1), false, "OnGameFinished", 210 + 5 * 20, 20},
        {{10, 20, 0}, true, "OnGameFinished", 100, 4},
    };
    for (const auto& run : cases) {
        const int before = RingStorage::TotalBankedRings();
        if (run.doubler) Give(PowerUpType::DoubleRing, 1);
        Raise("OnNewGameStarted");
        for (const int held : run.bankings) Bank(held);
        EXPECT_EQ(RingStorage::NextBankingMultiplier(), run.nextMultiplier);

        RingStorage::SetHeldRings(7);
        EXPECT_EQ(SavedRings() - before, run.paid);
        Raise(run.end);
        EXPECT_EQ(SavedRings() - before, run.paid);
        EXPECT_EQ(RingStorage::TotalBankedRings() - before, run.paid);
        EXPECT_EQ(RingStorage::RunBankedRings(), run.paid);
    }
    EXPECT_EQ(Owned(PowerUpType::DoubleRing), 1);
}

TEST_F(WalletsTest, OnlyStarRingsFromTheTrackCountForTheRun) {
    RingStorage::AwardStarRings(1, "CollectedInRun");
    RingStorage::AwardStarRings(3, "Gift");
    EXPECT_EQ(RingStorage::TotalStarRings(), 4);
    EXPECT_EQ(RingStorage::RunStarRings(), 1);
}

TEST_F(WalletsTest, EachWalletTellsWhatGoesInAndOut) {
    const struct {
        std::string_view event;
        int (*total)();
        std::function<void()> award, spend;
    } wallets[] = {
        {"OnRingsAwarded", &RingStorage::TotalBankedRings, [] { RingStorage::AwardRings(30, "Test"); },
         [] { RingStorage::SpendRings(10, "Test"); }},
        {"OnStarRingsAwarded", &RingStorage::TotalStarRings, [] { RingStorage::AwardStarRings(30, "Test"); },
         [] { RingStorage::SpendStarRings(10, "Test"); }},
        {"GemsUpdated", &GemStorage::TotalCount, [] { GemStorage::AwardGems(30, "Test"); },
         [] { GemStorage::SpendGems(10, "Test"); }},
    };
    for (const auto& [event, total, award, spend] : wallets) {
        award();
        spend();
        EXPECT_EQ(total(), 20) << event;
        EXPECT_EQ(m_events.Count(event), 2) << event;
    }
}

TEST_F(WalletsTest, AFullWalletDoesNotTurnNegative) {
    for (int i = 0; i < 2; ++i) RingStorage::AwardRings(2'000'000'000, "Test");
    EXPECT_EQ(RingStorage::TotalBankedRings(), std::numeric_limits<int>::max());
}

TEST_F(WalletsTest, RefusesChangesOfNothing) {
    const ExpectedErrors errors;
    RingStorage::AwardStarRings(0, "Gift", "box");
    GemStorage::AwardGems(-5, "Test");
    Spend(0);
    Spend(-1);
    EXPECT_THAT(errors.Texts(), ElementsAre(HasSubstr("StoreId: box. Reason: Gift."), HasSubstr("award"),
                                            HasSubstr("spend 0"), HasSubstr("spend -1")));
    EXPECT_THAT(m_answers, ElementsAre(true, false));
    EXPECT_EQ(GemStorage::TotalCount(), 0);
}

TEST_F(WalletsTest, MissingGemsAreOffered) {
    AwaitOffers();
    GemStorage::AwardGems(100, "Test");
    for (const bool bought : {false, true}) {
        Spend(300);
        EXPECT_EQ(Shared<Offer>().gems, 200);
        Answer(bought);
        EXPECT_EQ(GemStorage::TotalCount(), bought ? 0 : 100);
    }
    EXPECT_THAT(m_answers, ElementsAre(false, true));
    EXPECT_EQ(m_events.Count("GemsUpdated"), 3);
}

TEST_F(WalletsTest, ASpendBegunInsideAnothersAnswerIsDelivered) {
    AwaitOffers();
    GemStorage::AwardGems(15, "Test");
    GemStorage::SpendGems(10, "Test", {}, [this](bool) { Spend(10); });
    Answer(true);
    EXPECT_THAT(m_answers, ElementsAre(true));
    EXPECT_EQ(GemStorage::TotalCount(), 0);
}

}
