#pragma once
#include "common/ui/bindings/VriskPropertyBinding.h"
#include "core/Engine.h"

// Calling Refresh updates all property bindings on this object and on its children, even inactive ones.
class RefreshVriskPropertyBindings : public Component {
public:
    FLAG_ENUMERATION(RefreshScript, VriskPropertyBinding = 1, ExecuteOnBool = 2, ExecuteOnState = 4)

    void Refresh();

private:
    template <class Watcher> void RefreshAll(RefreshScript kind);

    RefreshScript m_refresh =
        RefreshScript::VriskPropertyBinding | RefreshScript::ExecuteOnBool | RefreshScript::ExecuteOnState;

    DESCRIBE(RefreshVriskPropertyBindings, Component, m_refresh, Refresh)
};
