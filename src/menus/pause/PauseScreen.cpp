#include "menus/pause/PauseScreen.h"
#include "common/events/EventDispatch.h"
#include "common/localisation/LanguageUtils.h"
#include "menus/frame/TopRingBarOverlay.h"
#include "menus/triggers/MenuTriggers.h"
#include "progress/tutorial/TutorialProgress.h"
#include "progress/wallets/RingStorage.h"
#include "services/tuning/RunTuning.h"
#include "shell/dialogs/DialogContent_GeneralInfo.h"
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

// Quits the run. If the player would lose rings, asks for confirmation first. Rings from the tutorial are never kept,
// so they need no confirmation.
void PauseScreen::Action_Quit() {
    const int heldRings = RingStorage::HeldRings();
    if (heldRings == 0 || TutorialProgress::IsTrackTutorialEnabled()) return Quit();
    DialogContent_GeneralInfo::Display(
        {.titleLocID = "PAUSE_QUIT_TITLE"_text,
         .infoLocID = "PAUSE_QUIT_BODY"_text,
         .buttonDatas = {{{"REVIVE_KEEP_RUNNING"_text, {}}}, {{"BUTTON_QUIT"_text, &Quit}}},
         .infoArgument = LanguageUtils::FormatNumber(heldRings)});
}

void PauseScreen::Quit() {
    MenuTriggers::Instance()->Trigger_QuitMidGame();
    if (TutorialProgress::IsTrackTutorialEnabled()) EventDispatch::GenerateEvent("TutorialGestureComplete");
}
