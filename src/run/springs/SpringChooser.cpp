#include "run/springs/SpringChooser.h"
#include "core/collections/ListExtensions.h"
#include "progress/tutorial/TutorialProgress.h"
#include "run/bosses/BossBattleSystem.h"
#include "run/content/BossContentManager.h"
#include "run/track/generation/TrackGenerationParameters.h"
#include "run/track/generation/TrackGenerator.h"
#include "run/track/templates/GameplayTemplateParameters.h"
#include "run/track/zones/TrackDatabaseAccessor.h"

bool SpringChooser::MayLeadToBoss() {
    return BossContentManager::IsAnyActiveBosses() && !TutorialProgress::IsTrackTutorialEnabled() &&
           GameplayTemplateParameters::HasMinSpringCountForBossBattle() && !BossBattleSystem::IsEnabled();
}

void SpringChooser::BeginRow(RandomGenerator& random) {
    Quovell::CollectionUtils::Shuffle(m_springLanes, random);
    m_excludedZones.clear();
}

SpringChooser::Choice SpringChooser::CalculateNextSpringType(Track::Lane lane,
                                                             const GameplayTemplateParameters& parameters,
                                                             const TrackGenerator& track) {
    const SpringTV::Type icon =
        GetSpringTVTypeBySpringType(lane, parameters.CyclingSpringTVTypes(), track.CanHaveBossBattle());
    const bool isSurprise = icon == SpringTV::Type::Random;
    const SpringTV::Type logic =
        isSurprise ? parameters.GetSpringTVTypeByRandomChance(track.CanHaveBossBattle()) : icon;
    return {icon, logic, GetDestinationBySpringTVType(logic, !isSurprise, track)};
}

SpringTV::Type SpringChooser::GetSpringTVTypeBySpringType(Track::Lane lane, std::span<const SpringTV::Type> cycle,
                                                          bool canHaveBossBattle) {
    if (TutorialProgress::IsTrackTutorialEnabled()) return SpringTV::Type::ZoneChange;
    const Offer offer = m_springLanes[int(lane)];
    if (offer == Offer::Random || BossBattleSystem::IsEnabled()) return SpringTV::Type::Random;
    if (offer == Offer::ZoneChange) return SpringTV::Type::ZoneChange;
    return GetNextSpringTVTypeForCycling(cycle, canHaveBossBattle);
}

SpringTV::Type SpringChooser::GetNextSpringTVTypeForCycling(std::span<const SpringTV::Type> cycle,
                                                            bool canHaveBossBattle) {
    for (std::size_t tried = 0; tried < cycle.size(); ++tried) {
        m_cyclingSpringCounter = (m_cyclingSpringCounter + 1) % int(cycle.size());
        const SpringTV::Type type = cycle[m_cyclingSpringCounter];
        if (type != SpringTV::Type::Invalid && (type != SpringTV::Type::Boss || canHaveBossBattle)) return type;
    }
    return SpringTV::Type::ZoneChange;
}

int SpringChooser::GetDestinationBySpringTVType(SpringTV::Type type, bool useExcludedZones,
                                                const TrackGenerator& track) {
    if (TutorialProgress::IsTrackTutorialEnabled()) return track.GenerationParams().FirstZoneIndex();

    int zone = track.CurrentZoneIndex();
    if (type == SpringTV::Type::ZoneChange)
        zone = TrackDatabaseAccessor::Instance()->PickNewDestination(
            zone, {}, useExcludedZones ? m_excludedZones : std::span<const int>());
    if (useExcludedZones && std::ranges::count(m_excludedZones, zone) == 0) m_excludedZones.push_back(zone);
    return zone;
}
