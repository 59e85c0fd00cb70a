#pragma once
#include "core/Engine.h"
#include "engine/scene/SpawnPool.h"

// Dresses the TrackSegment beside it with one of its choices of scenery, borrowed from the zone's pool.
class TrackSegmentScenicLayer : public Component, public Pooled {
public:
    void InstanceScenicLayer(SpawnPool& pool, RandomGenerator& random, bool isBossTrack);
    // The name of a template; empty for none.
    std::string_view GetLayer(RandomGenerator& random, bool isBossTrack) const;
    // Devices that are short of memory leave one piece in three bare.
    static bool AllowScenicDisplay(RandomGenerator& random);

    Ref<Object> ScenicInstance() const { return m_scenicInstance; }
    std::span<const std::string> Choices(bool isBossTrack) const {
        return isBossTrack && m_useBossSpecificScenics ? m_bossScenicNames : m_optionalScenicNames;
    }

protected:
    void OnDespawned() override;

private:
    std::vector<std::string> m_optionalScenicNames, m_bossScenicNames;
    bool m_disableScenicCulling = false, m_useBossSpecificScenics = false;

    Ref<Object> m_scenicInstance;
    Ref<SpawnPool> m_scenicsPool;

    DESCRIBE(TrackSegmentScenicLayer, Component, m_optionalScenicNames, m_bossScenicNames, m_disableScenicCulling,
             m_useBossSpecificScenics)
};
