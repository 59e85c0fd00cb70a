#pragma once
#include "core/Engine.h"

// Mirrors a row for a language that is written from the right. It does so once, when its object wakes.
class ReverseOrderOnLanguage : public Component {
public:
    void Evaluate();
    void ReverseChildren();

protected:
    void OnCreate() override { Evaluate(); }

    DESCRIBE(ReverseOrderOnLanguage, Component)
};
