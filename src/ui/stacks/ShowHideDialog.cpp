/*
 * Shows or hides the dialog that m_Identifier names, through DialogStack.
 */
#include "ui/stacks/ShowHideDialog.h"
#include "ui/stacks/DialogStack.h"

REGISTER_TYPE(ShowHideDialog);

void ShowHideDialog::Show() { DialogStack::ShowDialog(m_Identifier); }
void ShowHideDialog::Hide() { DialogStack::HideDialog(m_Identifier); }
