#pragma once
#include "core/systems/MonoSingleton.h"
#include "progress/wheel/WheelPrize.h"
#include "progress/wheel/WheelofFortuneAnalytics.h"

// The prizes of the wheel of fortune: which lie on its segments, and which a spin lands on. Segment 0 holds the
// jackpot, which stays until it is won. A segment that wins becomes less likely for a while. Lives in the global scene.
class WheelOfFortuneRewards : public MonoSingleton<WheelOfFortuneRewards> {
public:
    static constexpr int NumberOfWheelSegments = 8, JackpotSegment = 0;
    using Segments = std::array<WheelPrize, NumberOfWheelSegments>;

    static void ReplaceReward(std::string_view rewardToReplace, std::string_view newReward);
    std::vector<std::string> JackpotRewardIDs() const;
    // The ids of the store's entries that it needs, each behind the list that names it.
    std::vector<std::pair<std::string_view, std::string>> NeededStoreEntries() const;

    // Fills the wheel. One seed gives one wheel, but for the jackpot that it had.
    void LayOut(int seed);
    const Segments& GetSegments() const { return m_segments; }
    // Another prize in the place of one that was won.
    void ReplacePrize(int segment);
    // The jackpots that might follow the present one, to be shown in turn.
    std::vector<WheelPrize> GetAllOtherJackpotPrizes();
    WheelofFortuneAnalytics::PrizeType GetJackpotType() const;

    int PickWinningPrize(); // its segment
    // Of the next spin, by segment; they add up to 1.
    std::array<double, NumberOfWheelSegments> GetOdds() const;

    // What is saved. A text that does not fit counts as missing.
    void ResetWeightings() { m_chanceToAwardPrize = defaultWeightings; }
    void LoadPrizeWeightings(std::string_view text);
    std::string SavePrizeWeightingsAsString() const;
    void LoadJackpot(std::string_view text);
    std::string SaveJackpot() const;

protected:
    void OnStart() override;

private:
    // In percent. The jackpot's wins nothing: it pools what cannot be shared out evenly yet.
    static constexpr std::array<int, NumberOfWheelSegments> defaultWeightings{2, 14, 14, 14, 14, 14, 14, 14};

    struct NormalReward {
        std::string id;
        int quantity = 1;
        bool includedInBundle = false; // many of it may be the jackpot
        int bundleWinChance = 0;       // percent

        DESCRIBE(NormalReward, void, id, quantity, includedInBundle, bundleWinChance)
    };
    struct JackpotReward {
        std::string id;
        int quantity = 1;
        int chance = 0, winChance = 0; // percent: to come onto the wheel, and to be won there

        DESCRIBE(JackpotReward, void, id, quantity, chance, winChance)
    };
    struct Jackpot {
        std::string id;
        int quantity = 1;
        bool isBundle = false;
        int winChance = 0;
    };

    // Rings in the place of cards that the player has no use for.
    static WheelPrize PrizeOf(std::string_view id, int multiplier);
    WheelPrize RegulatedPrizeSelector();

    bool IsBundle(const JackpotReward& reward) const { return reward.id == BoosterBundleID; }
    std::vector<const JackpotReward*> ValidJackpots() const;
    const JackpotReward& DrawJackpotReward();
    const NormalReward& DrawBundleContent();
    void DrawJackpot();
    std::optional<WheelPrize> FindCachedJackpot() const;
    void ShareOutWeight(int winner);

    // Authored. It takes at least four normal prizes and one jackpot.
    std::string BoosterBundleID; // among the jackpots it stands for many of a normal prize
    std::vector<NormalReward> m_normalRewards;
    std::vector<JackpotReward> m_jackpotRewards;

    Segments m_segments;
    Jackpot m_cachedJackpot;
    std::array<int, NumberOfWheelSegments> m_chanceToAwardPrize = defaultWeightings;
    RandomGenerator m_rand{0};

    DESCRIBE(WheelOfFortuneRewards, MonoSingleton<WheelOfFortuneRewards>, BoosterBundleID, m_normalRewards,
             m_jackpotRewards)
};
