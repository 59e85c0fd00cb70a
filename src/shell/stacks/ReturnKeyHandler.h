#pragma once
#include "core/systems/ISystem.h"

// The return key presses the green button of the page or dialog on top, as a tap on it would. It never buys anything
// and never starts a video: see QVButton::AnswersReturnKey. A system of the application.
class ReturnKeyHandler : public PlainSystem {
public:
    ReturnKeyHandler();

private:
    void Update();
};
