#pragma once
#include "core/Engine.h"

// The base of the components that follow a member of another component: it says when they look.
class PropertyWatcher : public Component {
public:
    ENUMERATION(UpdateCondition, AtStart, EachFrame, EachFrameLate, EachFixedStep, WhenActivated)

    // Looks now.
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
