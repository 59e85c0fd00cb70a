/*
 * Makes a press on one button mark it and unmark the others. The buttons must be set before
 * OnCreate, which adds the listeners.
 */
#include "common/ui/buttons/QVRadioButtonController.h"
#include "common/ui/buttons/QVRadioButton.h"

REGISTER_TYPE(QVRadioButtonController);

void QVRadioButtonController::OnCreate() {
    for (int i = 0; i < RadioButtonCount(); ++i)
        m_radioButtons[i]->OnClick().Add(*this, [this, i] {
            // While the controller is inactive, presses leave the markers unchanged.
            if (Active()) SetRadioButtonActive(i);
        });
}

void QVRadioButtonController::SetRadioButtonActive(int index) {
    for (int i = 0; i < RadioButtonCount(); ++i) m_radioButtons[i]->SetChosen(i == index);
}
