#include "shell/openers/ShowMenu.h"
#include "common/ui/buttons/QVButton.h"
#include "shell/stacks/MenuStack.h"

REGISTER_TYPE(ShowMenu);
DOWNLOADABLE(ShowMenu, Show);

void ShowMenu::Show() {
    // A downloaded bundle must not lead the player away without a tap.
    if (GetObject().IsDownloaded() && !QVButton::IsAnyPressed()) return;
    MenuStack::MoveToPage(m_enumID, m_ReplaceCurrentPage);
}
