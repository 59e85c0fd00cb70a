#include "menus/rewards/Dialog_StarRingReward.h"
#include "common/localisation/StringTable.h"
#include "engine/ui/Text.h"
#include "shell/stacks/DialogStack.h"

REGISTER_TYPE(Dialog_StarRingReward);

namespace {
// Indexed by StarRingsRewards::Reason
constexpr Strings reasonStrings[] = {"REWARD_BRAG"_text, "REWARD_WELCOME_BACK"_text, "REWARD_1STPLACE"_text,
                                     "REWARD_SINGLE_STAR"_text};
}

void Dialog_StarRingReward::OnStart() {
    DialogRoot::OnStart();
    StarRingsRewards::OnReward().Add(Bind<&Dialog_StarRingReward::Display>(this));
}

void Dialog_StarRingReward::Display(StarRingsRewards::Reason reason) {
    m_stackedContent.push_back(reason);
    DialogStack::ShowDialog(DialogID);
}

void Dialog_StarRingReward::BeforeShow(const std::any&) {
    if (m_stackedContent.empty()) return Close();
    m_reasonForReward->SetText(StringTable::GetString(reasonStrings[int(m_stackedContent.back())]));
    m_stackedContent.pop_back();
}
