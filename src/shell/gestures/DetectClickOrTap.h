#pragma once
#include "core/Engine.h"

// Remembers whether a finger or a mouse pressed the play button, so that the tutorial can use the right words. Sits on
// that button.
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
