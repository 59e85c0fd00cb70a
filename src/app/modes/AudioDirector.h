#pragma once
#include "common/AppModes.h"

// Holds and stops the sound effects as modes and adverts come and go, and hands spoken clips to the subtitles.
// One for the whole game; lives beside Audio.
class AudioDirector : public Component {
protected:
    void OnStart() override;

private:
    void Event_ResetGameState(AppMode mode);
    void Event_StartGameState(AppMode mode);

    bool m_audioInitialised = false;

    DESCRIBE(AudioDirector, Component)
};
