#include "shell/openers/ShowMenu.h"
#include "common/ui/buttons/QVButton.h"
#include "shell/stacks/MenuStack.h"

REGISTER_TYPE(ShowMenu);
DOWNLOADABLE(ShowMenu, Show);

void ShowMenu::Show() {
    // A downloaded bundle may open a page only when the player has pressed a button.
    if (GetObject().IsDownloaded() && !QVButton::IsAnyPressed()) return;
    MenuStack::MoveToPage(m_enumID, m_ReplaceCurrentPage);
}
