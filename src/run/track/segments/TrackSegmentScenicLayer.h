#pragma once
#include "core/Engine.h"
#include "engine/scene/SpawnPool.h"

// Adds scenery to the TrackSegment on the same object. Chooses the scenery at random from a list of templates.
class TrackSegmentScenicLayer : public Component, public Pooled {
public:
    void InstanceScenicLayer(SpawnPool& pool, RandomGenerator& random, bool isBossTrack);
    // Chooses random scenery for the track segment. Returns the name of its template, or an empty name for no scenery.
    std::string_view GetLayer(RandomGenerator& random, bool isBossTrack) const;
    // On devices with little memory, returns false for every third segment on average.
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
