#pragma once
#include "core/Engine.h"
#include <vector>

class QVRadioButton;

class QVRadioButtonController : public Component {
public:
    // If no button has this index, none is selected.
    void SetRadioButtonActive(int index);
    int RadioButtonCount() const { return int(m_radioButtons.size()); }

protected:
    void OnCreate() override;

private:
    std::vector<Ref<QVRadioButton>> m_radioButtons;

    DESCRIBE(QVRadioButtonController, Component, m_radioButtons, SetRadioButtonActive)
};
