#pragma once
#include "core/Engine.h"

// Base class of components that react when a member of another component changes. m_update selects the moments at which
// the member is checked.
class PropertyWatcher : public Component {
public:
    ENUMERATION(UpdateCondition, AtStart, EachFrame, EachFrameLate, EachFixedStep, WhenActivated)

    // Reads a member of another component. If its value has changed, passes the new value on, for example to a label.
    virtual void UpdateTarget() = 0;

protected:
    void OnEnable() override;
    void OnStart() override;
    void OnFixedUpdate() override { UpdateIf(UpdateCondition::EachFixedStep); }
    void OnUpdate() override { UpdateIf(UpdateCondition::EachFrame); }
    void OnLateUpdate() override { UpdateIf(UpdateCondition::EachFrameLate); }

    UpdateCondition m_update = UpdateCondition::EachFrame;
    bool m_forceUpdateOnEnable = false;

private:
    void UpdateIf(UpdateCondition moment) {
        if (m_update == moment) UpdateTarget();
    }

    DESCRIBE(PropertyWatcher, Component, m_update, m_forceUpdateOnEnable, UpdateTarget)
};
