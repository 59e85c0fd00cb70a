#pragma once
#include "common/AppModes.h"

// Stops, pauses or mutes the sound effects when the game loads, is paused or shows an advert. Also shows subtitles for
// spoken clips.
class AudioDirector : public Component {
protected:
    void OnStart() override;

private:
    void Event_ResetGameState(AppMode mode);
    void Event_StartGameState(AppMode mode);

    bool m_audioInitialised = false;

    DESCRIBE(AudioDirector, Component)
};
