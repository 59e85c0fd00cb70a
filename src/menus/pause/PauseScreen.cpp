#include "menus/pause/PauseScreen.h"
#include "common/events/EventDispatch.h"
#include "menus/frame/TopRingBarOverlay.h"
#include "menus/triggers/MenuTriggers.h"
#include "progress/tutorial/TutorialProgress.h"
#include "services/tuning/RunTuning.h"
#include "shell/stacks/MenuStack.h"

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
    if (TutorialProgress::IsTrackTutorialEnabled()) EventDispatch::GenerateEvent("TutorialGestureComplete");
}
