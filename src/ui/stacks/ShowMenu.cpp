/*
 * Moves the menu stack to m_enumID, passing on m_ReplaceCurrentPage.
 */
#include "ui/stacks/ShowMenu.h"
#include "ui/stacks/MenuStack.h"

REGISTER_TYPE(ShowMenu);

void ShowMenu::Show() { MenuStack::MoveToPage(m_enumID, m_ReplaceCurrentPage); }
