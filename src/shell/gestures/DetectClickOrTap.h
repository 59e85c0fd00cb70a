#pragma once
#include "core/Engine.h"

// On the play button: remembers whether a finger or a mouse pressed it, so that the tutorial can use the right words.
class DetectClickOrTap : public Component {
public:
    static bool PlayersPressedPlayWithFinger() { return Shared<LastPress>().withFinger; }
    static bool PlayerPressedPlayWithMouse() { return !PlayersPressedPlayWithFinger(); }

    void OnPress();

private:
    struct LastPress {
        bool withFinger = true;
    };

    DESCRIBE(DetectClickOrTap, Component, OnPress)
};
