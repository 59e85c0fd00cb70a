#include "menus/giftcodes/QZDialogGiftCode.h"
#include "common/localisation/StringTable.h"
#include "common/saves/PropertyStore.h"
#include "core/logging/QVOutput.h"
#include "engine/ui/Text.h"
#include "engine/ui/pointers/InputField.h"
#include "menus/giftcodes/QZDialogGiftReward.h"
#include "menus/giftcodes/QZHttpRequestUtil.h"
#include "progress/characters/Carousel.h"
#include "progress/characters/CharacterContentManager.h"
#include "progress/characters/Characters.h"
#include "progress/characters/cards/CharacterCardSystem.h"
#include "progress/liveevents/effects/EventMoments.h"
#include "progress/powerups/PowerUpsInventory.h"
#include "progress/store/StoreReason.h"
#include "progress/wallets/GemStorage.h"
#include "progress/wallets/RingStorage.h"
#include "shell/stacks/DialogStack.h"

REGISTER_TYPE(QZDialogGiftCode);

namespace EventMoments = ZoltVrisk::Server::EventMoments;

namespace {

constexpr double messageSeconds = 2;
constexpr int firstCardItem = 10001;

template <PowerUpType type> void GiveHeadStarts(int amount) {
    PowerUpsInventory::ModifyPowerUpCount(type, Carousel::FrontCharacterID(), amount, "None", {}, /*isBooster=*/false);
}

constexpr struct Item {
    int id;
    std::string_view name;
    void (*give)(int amount);
} items[] = {
    {50001, "RESULTS_RINGS", [](int amount) { RingStorage::AwardRings(amount, {}); }},
    {50002, "STORE_VEZ_OVAV_IDODS", [](int amount) { RingStorage::AwardStarRings(amount, {}); }},
    {50003, "CLOUD_CONFLICT_GEMSINVENTORY", [](int amount) { GemStorage::AwardGems(amount, {}); }},
    {60001, "STORE_POWERUPS_HEADSTART_TITLE", &GiveHeadStarts<PowerUpType::HeadStart>},
    {60002, "DAILY_REWARD_SUPER_HEADSTARTS", &GiveHeadStarts<PowerUpType::SuperHeadStart>},
};

// Returns the character whose card has this item id, or an empty text. The ids are consecutive numbers in the order of
// the legacy character table. Characters that were removed from the game have no id.
std::string_view CharacterOfCard(int itemID) {
    int id = firstCardItem;
    for (int position = 0; position < std::ssize(Characters::LegacyCharacterValues()); ++position)
        if (const std::string_view character = Characters::AtLegacyPosition(position); !character.empty())
            if (id++ == itemID) return character;
    return {};
}

// Gives the reward to the player. Returns false if this version of the game doesn't know the item.
bool Grant(GiftCodeActivityRewardClass& reward) {
    if (const Item* item = std::ranges::find(items, reward.item_id, &Item::id); item != std::end(items)) {
        item->give(reward.num);
        reward.name = item->name;
        return true;
    }
    const std::string_view character = CharacterOfCard(reward.item_id);
    if (!Characters::Find(character)) return false;
    reward.name = CharacterContentManager::GetLocalisedNameID(character);
    reward.is_card = true;
    return CharacterCardSystem::Instance().AddCardsToPlayerInventory(character, reward.num,
                                                                     StoreReason::GiftCodeReward);
}

}

void QZDialogGiftCode::GiftCode() {
    const std::string& code = m_inputField->GetText();
    if (IsWaiting() || code.empty()) return;
    m_isCanClick = false;
    SetPopDesc({});
    m_requests[code] = QZHttpRequestUtil::RequestGiftCodeVerifyNew(code, Bind<&QZDialogGiftCode::OnReply>(this));
}

// Also true while the request for the entered code is being repeated. The service would refuse a second request for the
// same code, and the gift could get lost.
bool QZDialogGiftCode::IsWaiting() const {
    const auto request = m_requests.find(m_inputField->GetText());
    return !m_isCanClick || (request != m_requests.end() && request->second);
}

void QZDialogGiftCode::OnReply(bool succeeded, const std::string& text) {
    m_isCanClick = true;
    const auto reply = GiftCodeActivityCallbackClass::Read(text);
    if (!reply) return QVOutput::LogError("The gift service has not answered.");
    if (!succeeded) return SetPopDesc(StringTable::GetString("GIFT_CODE_INVALID"_text));

    GiftCodeActivityCallbackClassList rewards = GiftCodeActivityRewardClass::ReadList(reply->data);
    for (GiftCodeActivityRewardClass& reward : rewards)
        if (!Grant(reward)) QVOutput::LogWarning("A gift names the unknown item {}.", reward.item_id);
    PropertyStore::SaveDelayed();
    m_inputField->SetText({});
    if (DialogStack::GetDialogShown() == QZIdentifier) Close();
    StartRoutine(ShowRewards(std::move(rewards)));
}

// Shows the rewards. If the player has started a run before the service answered, waits until the run is over.
Routine QZDialogGiftCode::ShowRewards(GiftCodeActivityCallbackClassList rewards) {
    co_await Until(&EventMoments::NoRunIsNear);
    DialogStack::ShowDialog(QZDialogGiftReward::QZIdentifier, std::move(rewards));
}

void QZDialogGiftCode::SetPopDesc(std::string_view message) {
    StopRoutine(m_clearing);
    m_popDesc->SetText(message);
    if (!message.empty())
        m_clearing = StartRoutine(CallAfter(RealSeconds(messageSeconds), [this] { m_popDesc->SetText({}); }));
}
