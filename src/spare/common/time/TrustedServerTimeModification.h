#pragma once
#include "core/Engine.h"
#include "engine/ui/Text.h"

// Marks the label of a developer page that shows by how many hours the trusted clock was moved.
class TrustedServerTimeModification : public Component {
    Ref<Text> m_hoursAddDisplay;

    DESCRIBE(TrustedServerTimeModification, Component, m_hoursAddDisplay)
};
