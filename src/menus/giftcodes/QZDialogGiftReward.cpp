#include "menus/giftcodes/QZDialogGiftReward.h"
#include "common/localisation/StringTable.h"
#include "engine/ui/Text.h"
#include "menus/giftcodes/GiftCodeRecords.h"
#include <fmt/ranges.h>

REGISTER_TYPE(QZDialogGiftReward);

namespace {

std::string LineOf(const GiftCodeActivityRewardClass& reward) {
    const std::string& name = StringTable::GetString(reward.name);
    if (!reward.is_card) return fmt::format("{}<color=#FFFFFF>x{}</color>", name, reward.num);
    return StringTable::Format("REWARD_CHARACTER_CARDS"_text, fmt::format("<color=#FFFFFF>{}</color>", reward.num),
                               name);
}

}

void QZDialogGiftReward::BeforeShow(const std::any& parameters) {
    std::vector<std::string> lines;
    if (const auto* rewards = std::any_cast<GiftCodeActivityCallbackClassList>(&parameters))
        std::ranges::transform(*rewards, std::back_inserter(lines), &LineOf);
    m_contentTxt->SetText(fmt::to_string(fmt::join(lines, "\n")));
}
