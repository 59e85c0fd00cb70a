/*
 * Shows one reward as an icon and an amount, activating its own object when shown.
 */
#include "menus/characters/screen/CharacterUpgradeBonus.h"
#include "common/localisation/LanguageUtils.h"
#include "engine/graphics/assets/Sprite.h"
#include "engine/ui/Image.h"
#include "engine/ui/Text.h"
#include "progress/store/pictures/StoreEntryAppearanceManager.h"

REGISTER_TYPE(CharacterUpgradeBonus);

namespace {

// Maps a prize to its icon. Prismors use the sprite of the StarRings payment method, and a prize
// not listed here yields an empty reference.
Ref<Sprite> IconOf(Reward::Prize prize) {
    const StoreEntryAppearanceManager& icons = *StoreEntryAppearanceManager::Instance();
    switch (prize) {
    case Reward::Prize::Rings: return icons.GetVirtualCurrencySprite(PaymentMethod::Rings);
    case Reward::Prize::Prismors: return icons.GetVirtualCurrencySprite(PaymentMethod::StarRings);
    case Reward::Prize::Gems: return icons.GetVirtualCurrencySprite(PaymentMethod::Gems);
    case Reward::Prize::Xp: return icons.XpIcon();
    default: return {};
    }
}

}

void CharacterUpgradeBonus::ShowBonus(Reward::Prize rewardType, int value) {
    GetObject().SetActive(true);
    // Without a matching icon, the sprite from the previous call stays.
    if (const Ref<Sprite> icon = IconOf(rewardType)) m_icon->SetSprite(icon);
    // The plus sign is unconditional, so callers should pass positive amounts.
    m_valueTextElement->SetText("+" + LanguageUtils::FormatNumber(value));
}

Object& CharacterUpgradeBonus::GetIconTransform() const { return m_icon->GetObject(); }
