#include "run/hud/pages/PauseScreen.h"
#include "app/stacks/MenuStack.h"
#include "app/triggers/MenuTriggers.h"

REGISTER_TYPE(PauseScreen);

bool PauseScreen::OnBackButton() {
    MenuStack::MoveToPage(MenuEnums::menu_count_down, true);
    return BackButtonHandler::BackButtonProcessed;
}

void PauseScreen::Action_Quit() { MenuTriggers::Instance()->Trigger_QuitMidGame(); }
