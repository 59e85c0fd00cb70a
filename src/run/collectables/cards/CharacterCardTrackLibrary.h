#pragma once
#include "core/systems/MonoSingleton.h"
#include "run/collectables/cards/CharacterCardTrackObjects.h"

// Has the templates of the character cards on the track, one for each rarity. Lives in the game scene.
class CharacterCardTrackLibrary : public MonoSingleton<CharacterCardTrackLibrary> {
public:
    CharacterCardTrackObjects& TrackObjects() { return m_trackObjects; }

protected:
    void OnCreate() override;

private:
    std::vector<TrackCardEntry> m_trackCards;

    CharacterCardTrackObjects m_trackObjects;

    DESCRIBE(CharacterCardTrackLibrary, MonoSingleton<CharacterCardTrackLibrary>, m_trackCards)
};
