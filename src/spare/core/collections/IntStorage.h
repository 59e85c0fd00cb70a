#pragma once
#include "core/Engine.h"

// Gives a scene object a number that is set in the content files.
class IntStorage : public Component {
public:
    int GetValue() const { return m_intValue; }
    void SetValue(int value) { m_intValue = value; }

private:
    int m_intValue = 0;

    DESCRIBE(IntStorage, Component, m_intValue)
};
