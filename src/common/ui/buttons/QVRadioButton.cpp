/*
 * SetChosen shows or hides the marker object, if there is one.
 */
#include "common/ui/buttons/QVRadioButton.h"

REGISTER_TYPE(QVRadioButton);

void QVRadioButton::SetChosen(bool chosen) {
    if (m_radioButtonSelection) m_radioButtonSelection->SetActive(chosen);
}
