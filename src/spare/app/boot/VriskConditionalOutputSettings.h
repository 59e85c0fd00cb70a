#pragma once
#include "core/logging/ConditionalOutputSettings.h"

// The game's log categories are off until a developer turns one on. The log finds this class by itself.
class VriskConditionalOutputSettings : public Quovell::ConditionalOutputSettings {
public:
    bool DefaultLogState() const override { return false; }
    UnhandledLogBehaviour PreInitialiseLogBehaviour() const override { return UnhandledLogBehaviour::Queue; }

    DESCRIBE(VriskConditionalOutputSettings, Quovell::ConditionalOutputSettings)
};
