#pragma once
#include "core/Engine.h"

// Gives its object a fixed world scale, whatever the scale of its parents. The scale is set once, when the object is
// created.
class KeepAbsoluteScale : public Component {
public:
    void UpdateAbsoluteSize() { GetObject().SetScale(m_desiredAbsoluteSize); }

protected:
    void OnCreate() override { UpdateAbsoluteSize(); }

private:
    Vector3 m_desiredAbsoluteSize{1};

    DESCRIBE(KeepAbsoluteScale, Component, m_desiredAbsoluteSize, UpdateAbsoluteSize)
};
