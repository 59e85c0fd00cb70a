#pragma once
#include "core/Engine.h"

// Hides the developer buttons on a mission card, because the actions of these buttons are not implemented.
class MissionDebug : public Component {
public:
    void Action_Complete() {}
    void Action_Reset() {}
    void Action_Progress(int /*amount*/) {}
    void Action_Previous() {}
    void Action_Next() {}

protected:
    void OnCreate() override;

private:
    int m_slotIndex = 0;
    Ref<Object> m_buttonRoot;

    DESCRIBE(MissionDebug, Component, m_slotIndex, m_buttonRoot, Action_Complete, Action_Reset, Action_Progress,
             Action_Previous, Action_Next)
};
