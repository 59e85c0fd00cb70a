#pragma once
#include "core/Engine.h"

// Creates all developer tools, as copies of m_templates. Does nothing unless this is a development build.
class DevelopmentOnly : public Component {
protected:
    void OnCreate() override;

private:
    std::vector<Ref<Object>> m_templates;

    DESCRIBE(DevelopmentOnly, Component, m_templates)
};
