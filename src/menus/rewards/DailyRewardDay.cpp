#include "menus/rewards/DailyRewardDay.h"
#include "common/localisation/LanguageUtils.h"
#include "common/localisation/StringTable.h"
#include "engine/ui/Text.h"
#include "menus/rewards/DailyRewardsPage.h"
#include "progress/rewards/RewardText.h"

REGISTER_TYPE(DailyRewardDay);

namespace {
int AmountOf(const StoreEntry& prize) {
    switch (prize.m_type) {
    case StoreEntryType::Currency: return RewardText::BaseCurrencyAmount(prize);
    case StoreEntryType::PowerUp: return prize.m_powerUpCount;
    case StoreEntryType::CharacterCards: return prize.m_awards.m_playerCharacterCards;
    default: return 0;
    }
}
}

void DailyRewardDay::Show(int dayIndex, const StoreEntry& prize, State state) {
    m_state = state;
    m_title->SetText(StringTable::Format("DAILY_REWARD_DAY"_text, dayIndex + 1));
    m_rewardCount->SetText(AmountOf(prize) > 1 ? LanguageUtils::FormatNumber(AmountOf(prize)) : "");
    m_loader.PlaceVisual(*m_rewardSprite, {.storeEntryRequest = &prize}, /*showQuantity=*/false);

    m_active->SetActive(state == State::Due || state == State::Next);
    m_completed->SetActive(state == State::Completed);
    m_claimButton->SetActive(state == State::Due);
    m_showTimer->SetActive(state == State::Next);
    if (m_unlockCharacterText) m_unlockCharacterText->SetActive(!prize.m_character.empty());
}

void DailyRewardDay::SetTimeRemaining(std::string_view text) const { m_timeRemaining->SetText(text); }

void DailyRewardDay::Action_Claim() const { GetObject().FindAbove<DailyRewardsPage>()->Trigger_ClaimReward(); }
