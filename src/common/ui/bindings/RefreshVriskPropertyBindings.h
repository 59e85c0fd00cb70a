#pragma once
#include "common/ui/bindings/VriskPropertyBinding.h"
#include "core/Engine.h"

// Lets a screen bring all bindings on and below this object up to date at once, inactive ones too.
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
