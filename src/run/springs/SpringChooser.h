#pragma once
#include "run/track/objects/SpringTV.h"

class GameplayTemplateParameters;
class TrackGenerator;

// Decides where springs lead. A row of three offers a change of zone, the next of a fixed cycle and a surprise, in an
// order that changes with every row. The GameplayTemplateGenerator owns it.
class SpringChooser {
public:
    struct Choice {
        SpringTV::Type icon, logic;
        int destination; // a zone
    };

    // Whether the springs of the next track may lead to a boss.
    static bool MayLeadToBoss();

    void BeginRow(RandomGenerator& random);
    Choice CalculateNextSpringType(Track::Lane lane, const GameplayTemplateParameters& parameters,
                                   const TrackGenerator& track);

    // Skips entries that are not available now. With a single zone, that includes the change of zone, since another
    // spring of the row offers it already. If no entry is left, returns the change of zone.
    SpringTV::Type GetNextSpringTVTypeForCycling(std::span<const SpringTV::Type> cycle, bool canHaveBossBattle,
                                                 bool hasSeveralZones);
    void RestartCycle() { m_cyclingSpringCounter = -1; }

private:
    enum class Offer { ZoneChange, Cycling, Random };

    SpringTV::Type GetSpringTVTypeBySpringType(Track::Lane lane, std::span<const SpringTV::Type> cycle,
                                               bool canHaveBossBattle);
    int GetDestinationBySpringTVType(SpringTV::Type type, bool useExcludedZones, const TrackGenerator& track);

    std::array<Offer, Track::LaneCount> m_springLanes{Offer::ZoneChange, Offer::Cycling, Offer::Random};
    std::vector<int> m_excludedZones; // to which a spring of this row leads already
    int m_cyclingSpringCounter = -1;
};
