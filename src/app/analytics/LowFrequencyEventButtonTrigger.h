#pragma once
#include "core/Engine.h"

class QVButton;

// Reports every press of an important button to analytics. Presses of other buttons are only reported if the GameData
// allows it.
class LowFrequencyEventButtonTrigger : public Component {
protected:
    void OnStart() override;

private:
    void OnButtonClickAttempt(bool accepted);

    Ref<QVButton> m_qvButton;

    DESCRIBE(LowFrequencyEventButtonTrigger, Component, m_qvButton)
};
