#include "menus/wheel/WheelPrizeView.h"
#include "common/localisation/LanguageUtils.h"
#include "engine/ui/Text.h"

REGISTER_TYPE(WheelPrizeView);

// Cards show their number on their picture, all other prizes below it.
void WheelPrizeView::Show(const WheelPrize& prize) {
    const bool isCards = prize.entry->m_type == StoreEntryType::CharacterCards;
    m_amountEntry->GetObject().SetActive(!isCards);
    m_amountEntry->SetText(LanguageUtils::FormatNumber(prize.Quantity()));
    if (isCards)
        m_loader.PlaceVisual(*m_cardRoot,
                             {.visualType = VisualContentLoader::VisualTypes::CharacterCard,
                              .cardRequest = {{.characterID = prize.entry->m_character,
                                               .cardType = CharacterCardUISystem::CardType::Stacked,
                                               .quantity = prize.Quantity()}},
                              .scaleMultiplier = CardVisualScale},
                             /*showQuantity=*/true);
    else m_loader.PlaceVisual(*m_prizeImageRoot, {.storeEntryRequest = prize.entry}, /*showQuantity=*/false);
}

void WheelPrizeView::SetCaption(std::string_view text) const { m_caption->SetText(text); }
