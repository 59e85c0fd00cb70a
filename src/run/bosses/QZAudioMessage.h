#pragma once
#include "core/Engine.h"

namespace engine {
class Text;
}

// The bar that shows the subtitles of a boss's voice clips.
class QZMessageControl : public Component {
public:
    // Shows the subtitle of a voice clip until shortly after the clip has ended. Replaces the previous subtitle.
    void Show(std::string_view text, float playTime);
    void SetTextDesc(std::string_view text);

private:
    Ref<Text> m_textDesc;
    Ref<Running> m_hiding;

    DESCRIBE(QZMessageControl, Component, m_textDesc)
};

// Shows subtitles while a boss speaks. ShowMessage() is called for every sound in the game, and ignores sounds without
// a subtitle.
class QZAudioMessage {
public:
    static void ShowMessage(std::string_view clipName, float playTime);

private:
    Ref<QZMessageControl> m_control; // null until the first subtitle is shown
};
