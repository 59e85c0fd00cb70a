#pragma once
#include "core/Engine.h"

namespace Quovell {

// Defines which log categories are on by default. To change the defaults, derive a class from this class, and register
// the new class with REGISTER_TYPE.
class ConditionalOutputSettings : public Tracked {
public:
    ENUMERATION(UnhandledLogBehaviour, ForceLog, Queue)
    using LogStates = std::map<std::string, bool, std::less<>>; // by the category's full name

    virtual bool DefaultLogState() const { return true; }
    virtual UnhandledLogBehaviour PreInitialiseLogBehaviour() const { return UnhandledLogBehaviour::ForceLog; }
    virtual LogStates DefaultLogStateOverrides() const { return {}; }

    bool GetDefaultLogState(std::string_view category) const;

    DESCRIBE(ConditionalOutputSettings, void)
};

}

using Quovell::ConditionalOutputSettings;
