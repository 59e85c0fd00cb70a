#pragma once
#include "core/Engine.h"

// Reverses the order of its object's children if the language is written from right to left. This happens once, when
// the object is created.
class ReverseOrderOnLanguage : public Component {
public:
    void Evaluate();
    void ReverseChildren();

protected:
    void OnCreate() override { Evaluate(); }

    DESCRIBE(ReverseOrderOnLanguage, Component)
};
