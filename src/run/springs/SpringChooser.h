#pragma once
#include "run/track/objects/SpringTV.h"

class GameplayTemplateParameters;
class TrackGenerator;

// Decides where each of the three springs at the end of a track leads, for example to another zone or to a boss.
class SpringChooser {
public:
    struct Choice {
        SpringTV::Type icon, logic;
        int destination; // a zone index
    };

    // True if a spring of the next track can lead to a boss.
    static bool MayLeadToBoss();

    void BeginRow(RandomGenerator& random);
    Choice CalculateNextSpringType(Track::Lane lane, const GameplayTemplateParameters& parameters,
                                   const TrackGenerator& track);

    // Returns the next entry of the cycle that is possible now, or ZoneChange if there is none. For example, skips Boss
    // if `canHaveBossBattle` is false.
    SpringTV::Type GetNextSpringTVTypeForCycling(std::span<const SpringTV::Type> cycle, bool canHaveBossBattle);
    void RestartCycle() { m_cyclingSpringCounter = -1; }

private:
    enum class Offer { ZoneChange, Cycling, Random };

    SpringTV::Type GetSpringTVTypeBySpringType(Track::Lane lane, std::span<const SpringTV::Type> cycle,
                                               bool canHaveBossBattle);
    int GetDestinationBySpringTVType(SpringTV::Type type, bool useExcludedZones, const TrackGenerator& track);

    std::array<Offer, Track::LaneCount> m_springLanes{Offer::ZoneChange, Offer::Cycling, Offer::Random};
    // The zones to which springs of this row already lead. The row's next spring should lead to another zone.
    std::vector<int> m_excludedZones;
    int m_cyclingSpringCounter = -1;
};
