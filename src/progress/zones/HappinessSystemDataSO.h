#pragma once
#include "common/messages/TrackZone.h"
#include "engine/graphics/assets/Sprite.h"
#include "progress/rewards/Reward.h"

// A reward that the player can collect once the zone has reached a certain happiness.
class HappinessReward : public Reward {
public:
    int HappinessRequired() const { return m_happinessRequired; }

private:
    int m_happinessRequired = 0;

    DESCRIBE(HappinessReward, Reward, m_happinessRequired)
};

// The character cards that the player gets for a completed zone.
class FinalReward : public Reward {
public:
    Ref<Sprite> CharacterIcon() const { return m_characterIcon; } // may be null

private:
    Ref<Sprite> m_characterIcon;

    DESCRIBE(FinalReward, Reward, m_characterIcon)
};

// The maximum happiness of one zone, and the rewards for the steps towards it.
class BuilderHappiness {
public:
    int MaxHappiness() const { return m_maxHappiness; }
    std::span<const HappinessReward> Rewards() const { return m_reward; } // in the order in which they are paid
    int RewardCount() const { return int(m_reward.size()); }
    const FinalReward& CompletedReward() const { return m_finalReward; }

private:
    int m_maxHappiness = 1000;
    std::vector<HappinessReward> m_reward;
    FinalReward m_finalReward;

    DESCRIBE(BuilderHappiness, void, m_maxHappiness, m_reward, m_finalReward)
};

// The happiness data of all zones, with one entry for each value of TrackZone, in the same order. The content builder
// checks that.
class HappinessSystemDataSO : public Asset {
public:
    std::span<const BuilderHappiness> Zones() const { return m_happinessLevelMetaData; }
    const BuilderHappiness& GetMetaDataForZone(TrackZone zone) const { return m_happinessLevelMetaData.at(int(zone)); }
    int GetRewardCount(TrackZone zone) const { return GetMetaDataForZone(zone).RewardCount(); }
    int GetMaxHappiness(TrackZone zone) const { return GetMetaDataForZone(zone).MaxHappiness(); }
    const FinalReward& GetFinalReward(TrackZone zone) const { return GetMetaDataForZone(zone).CompletedReward(); }
    // Returns null if there is no reward with this index.
    const HappinessReward* GetReward(TrackZone zone, int rewardID) const;
    // Returns the happiness that a reward requires. Returns 100 for the index after the last normal reward, which
    // stands for the final reward.
    int GetHappinessRequiredForReward(TrackZone zone, int rewardID) const;
    // Returns the zone that gives cards of this character. Invalid if there is none.
    TrackZone GetZoneFromCharacterReward(std::string_view characterID) const;

private:
    std::vector<BuilderHappiness> m_happinessLevelMetaData;

    DESCRIBE(HappinessSystemDataSO, Asset, m_happinessLevelMetaData)
};
