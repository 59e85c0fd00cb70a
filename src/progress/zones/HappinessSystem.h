#pragma once
#include "core/systems/MonoSingleton.h"
#include "progress/zones/HappinessSystemDataSO.h"

class ActiveProperties;

// Keeps the happiness of each zone, and gives the rewards for it. Lives in the global scene.
class HappinessSystem : public MonoSingleton<HappinessSystem> {
public:
    static constexpr std::string_view BuilderCardsStoreEntry = "Builder Reward Character Cards";
    static constexpr int allCollected = -1;

    static std::string HappinessProperty(int zone);

    int GetHappiness() const { return Of(m_currentZone).happiness; }
    int GetMaxHappiness() const { return GetZoneMetaData().MaxHappiness(); }
    float GetBarProgress() const { return GetBarProgressForHappiness(GetHappiness()); }
    float GetBarProgressForHappiness(int happiness) const { return float(happiness) / float(GetMaxHappiness()); }
    std::string GetProgressString() const { return GetProgressStringForHappiness(GetHappiness()); }
    std::string GetProgressStringForHappiness(int happiness) const; // "400/1,000"

    // Returns the index of the zone's next reward, or allCollected. The final reward has the index after the last
    // normal reward.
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
    // True if a reward can be collected in one of these zones. The parameters are positions in the carousel of zones;
    // the zone at `endPosition` isn't included.
    bool RewardAvailableInZones(int startPosition, int endPosition) const;

    const BuilderHappiness& GetZoneMetaData() const { return GetZoneMetaData(m_currentZone); }
    const BuilderHappiness& GetZoneMetaData(TrackZone zone) const {
        return m_happinessSystemData->GetMetaDataForZone(zone);
    }
    TrackZone GetZoneFromCharacterReward(std::string_view characterID) const {
        return m_happinessSystemData->GetZoneFromCharacterReward(characterID);
    }
    int GetHighestRewardCount() const;
    // True if the player has the character whose cards the current zone gives, or if the zone gives no cards.
    bool OwnCharacterAward() const;

    // Adds the happiness at once. After the delay, hearts fly up from `sourceWorldPos`.
    void AwardHappiness(int happinessToAward, Vector3 sourceWorldPos, float particlesAnimatedDelay);
    void ClaimReward(); // pays one reward, if one is due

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

    Ref<HappinessSystemDataSO> m_happinessSystemData;

    std::vector<Progress> m_zones; // indexed by TrackZone
    // The zone of the current track. Functions without a `zone` parameter use this zone.
    TrackZone m_currentZone = TrackZone::Saltmere;

    DESCRIBE(HappinessSystem, MonoSingleton<HappinessSystem>, m_happinessSystemData)
};
