#pragma once
#include "core/systems/MonoSingleton.h"
#include "progress/zones/HappinessSystemDataSO.h"

class ActiveProperties;

// Keeps the happiness that building has brought each zone, and pays its ladder of rewards as the happiness bar claims
// them. Operations without a zone mean the one whose track was laid last. One for the whole game; lives in the global
// scene.
class HappinessSystem : public MonoSingleton<HappinessSystem> {
public:
    static constexpr std::string_view BuilderCardsStoreEntry = "Builder Reward Character Cards";
    static constexpr int allCollected = -1;

    static std::string HappinessProperty(int zone); // its name in the save

    int GetHappiness() const { return Of(m_currentZone).happiness; }
    int GetMaxHappiness() const { return GetZoneMetaData().MaxHappiness(); }
    float GetBarProgress() const { return GetBarProgressForHappiness(GetHappiness()); }
    float GetBarProgressForHappiness(int happiness) const { return float(happiness) / float(GetMaxHappiness()); }
    std::string GetProgressString() const { return GetProgressStringForHappiness(GetHappiness()); }
    std::string GetProgressStringForHappiness(int happiness) const; // "400/1,000"

    // A step of the ladder; its length for the final reward; then `allCollected`.
    int GetNextReward() const { return Of(m_currentZone).nextReward; }
    bool AllRewardsCollected() const { return GetNextReward() == allCollected; }
    bool CurrentZoneCompleted() const { return AllRewardsCollected(); }
    bool IsRewardAvailableAtHappiness(int happiness) const {
        return IsRewardAvailableAtHappiness(m_currentZone, happiness);
    }
    bool IsRewardAvailableAtHappiness(TrackZone zone, int happiness) const;
    bool WaitingForRewardCollection() const { return WaitingForRewardCollection(m_currentZone); }
    bool WaitingForRewardCollection(TrackZone zone) const {
        return IsRewardAvailableAtHappiness(zone, Of(zone).happiness);
    }
    bool RewardAvailableInZones(int startPosition, int endPosition) const; // of the carousel; the end is left out

    const BuilderHappiness& GetZoneMetaData() const { return GetZoneMetaData(m_currentZone); }
    const BuilderHappiness& GetZoneMetaData(TrackZone zone) const {
        return m_happinessSystemData->GetMetaDataForZone(zone);
    }
    TrackZone GetZoneFromCharacterReward(std::string_view characterID) const {
        return m_happinessSystemData->GetZoneFromCharacterReward(characterID);
    }
    int GetHighestRewardCount() const;
    bool OwnCharacterAward() const; // also if the zone gives no character

    // It counts at once; the hearts leave that place in the scene after the delay.
    void AwardHappiness(int happinessToAward, Vector3 sourceWorldPos, float particlesAnimatedDelay);
    void ClaimReward(); // one at most

protected:
    void OnCreate() override;
    void OnStart() override { Event_ResetTrackState(); }

private:
    struct Progress {
        int happiness = 0, nextReward = 0;
    };

    const Progress& Of(TrackZone zone) const { return m_zones.at(int(zone)); }
    Progress& Current() { return m_zones.at(int(m_currentZone)); }
    void CheckAwards() const;
    static void GiveAward(const Reward& reward);
    void GiveCharacterCardAward() const;

    void Event_ResetTrackState();
    void Event_OnGameDataLoaded(const ActiveProperties& properties);
    void Event_OnGameDataSaveRequest();

    Ref<HappinessSystemDataSO> m_happinessSystemData; // authored

    std::vector<Progress> m_zones; // by zone value
    TrackZone m_currentZone = TrackZone::Saltmere;

    DESCRIBE(HappinessSystem, MonoSingleton<HappinessSystem>, m_happinessSystemData)
};
