#include "run/environment/ShownZone.h"
#include "run/track/generation/TrackGenerationParameters.h"
#include "run/track/zones/ZoneInfo.h"

int ShownZone::Index() const {
    const Ref<TrackGenerator> track = TrackGenerator::Instance();
    if (!track) return -1;
    return IsStartZone() ? track->GenerationParams().FirstZoneIndex() : m_nextZone;
}

const TrackDatabase::ZoneInfo* ShownZone::Record() const {
    const int index = Index();
    if (index < 0) return nullptr;
    const auto zones = TrackGenerator::Instance()->Database().Zones();
    return index < std::ssize(zones) ? &zones[index] : nullptr;
}
