#pragma once
#include "core/systems/ISystem.h"

// Lets the Return key press the green button of the top page or dialog. Never buys anything or starts a video: see
// QVButton::AnswersReturnKey.
class ReturnKeyHandler : public PlainSystem {
public:
    ReturnKeyHandler();

private:
    void Update();
};
