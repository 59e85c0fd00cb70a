#include "app/stacks/ShowHideDialog.h"
#include "app/stacks/DialogStack.h"

REGISTER_TYPE(ShowHideDialog);

void ShowHideDialog::Show() { DialogStack::ShowDialog(m_Identifier); }
void ShowHideDialog::Hide() { DialogStack::HideDialog(m_Identifier); }
