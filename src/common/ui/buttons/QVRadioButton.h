#pragma once
#include "common/ui/buttons/QVButton.h"
#include "core/Engine.h"

// A button of a group in which one button is selected. The selected button shows a marker.
class QVRadioButton : public QVButton {
public:
    void SetChosen(bool chosen);

private:
    Ref<Object> m_radioButtonSelection;

    DESCRIBE(QVRadioButton, QVButton, m_radioButtonSelection)
};
