#include "run/hud/pages/PauseScreen.h"
#include "app/stacks/MenuStack.h"
#include "app/triggers/MenuTriggers.h"
#include "common/events/EventDispatch.h"
#include "meta/frontend/TopRingBarOverlay.h"
#include "meta/tutorial/TutorialSystem.h"
#include "run/hud/RunTuning.h"

REGISTER_TYPE(PauseScreen);

void PauseScreen::AfterShow(const std::any&) {
    if (TopRingBarOverlay::Instance()) TopRingBarOverlay::Instance()->SetStoreButtonsEnabled(false);
    m_cards.Show(RunTuning().RunSummary().showOnPauseMenu, /*missionsAllowed=*/true);
}

bool PauseScreen::OnBackButton() {
    MenuStack::MoveToPage(MenuEnums::menu_count_down, true);
    return BackButtonHandler::BackButtonProcessed;
}

void PauseScreen::Action_Quit() {
    MenuTriggers::Instance()->Trigger_QuitMidGame();
    if (TutorialSystem::IsTrackTutorialEnabled()) EventDispatch::GenerateEvent("TutorialGestureComplete");
}
