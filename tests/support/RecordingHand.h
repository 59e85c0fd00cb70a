#pragma once
#include "engine/Engine.h"

// Touches the screen for an automatic player, and records a touch script that repeats all touches in the same frames.
// Call its functions only between frames.
class RecordingHand {
public:
    // Returns true while an action is being played. Start the next one only after that.
    bool IsBusy() const { return bool(m_playing); }
    // Plays one line of a touch script. The line has no time: "swipe left".
    void Do(std::string_view action);
    // Taps the element with this name. Returns false, and does nothing, if the element can't be touched now.
    bool Tap(std::string_view element);

    const std::string& Script() const { return m_script; }
    // Writes the touches to touches/NAME.txt beside the test program, and returns the file's path. The first line of
    // the file has the command-line options that a replay needs.
    std::string Save(std::string_view name, int seed) const;
    // Returns the shell command that starts the game with this seed and replays the file of touches.
    static std::string ReplayCommand(int seed, std::string_view path);

private:
    engine::Ref<engine::Running> m_playing;
    std::string m_script;
};
