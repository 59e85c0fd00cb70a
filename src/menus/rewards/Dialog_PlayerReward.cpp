#include "menus/rewards/Dialog_PlayerReward.h"
#include "common/localisation/StringTable.h"
#include "engine/ui/Text.h"
#include "progress/rewards/DailyRewards.h"
#include "progress/rewards/RewardText.h"
#include "progress/store/StorePurchases.h"

REGISTER_TYPE(Dialog_PlayerReward);

namespace {
// Returns the reward's picture. For character cards, the picture shows how many cards the player gets in total.
VisualContentLoader::RequestedVisualData PictureOf(const RewardAnnouncement& content) {
    if (content.dialogType != RewardDialogType::CardsReward) return {.storeEntryRequest = content.entry.get()};
    return {.visualType = VisualContentLoader::VisualTypes::CharacterCard,
            .cardRequest = {{.characterID = content.entry->m_character,
                             .cardType = CharacterCardUISystem::CardType::Stacked,
                             .quantity = content.quantity}}};
}

void ShowOrHide(Text& label, Strings text) {
    label.GetObject().SetActive(text != Strings::NONE);
    label.SetText(StringTable::GetString(text));
}
}

void Dialog_PlayerReward::SetContent(const RewardAnnouncement& content) {
    m_content = content;
    GetObject().SetActive(true);
    DialogContent_PlayerReward::Content texts = DialogContent_PlayerReward::GetContent(content.dialogReason);
    // If no video can double the daily reward, use the texts of a normal daily reward.
    if (content.dialogReason == RewardReason::DoubleDailyReward && !OffersVideo())
        texts = DialogContent_PlayerReward::GetContent(RewardReason::DailyReward);

    m_titleObjectText->SetText(StringTable::GetString(texts.titleLoc));
    ShowOrHide(*m_bodyText, texts.infoLoc);
    m_rewardObjectText->SetText(GetRewardString());
    m_visualContentLoader.PlaceVisual(*m_imageObjectRectTransform, PictureOf(content), /*showQuantity=*/true);
    UpdateButtonLayout(texts);
}

std::string Dialog_PlayerReward::GetRewardString() const {
    const StoreEntry::Awards& awards = m_content.entry->m_awards;
    const bool isGems = awards.m_playerGems > 0 && awards.m_playerRings <= 0; // gems are never doubled
    const bool doubled = m_content.dialogType == RewardDialogType::DoubleRewardConfirmation && !isGems;
    return RewardText::OfGift(*m_content.entry, m_content.quantity * (doubled ? 2 : 1));
}

bool Dialog_PlayerReward::OffersVideo() const { return m_content.dialogType == RewardDialogType::DoubleReward; }

void Dialog_PlayerReward::UpdateButtonLayout(const DialogContent_PlayerReward::Content& texts) const {
    m_coolButton->SetActive(!OffersVideo());
    if (!m_offerButtons) return;
    m_offerButtons->SetActive(OffersVideo());
    m_doubleBtnString->SetText(StringTable::GetString(texts.buttonLoc));
    const bool confirms = m_content.dialogType == RewardDialogType::DoubleRewardConfirmation;
    ShowOrHide(*m_doubleRewardDetailsObjectText, OffersVideo() ? "DAILY_REWARD_INFO_DOUBLEIT"_text
                                                 : confirms    ? "DAILY_REWARD_INFO_CONFIRMATION"_text
                                                               : Strings::NONE);
}

void Dialog_PlayerReward::Trigger_PressWatchAdButtonPub() {
    if (!OffersVideo()) return;
    StorePurchases::RequestPurchase(DailyRewards::VideoStoreID,
                                    StorePurchases::LowCurrencyResponse::PurchaseCurrencyAndItem, m_content.reason);
}

void Dialog_PlayerReward::EndOffer() {
    if (Active() && OffersVideo()) m_onOfferEnded();
}
