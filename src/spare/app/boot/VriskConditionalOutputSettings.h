#pragma once
#include "core/logging/ConditionalOutputSettings.h"

// Turns all log categories off by default. ConditionalOutput finds this class in the type registry.
class VriskConditionalOutputSettings : public Quovell::ConditionalOutputSettings {
public:
    bool DefaultLogState() const override { return false; }
    UnhandledLogBehaviour PreInitialiseLogBehaviour() const override { return UnhandledLogBehaviour::Queue; }

    DESCRIBE(VriskConditionalOutputSettings, Quovell::ConditionalOutputSettings)
};
