#pragma once
#include <string_view>

// Shows a subtitle for the clips in which a boss speaks.
// Stand-in: it knows no lines.
class QZAudioMessage {
public:
    static void ShowMessage(std::string_view /*clipName*/, float /*playTime*/) {}
};
