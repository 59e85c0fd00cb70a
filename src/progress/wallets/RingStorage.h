#pragma once
#include "core/Engine.h"
#include "core/logging/ConditionalOutput.h"

class ActiveProperties;

// Keeps the player's gold rings and star rings, and the rings that the runner carries. Lives on the same object as the
// RingGenerator.
class RingStorage : public Component, public IConditionalLogger {
public:
    static constexpr int MaxBankingMultiplier = 20;
    static constexpr std::string_view BankedRingsSaveProperty = "Banked Rings Total";
    static constexpr std::string_view StarRingsSaveProperty = "Star Rings Total";

    // Parameters of "OnRingsAwarded" and "OnStarRingsAwarded", which change the wallets. A payment has a negative
    // amount.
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
    // Gives the player the run's rings a second time, as a reward for watching a video advert. `storeID` is only used
    // for analytics.
    static void UpdateRingDoubler(std::string_view storeID);

    static int HeldRings() { return Shared<Run>().held; }
    static void SetHeldRings(int count) { Shared<Run>().held = count; }
    static int RunBankedRings() { return Shared<Run>().banked; }
    static void SetRunBankedRings(int count) { Shared<Run>().banked = count; }
    static int RunStarRings() { return Shared<Run>().stars; }
    // Number of rings picked up since the last spring. Each spring ends a section of the run.
    static int SectionTotalRings() { return Shared<Run>().sectionTotal; }
    // Number of rings that the runner brought to the latest spring, without the banking multiplier.
    static int SectionCollectedRings() { return Shared<Run>().sectionCollected; }
    // Number of rings that the player got at the latest spring: the carried rings times the multiplier.
    static int SectionBankedRings() { return Shared<Run>().sectionBanked; }
    static int LastUsedBankingMultiplier() { return Shared<Run>().lastMultiplier; }
    static int NextBankingMultiplier() { return std::min(LastUsedBankingMultiplier() + 1, MaxBankingMultiplier); }
    static bool Banked() { return Shared<Run>().justBanked; } // true if rings were banked since the last call of Tally

    // Adds rings to HeldRings(), and sets Banked() to false. Call this once in every frame, even with 0.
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
    void Event_OnRingsAwarded(const RingsParams& award);
    void Event_OnStarRingsAwarded(const RingsParams& award);
    void Event_OnGameDataLoaded(const ActiveProperties& properties);
    void Event_OnGameDataSaveRequest();

    int m_startingRings = 0, m_startingKorvex = 5;

    DESCRIBE(RingStorage, Component, m_startingRings, m_startingKorvex)
};
