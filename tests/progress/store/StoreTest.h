#pragma once
#include "common/messages/schema/StoreEffectMessages.h"
#include "core/systems/ProcessManager.h"
#include "progress/store/StoreContent.h"
#include "progress/store/StorePurchases.h"
#include "progress/store/StoreUtils.h"
#include "progress/wallets/GemStorage.h"
#include "progress/wallets/RingStorage.h"
#include "shell/stacks/DialogRoot.h"
#include "shell/stacks/DialogStack.h"
#include "shell/stacks/MenuStack.h"
#include "support/BootedGameTest.h"
#include "support/LiveEvents.h"

// Test fixture with the game in its main menu and an open store.
class StoreTest : public BootedGameTest {
protected:
    struct Wallets {
        int rings = 0, stars = 0, gems = 0;
        bool operator==(const Wallets&) const = default;
        friend void PrintTo(const Wallets& has, std::ostream* out) {
            *out << has.rings << " rings, " << has.stars << " star rings, " << has.gems << " gems";
        }
    };
    // Records each finished purchase as "id result".
    struct Completions : Tracked {
        Completions() { EventDispatch::RegisterInterest("OnStorePurchaseCompleted", this, &Completions::Note); }
        void Note(const StoreEntry* entry, StorePurchases::Result result) {
            lines.push_back(fmt::format("{} {}", entry ? entry->m_identifier : "none", NameOf(result)));
        }
        std::vector<std::string> lines;
    };

    void SetUp() override { Open(); }
    void Open(std::vector<std::string> arguments = {}) {
        ASSERT_TRUE(Boot(std::move(arguments)));
        ASSERT_TRUE(RunUntil([] { return !StoreUtils::IsStoreBusy(); }));
        RunSeconds(1);
        CloseDialogs();
    }

    static Wallets Has() {
        return {RingStorage::TotalBankedRings(), RingStorage::TotalStarRings(), GemStorage::TotalCount()};
    }
    static void Fill(Wallets wanted) {
        const Wallets has = Has();
        if (wanted.rings != has.rings) RingStorage::AwardRings(wanted.rings - has.rings, "Test");
        if (wanted.stars != has.stars) RingStorage::AwardStarRings(wanted.stars - has.stars, "Test");
        GemStorage::ResetGems();
        if (wanted.gems > 0) GemStorage::AwardGems(wanted.gems, "Test");
    }
    static StoreEntry& Entry(std::string_view id) {
        StoreEntry* entry = StoreContent::GetStoreEntry(id);
        if (!entry) throw std::invalid_argument(fmt::format("The store has no \"{}\".", id));
        return *entry;
    }
    static bool Buy(std::string_view id) {
        return StorePurchases::RequestPurchase(id, StorePurchases::LowCurrencyResponse::PurchaseCurrencyAndItem,
                                               StoreReason::StorePurchase);
    }

    void GoTo(MenuEnums page) {
        MenuStack::MoveToPage(page);
        RunSeconds(0.5);
    }
    void CloseDialogs() {
        for (RunFrames(2); DialogStack::IsDialogShown(); RunFrames(2)) DialogStack::HideDialog();
    }
};
