#pragma once
#include "common/AppModes.h"

// Provides track information for the developer panel: the seed of the track, and the track segment where the runner was
// at the latest call of UpdateTrackInfo.
class TrackSeedDisplay : public Component {
public:
    void UpdateTrackInfo();

protected:
    void OnStart() override;

private:
    void Event_ResetGameState(AppMode);

    std::string m_TrackSeed; // not used, and always empty; the seed is in m_seed
    int m_seed = 0;
    std::string m_trackPieceName, m_templateName;

    DESCRIBE(TrackSeedDisplay, Component, m_TrackSeed, m_seed, m_trackPieceName, m_templateName, UpdateTrackInfo)
};
