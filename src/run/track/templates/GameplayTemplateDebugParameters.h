#pragma once
#include "core/Engine.h"

// For developers: sets a fixed number of enemies for all gaps. Put it on the object of the GameplayTemplateParameters.
class GameplayTemplateDebugParameters : public Component {
public:
    std::optional<int> ForcedSnapfinCount() const {
        return m_debugSnapfins ? std::optional(m_debugSnapfinCount) : std::nullopt;
    }

private:
    bool m_debugSnapfins = false;
    int m_debugSnapfinCount = 1;

    DESCRIBE(GameplayTemplateDebugParameters, Component, m_debugSnapfins, m_debugSnapfinCount)
};
