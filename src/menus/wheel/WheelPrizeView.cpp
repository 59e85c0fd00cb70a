#include "menus/wheel/WheelPrizeView.h"
#include "common/localisation/LanguageUtils.h"
#include "engine/ui/Text.h"

REGISTER_TYPE(WheelPrizeView);

// Shows the amount as a separate text, because the number on a card's picture would be too small to read.
void WheelPrizeView::Show(const WheelPrize& prize) {
    const bool isCards = prize.entry->m_type == StoreEntryType::CharacterCards;
    m_amountEntry->SetText(LanguageUtils::FormatNumber(prize.Quantity()));
    m_loader.PlaceVisual(*m_prizeImageRoot,
                         {.storeEntryRequest = prize.entry, .scaleMultiplier = isCards ? CardVisualScale : 1},
                         /*showQuantity=*/false);
}

void WheelPrizeView::SetCaption(std::string_view text) const { m_caption->SetText(text); }
