#include "menus/boosters/BoosterWidgets.h"
#include "common/localisation/LanguageUtils.h"
#include "common/ui/buttons/QVButton.h"
#include "engine/particles/ParticleEffect.h"
#include "engine/ui/Image.h"
#include "engine/ui/Text.h"
#include "progress/store/StoreUtils.h"
#include "run/powerups/Boosters.h"

REGISTER_TYPE(BoosterDesc);
REGISTER_TYPE(SlotDesc);

void BoosterMultiplier::Show(PowerUpType booster) const {
    const int factor = booster == PowerUpType::None ? 1 : Boosters::GetBoosterMultiplier(booster);
    m_multiplierSprite->SetActive(factor != 1);
    m_multiplierValue->SetText(fmt::format("x{}", factor));
}

Ref<Sprite> BoosterDesc::Picture() const { return m_image->GetSprite(); }

void BoosterDesc::Show(PowerUpType booster, int owned, const StoreEntry* entry, bool blocked) const {
    const bool selected = Boosters::IsBoosterSelected(booster);
    m_multiplier.Show(booster);
    m_toggleBtn->SetInteractable(!blocked);
    m_spinner->SetActive(blocked);
    m_btnEnabled->SetActive(!selected);
    m_btnDisabled->SetActive(selected);
    m_countLabel->GetObject().SetActive(!blocked && owned > 0);
    m_countLabel->SetText(fmt::format("x{}", owned - selected));
    m_costLabel->GetObject().Parent()->SetActive(!blocked && owned == 0 && entry);
    if (!entry) return;

    const StoreQuote quote = StoreUtils::Quote(*entry);
    m_costLabel->SetText(LanguageUtils::FormatNumber(quote.price));
    m_ringIcon->SetActive(quote.payment == PaymentMethod::Rings);
    m_KorvexIcon->SetActive(quote.payment == PaymentMethod::StarRings);
    m_GemIcon->SetActive(quote.payment == PaymentMethod::Gems);
}

void SlotDesc::Show(PowerUpType booster, Ref<Sprite> picture) const {
    const bool filled = booster != PowerUpType::None;
    m_multiplier.Show(booster);
    m_image->SetSprite(picture);
    m_image->GetObject().SetActive(filled);
    m_emptySlot->SetActive(!filled);
    m_removeBtn->SetActive(filled);
    m_selectedHint->SetInteractable(filled);
}
