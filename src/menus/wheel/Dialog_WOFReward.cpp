#include "menus/wheel/Dialog_WOFReward.h"
#include "engine/ui/Text.h"
#include "progress/rewards/RewardText.h"
#include "shell/stacks/DialogStack.h"

REGISTER_TYPE(Dialog_WOFReward);
REGISTER_TYPE(Dialog_WOFJackpot);

void Dialog_WOFReward::Display(const WheelPrize& prize) { DialogStack::ShowDialog("Daily Spin Dialog", prize); }

void Dialog_WOFJackpot::Display(const WheelPrize& prize) { DialogStack::ShowDialog("Jackpot Dialog", prize); }

void Dialog_WOFReward::BeforeShow(const std::any& parameters) {
    const auto* prize = std::any_cast<WheelPrize>(&parameters);
    if (!prize) return Close();
    m_rewardReason->SetText(RewardText::OfWheelPrize(*prize->entry, prize->multiplier));
    m_visualContentLoader.PlaceVisual(*m_spriteObjectRoot, {.storeEntryRequest = prize->entry}, /*showQuantity=*/false);
}
