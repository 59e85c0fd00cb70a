#pragma once
#include "common/ui/buttons/QVButton.h"
#include "core/Engine.h"

// One of a group of buttons, of which the chosen one shows a marker.
class QVRadioButton : public QVButton {
public:
    void SetChosen(bool chosen);

private:
    Ref<Object> m_radioButtonSelection;

    DESCRIBE(QVRadioButton, QVButton, m_radioButtonSelection)
};
