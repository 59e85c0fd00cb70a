/*
 * Each change of state goes through SetToggle, so creation and disabling reset the flag and the
 * shown object together.
 */
#include "common/ui/buttons/QVSimpleToggle.h"

REGISTER_TYPE(QVSimpleToggle);

void QVSimpleToggle::SetToggle(bool toggled) {
    m_isToggled = toggled;
    if (m_toggledObject) m_toggledObject->SetActive(toggled);
}

void QVSimpleToggle::OnCreate() {
    QVButton::OnCreate();
    ResetToggle();
}

void QVSimpleToggle::OnDisable() {
    QVButton::OnDisable();
    ResetToggle();
}
