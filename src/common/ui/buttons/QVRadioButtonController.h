#pragma once
#include "core/Engine.h"

#include <vector>

class QVRadioButton;

// Moves the marker of a group of radio buttons to the one that was pressed last.
class QVRadioButtonController : public Component {
public:
    // An index that no button has leaves all without a marker.
    void SetRadioButtonActive(int index);
    int RadioButtonCount() const { return int(m_radioButtons.size()); }

protected:
    void OnCreate() override;

private:
    std::vector<Ref<QVRadioButton>> m_radioButtons;

    DESCRIBE(QVRadioButtonController, Component, m_radioButtons, SetRadioButtonActive)
};
