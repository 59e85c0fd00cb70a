#pragma once
#include "common/messages/Enumerations.h"
#include "engine/graphics/assets/Sprite.h"
#include "progress/rewards/Reward.h"

// A step of a zone's ladder.
class HappinessReward : public Reward {
public:
    int HappinessRequired() const { return m_happinessRequired; }

private:
    int m_happinessRequired = 0;

    DESCRIBE(HappinessReward, Reward, m_happinessRequired)
};

// The cards that a finished zone gives.
class FinalReward : public Reward {
public:
    Ref<Sprite> CharacterIcon() const { return m_characterIcon; } // may be none

private:
    Ref<Sprite> m_characterIcon;

    DESCRIBE(FinalReward, Reward, m_characterIcon)
};

// How happy one zone can become, and what that pays.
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

// One entry for each value of TrackZone, in their order; the content builder sees to that.
class HappinessSystemDataSO : public Asset {
public:
    std::span<const BuilderHappiness> Zones() const { return m_happinessLevelMetaData; }
    const BuilderHappiness& GetMetaDataForZone(TrackZone zone) const { return m_happinessLevelMetaData.at(int(zone)); }
    int GetRewardCount(TrackZone zone) const { return GetMetaDataForZone(zone).RewardCount(); }
    int GetMaxHappiness(TrackZone zone) const { return GetMetaDataForZone(zone).MaxHappiness(); }
    const FinalReward& GetFinalReward(TrackZone zone) const { return GetMetaDataForZone(zone).CompletedReward(); }
    // Past the ladder there is no step, and what is required is the maximum.
    const HappinessReward* GetReward(TrackZone zone, int rewardID) const;
    int GetHappinessRequiredForReward(TrackZone zone, int rewardID) const;
    TrackZone GetZoneFromCharacterReward(std::string_view characterID) const; // Invalid if no zone gives his cards

private:
    std::vector<BuilderHappiness> m_happinessLevelMetaData;

    DESCRIBE(HappinessSystemDataSO, Asset, m_happinessLevelMetaData)
};
