#include "app/stacks/ShowMenu.h"
#include "app/stacks/MenuStack.h"

REGISTER_TYPE(ShowMenu);

void ShowMenu::Show() { MenuStack::MoveToPage(m_enumID, m_ReplaceCurrentPage); }
