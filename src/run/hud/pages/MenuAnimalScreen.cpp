#include "run/hud/pages/MenuAnimalScreen.h"
#include "app/stacks/MenuStack.h"

REGISTER_TYPE(MenuAnimalScreen);

void MenuAnimalScreen::ShowComplete() {
    MenuRoot::ShowComplete();
    StartRoutine(MoveOn());
}

Routine MenuAnimalScreen::MoveOn() {
    co_await NextFrame(); // the move that brought this page is still under way
    if (IsShowing()) Action_GoHome();
}

void MenuAnimalScreen::Action_GoHome() { MenuStack::MoveToPage(MenuEnums::menu_game_over, true); }
