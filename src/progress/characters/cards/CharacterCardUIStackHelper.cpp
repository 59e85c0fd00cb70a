#include "progress/characters/cards/CharacterCardUIStackHelper.h"
#include "common/localisation/LanguageUtils.h"
#include "engine/ui/Text.h"
#include "progress/characters/cards/CharacterCardImageLoader.h"

REGISTER_TYPE(CharacterCardUIStackHelper);

void CharacterCardUIStackHelper::OnEnable() {
    m_characterCardImageLoader->OnQuantityChanged().Add(Bind<&CharacterCardUIStackHelper::RefreshStack>(this));
    RefreshStack();
}

void CharacterCardUIStackHelper::OnDisable() {
    if (m_characterCardImageLoader)
        m_characterCardImageLoader->OnQuantityChanged().Remove(Bind<&CharacterCardUIStackHelper::RefreshStack>(this));
}

void CharacterCardUIStackHelper::RefreshStack() {
    const int quantity = m_isStaticStack ? m_staticCardQuantity : m_characterCardImageLoader->QuantityCollected();
    HideBackgroundCards();
    UpdateQuantityText(quantity);
    const int piles = std::min(m_cardRatio == 0 ? 0 : quantity / m_cardRatio, int(m_backgroundCards.size()));
    if (piles > 0) m_backgroundCards[piles - 1]->SetActive(true);
}

void CharacterCardUIStackHelper::ChangeCardRatio(int newRatio) {
    m_cardRatio = newRatio;
    RefreshStack();
}

void CharacterCardUIStackHelper::ShowQuantity(bool shouldShow) {
    if (m_quantityText) m_quantityText->SetEnabled(shouldShow);
}

void CharacterCardUIStackHelper::UpdateQuantityText(int quantity) {
    if (m_quantityText) m_quantityText->SetText("x" + LanguageUtils::FormatNumber(quantity));
}

void CharacterCardUIStackHelper::HideBackgroundCards() {
    for (const Ref<Object>& pile : m_backgroundCards) pile->SetActive(false);
}
