#include "progress/zones/HappinessSystemDataSO.h"

REGISTER_TYPE(HappinessSystemDataSO);

const HappinessReward* HappinessSystemDataSO::GetReward(TrackZone zone, int rewardID) const {
    return rewardID >= 0 && rewardID < GetRewardCount(zone) ? &GetMetaDataForZone(zone).Rewards()[rewardID] : nullptr;
}

int HappinessSystemDataSO::GetHappinessRequiredForReward(TrackZone zone, int rewardID) const {
    const HappinessReward* step = GetReward(zone, rewardID);
    return step ? step->HappinessRequired() : 100;
}

TrackZone HappinessSystemDataSO::GetZoneFromCharacterReward(std::string_view characterID) const {
    if (characterID.empty()) return TrackZone::Invalid;
    for (int zone = 0; zone < std::ssize(m_happinessLevelMetaData); ++zone)
        if (GetFinalReward(TrackZone(zone)).Character() == characterID) return TrackZone(zone);
    return TrackZone::Invalid;
}
