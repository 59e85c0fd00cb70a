#include "devtools/displays/DebugCheckBox.h"

REGISTER_TYPE(DebugCheckBox);

void DebugCheckBox::SetChecked(bool checked) {
    m_enabledObject->SetActive(checked);
    m_disabledObject->SetActive(!checked);
}
