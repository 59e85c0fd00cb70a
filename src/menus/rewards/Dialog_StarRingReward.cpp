#include "menus/rewards/Dialog_StarRingReward.h"
#include "common/AppModes.h"
#include "common/localisation/StringTable.h"
#include "engine/ui/Text.h"
#include "menus/results/GameOverScreen.h"
#include "progress/liveevents/effects/EventMoments.h"
#include "shell/stacks/DialogStack.h"

REGISTER_TYPE(Dialog_StarRingReward);

namespace {
// Indexed by StarRingsRewards::Reason
constexpr Strings reasonStrings[] = {"REWARD_BRAG"_text, "REWARD_WELCOME_BACK"_text, "REWARD_1STPLACE"_text,
                                     "REWARD_SINGLE_STAR"_text};

bool ResultsAreFree() {
    return GameOverScreen::EndGameActiveAndFinished() && !AppModes::PreparingGame() && !DialogStack::IsDialogShown();
}
}

void Dialog_StarRingReward::OnStart() {
    DialogRoot::OnStart();
    StarRingsRewards::OnReward().Add(Bind<&Dialog_StarRingReward::Display>(this));
}

void Dialog_StarRingReward::Display(StarRingsRewards::Reason reason) {
    m_stackedContent.push_back(reason);
    StartRoutine(ShowWhenThereIsRoom());
}

// Opens the dialog in the main menu or on the results page, when no other dialog is open.
Routine Dialog_StarRingReward::ShowWhenThereIsRoom() {
    co_await Until([] { return ResultsAreFree() || ZoltVrisk::Server::EventMoments::MainMenuIsFree(); });
    DialogStack::ShowDialog(DialogID);
}

void Dialog_StarRingReward::BeforeShow(const std::any&) {
    if (m_stackedContent.empty()) return Close();
    m_reasonForReward->SetText(StringTable::GetString(reasonStrings[int(m_stackedContent.back())]));
    m_stackedContent.pop_back();
}
