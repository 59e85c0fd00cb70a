#include "shell/openers/ShowHideDialog.h"
#include "shell/stacks/DialogStack.h"

REGISTER_TYPE(ShowHideDialog);

void ShowHideDialog::Show() { DialogStack::ShowDialog(m_Identifier); }
void ShowHideDialog::Hide() { DialogStack::HideDialog(m_Identifier); }
