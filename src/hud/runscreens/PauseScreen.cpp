#include "hud/runscreens/PauseScreen.h"
#include "ui/stacks/MenuStack.h"
#include "ui/triggers/MenuTriggers.h"

REGISTER_TYPE(PauseScreen);

bool PauseScreen::OnBackButton() {
    MenuStack::MoveToPage(MenuEnums::menu_count_down, true);
    return BackButtonHandler::BackButtonProcessed;
}

void PauseScreen::Action_Quit() { MenuTriggers::Instance()->Trigger_QuitMidGame(); }
