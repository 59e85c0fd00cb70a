#pragma once
#include "core/Engine.h"

namespace engine {
class Text;
}

// The strip on which a subtitle stands. Its layout keeps it as large as its text.
class QZMessageControl : public Component {
public:
    // For a little longer than the clip plays, in game time. It takes the place of the line before.
    void Show(std::string_view text, float playTime);
    void SetTextDesc(std::string_view text);

private:
    Ref<Text> m_textDesc; // authored
    Ref<Running> m_hiding;

    DESCRIBE(QZMessageControl, Component, m_textDesc)
};

// Shows a subtitle for the clips in which a boss speaks. It hears of every clip that is played.
class QZAudioMessage {
public:
    static void ShowMessage(std::string_view clipName, float playTime);

private:
    Ref<QZMessageControl> m_control; // made for the first line
};
