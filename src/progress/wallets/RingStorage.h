#pragma once
#include "core/Engine.h"
#include "core/logging/ConditionalOutput.h"

class ActiveProperties;

// The wallets of gold rings and star rings, and the rings of a run: it holds those that the RingPickupMonitor has
// gathered while they can be lost, banks them at springs and pays the banked ones at the end. It raises
// "OnRingsAwarded" or "OnStarRingsAwarded" after every award and payment, but not for what a run has banked. On the
// ring object; its wallets and counts can be used without it.
class RingStorage : public Component, public IConditionalLogger {
public:
    static constexpr int MaxBankingMultiplier = 20;
    static constexpr std::string_view BankedRingsSaveProperty = "Banked Rings Total";
    static constexpr std::string_view StarRingsSaveProperty = "Star Rings Total";

    // What "OnRingsAwarded" and "OnStarRingsAwarded" carry. A payment has a negative amount.
    struct RingsParams {
        int amount = 0;
        std::string reason, storeID;
        bool sendAnalytics = true;
    };

    static int TotalBankedRings() { return Shared<Wallets>().gold; }
    static int TotalStarRings() { return Shared<Wallets>().stars; }
    static void AwardRings(int amount, std::string_view reason, std::string_view storeID = {},
                           bool sendAnalytics = true);
    static void AwardStarRings(int amount, std::string_view reason, std::string_view storeID = {},
                               bool sendAnalytics = true);
    // The caller must first check that the wallet holds enough.
    static void SpendRings(int price, std::string_view reason, std::string_view storeID = {}) {
        AwardRings(-price, reason, storeID);
    }
    static void SpendStarRings(int price, std::string_view reason, std::string_view storeID = {}) {
        AwardStarRings(-price, reason, storeID);
    }
    // Pays the run's rings once more, after the video of that store entry.
    static void UpdateRingDoubler(std::string_view storeID);

    static int HeldRings() { return Shared<Run>().held; }
    static void SetHeldRings(int count) { Shared<Run>().held = count; }
    static int RunBankedRings() { return Shared<Run>().banked; }
    static void SetRunBankedRings(int count) { Shared<Run>().banked = count; }
    static int RunStarRings() { return Shared<Run>().stars; }
    static int SectionTotalRings() { return Shared<Run>().sectionTotal; } // taken since the last spring
    // The rings of the last banking, before and after its multiplier.
    static int SectionCollectedRings() { return Shared<Run>().sectionCollected; }
    static int SectionBankedRings() { return Shared<Run>().sectionBanked; }
    static int LastUsedBankingMultiplier() { return Shared<Run>().lastMultiplier; }
    static int NextBankingMultiplier() { return std::min(LastUsedBankingMultiplier() + 1, MaxBankingMultiplier); }
    static bool Banked() { return Shared<Run>().justBanked; } // until the next step

    // Adds the rings picked up in this frame. May be called with 0.
    static void Tally(int count);
    void BankRingsAndIncreaseMult();
    void ActuallyBankRings();

protected:
    void OnStart() override;

private:
    struct Wallets {
        int gold = 0, stars = 0;
    };
    struct Run {
        int held = 0, banked = 0, stars = 0;
        int sectionTotal = 0, sectionCollected = 0, sectionBanked = 0;
        int lastMultiplier = 0;
        bool justBanked = false, isPaid = false;
    };

    static void UpdateTotalBankedRings(const RingsParams& change);
    static int UnpaidRings(); // what the run would pay if it ended now

    void Event_OnNewGameStarted() { Shared<Run>() = {}; }
    void Event_OnSpringEnd() { Shared<Run>().sectionTotal = 0; }
    void Event_OnRingExplosion() { SetHeldRings(0); }
    void Event_OnGameDataLoaded(const ActiveProperties& properties);
    void Event_OnGameDataSaveRequest();

    int m_startingRings = 0, m_startingKorvex = 5;

    DESCRIBE(RingStorage, Component, m_startingRings, m_startingKorvex)
};
