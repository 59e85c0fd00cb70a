#pragma once
#include "core/Engine.h"

class QVButton;

// Reports every press of a button that matters enough to be heard of at all times. Presses of the others are reported
// only while the tuning asks for them.
class LowFrequencyEventButtonTrigger : public Component {
protected:
    void OnStart() override;

private:
    void OnButtonClickAttempt(bool accepted);

    Ref<QVButton> m_qvButton;

    DESCRIBE(LowFrequencyEventButtonTrigger, Component, m_qvButton)
};
