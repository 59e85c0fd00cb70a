#pragma once
#include "core/systems/MonoSingleton.h"
#include "progress/wheel/WheelPrize.h"
#include "progress/wheel/WheelofFortuneAnalytics.h"

// Chooses the prizes on the wheel of fortune, and the segment on which a spin lands. Lives in the global scene.
class WheelOfFortuneRewards : public MonoSingleton<WheelOfFortuneRewards> {
public:
    static constexpr int NumberOfWheelSegments = 8, JackpotSegment = 0;
    using Segments = std::array<WheelPrize, NumberOfWheelSegments>;

    static void ReplaceReward(std::string_view rewardToReplace, std::string_view newReward);
    std::vector<std::string> JackpotRewardIDs() const;
    const std::string& CachedJackpotID() const { return m_cachedJackpot.id; }
    // Returns the store entries that the wheel needs. Each pair holds "normalRewards" or "jackpotRewards", and the
    // entry's id.
    std::vector<std::pair<std::string_view, std::string>> NeededStoreEntries() const;

    // Chooses the prizes on the wheel. The same seed gives the same normal prizes. The old jackpot stays if the player
    // can still win it.
    void LayOut(int seed);
    const Segments& GetSegments() const { return m_segments; }
    // Replaces the prize that was won on this segment. Returns the normal prize that the segment shows next. Segment 0
    // shows it only until the page has presented the new jackpot.
    WheelPrize ReplacePrize(int segment);
    // Returns the jackpots that are possible now, except `current`. The page of the wheel shows them in turn.
    std::vector<WheelPrize> GetAllOtherJackpotPrizes(const StoreEntry& current);
    WheelofFortuneAnalytics::PrizeType GetJackpotType() const;

    int PickWinningPrize(); // returns the index of the wheel's winning segment
    // Returns the probability of each segment in the next spin. Their sum is 1.
    std::array<double, NumberOfWheelSegments> GetOdds() const;

    // Makes all normal prizes equally likely again.
    void ResetWeightings() { m_chanceToAwardPrize = defaultWeightings; }
    // Invalid text gives the default weights.
    void LoadPrizeWeightings(std::string_view text);
    std::string SavePrizeWeightingsAsString() const;
    // If the text is invalid, a new jackpot will be chosen.
    void LoadJackpot(std::string_view text);
    std::string SaveJackpot() const;

protected:
    void OnStart() override;

private:
    // In percent. Index 0 doesn't stand for the jackpot: its 2% are shared equally by the seven normal segments.
    static constexpr std::array<int, NumberOfWheelSegments> defaultWeightings{2, 14, 14, 14, 14, 14, 14, 14};

    struct NormalReward {
        std::string id;
        int quantity = 1;
        bool includedInBundle = false; // true if the jackpot can be a larger amount of this prize
        int bundleWinChance = 0;       // chance in percent to win a jackpot that consists of this prize

        DESCRIBE(NormalReward, void, id, quantity, includedInBundle, bundleWinChance)
    };
    struct JackpotReward {
        std::string id;
        int quantity = 1;
        // In percent: the chance that this jackpot is put on the wheel, and the chance that a spin then wins it
        int chance = 0, winChance = 0;

        DESCRIBE(JackpotReward, void, id, quantity, chance, winChance)
    };
    struct Jackpot {
        std::string id;
        int quantity = 1;
        bool isBundle = false;
        int winChance = 0;
    };

    static WheelPrize PrizeOf(std::string_view id, int multiplier);
    WheelPrize RegulatedPrizeSelector();
    template <class Condition> const NormalReward& DrawNormalReward(const Condition& fits);

    bool IsBundle(const JackpotReward& reward) const { return reward.id == BoosterBundleID; }
    std::vector<const JackpotReward*> ValidJackpots() const;
    const JackpotReward& DrawJackpotReward();
    const NormalReward& DrawBundleContent();
    void DrawJackpot();
    std::optional<WheelPrize> FindCachedJackpot() const;
    void ShareOutWeight(int winner);

    std::string BoosterBundleID;                 // id of the jackpot that is a larger amount of a normal prize
    std::vector<NormalReward> m_normalRewards;   // with fewer than eight, a prize can be on the wheel several times
    std::vector<JackpotReward> m_jackpotRewards; // must not be empty

    Segments m_segments;
    Jackpot m_cachedJackpot;
    std::array<int, NumberOfWheelSegments> m_chanceToAwardPrize = defaultWeightings;
    RandomGenerator m_rand{0};

    DESCRIBE(WheelOfFortuneRewards, MonoSingleton<WheelOfFortuneRewards>, BoosterBundleID, m_normalRewards,
             m_jackpotRewards)
};
