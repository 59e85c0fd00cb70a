#include "run/track/segments/TrackSegmentScenicLayer.h"
#include "run/track/segments/TrackSegment.h"
#include "shell/device/FeatureSupport.h"

REGISTER_TYPE(TrackSegmentScenicLayer);

void TrackSegmentScenicLayer::InstanceScenicLayer(SpawnPool& pool, RandomGenerator& random, bool isBossTrack) {
    const Ref<Object> source = pool.FindTemplate(GetLayer(random, isBossTrack));
    m_scenicInstance = pool.Spawn(source, GetObject().Position(), GetObject().Rotation());
    if (!m_scenicInstance) return;
    m_scenicsPool = pool;
    m_scenicInstance->SetParent(GetObject());
    GetObject().Get<TrackSegment>().SetGameplayEnabledOn(*m_scenicInstance);
}

std::string_view TrackSegmentScenicLayer::GetLayer(RandomGenerator& random, bool isBossTrack) const {
    const std::span<const std::string> names = Choices(isBossTrack);
    if (names.empty() || !(m_disableScenicCulling || AllowScenicDisplay(random))) return {};
    return names[random.Next(int(names.size()))];
}

bool TrackSegmentScenicLayer::AllowScenicDisplay(RandomGenerator& random) {
    return !FeatureSupport::IsSupported("FavourMemoryOverTrackGenSpeed") || random.Next(3) < 2;
}

void TrackSegmentScenicLayer::OnDespawned() {
    if (m_scenicsPool) m_scenicsPool->Return(std::exchange(m_scenicInstance, nullptr));
}
