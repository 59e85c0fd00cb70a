#pragma once
#include "common/AppModes.h"

// Knows the seed of the track and, when asked, the piece on which the runner is and its templates.
class TrackSeedDisplay : public Component {
public:
    void UpdateTrackInfo();

protected:
    void OnStart() override;

private:
    void Event_ResetGameState(AppMode);

    std::string m_TrackSeed; // a line for the HUD, which stays empty
    int m_seed = 0;
    std::string m_trackPieceName, m_templateName;

    DESCRIBE(TrackSeedDisplay, Component, m_TrackSeed, m_seed, m_trackPieceName, m_templateName, UpdateTrackInfo)
};
