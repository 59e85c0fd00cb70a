#pragma once
#include "run/collectables/cards/CharacterCardTrackObjects.h"

// Hands the card system the templates of the cards that lie on the track. Lives in the game scene.
class CharacterCardTrackLibrary : public Component {
protected:
    void OnCreate() override;

private:
    std::vector<TrackCardEntry> m_trackCards;

    DESCRIBE(CharacterCardTrackLibrary, Component, m_trackCards)
};
