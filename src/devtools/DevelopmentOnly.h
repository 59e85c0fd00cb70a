#pragma once
#include "core/Engine.h"

// The one door to the developers' tools: in a development build it copies its templates below its object, and in any
// other it does nothing.
class DevelopmentOnly : public Component {
protected:
    void OnCreate() override;

private:
    std::vector<Ref<Object>> m_templates;

    DESCRIBE(DevelopmentOnly, Component, m_templates)
};
