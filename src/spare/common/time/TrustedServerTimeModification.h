#pragma once
#include "core/Engine.h"
#include "engine/ui/Text.h"

// Does nothing. Reserved for a developer tool that shifts the server time by some hours.
class TrustedServerTimeModification : public Component {
    Ref<Text> m_hoursAddDisplay;

    DESCRIBE(TrustedServerTimeModification, Component, m_hoursAddDisplay)
};
