#include "shell/openers/ShowMenu.h"
#include "shell/stacks/MenuStack.h"

REGISTER_TYPE(ShowMenu);
DOWNLOADABLE(ShowMenu, Show);

void ShowMenu::Show() { MenuStack::MoveToPage(m_enumID, m_ReplaceCurrentPage); }
