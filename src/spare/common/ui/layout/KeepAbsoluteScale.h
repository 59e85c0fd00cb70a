#pragma once
#include "core/Engine.h"

// Gives its object a size in the world when it is created, however its parents are scaled.
class KeepAbsoluteScale : public Component {
public:
    void UpdateAbsoluteSize() { GetObject().SetScale(m_desiredAbsoluteSize); }

protected:
    void OnCreate() override { UpdateAbsoluteSize(); }

private:
    Vector3 m_desiredAbsoluteSize{1};

    DESCRIBE(KeepAbsoluteScale, Component, m_desiredAbsoluteSize, UpdateAbsoluteSize)
};
