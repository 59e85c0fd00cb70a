#pragma once
#include "engine/Engine.h"

// Touches the screen for a player that is a program, and keeps a touch script that does the same in the same frames.
// It is used between frames.
class RecordingHand {
public:
    // It does one thing at a time.
    bool IsBusy() const { return bool(m_playing); }
    // One line of a touch script, without its time: "swipe left".
    void Do(std::string_view action);
    // False, and nothing is done, unless an element of that name can be touched now.
    bool Tap(std::string_view element);

    const std::string& Script() const { return m_script; }
    // Writes touches/NAME.txt beside the test program, and answers with its path. Its first line has the options of a
    // game with this seed, on this device and with the usual settings.
    std::string Save(std::string_view name, int seed) const;
    // The command that shows that game with those touches.
    static std::string ReplayCommand(int seed, std::string_view path);

private:
    engine::Ref<engine::Running> m_playing;
    std::string m_script;
};
