#include "menus/account/SaveBenefitList.h"
#include "common/localisation/LanguageUtils.h"
#include "common/localisation/StringTable.h"
#include "engine/ui/Image.h"
#include "engine/ui/Rectangle.h"
#include "engine/ui/ScrollView.h"
#include "engine/ui/Text.h"

REGISTER_TYPE(SaveBenefitList);

namespace {

using Quantity = PropertyStoreComparison::PropertyComparisonType;

constexpr float cardScale = 0.6f;

constexpr std::pair<Quantity, CharacterCardRarity> cards[] = {
    {Quantity::CharacterCardsCommon, CharacterCardRarity::Common},
    {Quantity::CharacterCardsRare, CharacterCardRarity::Rare},
    {Quantity::CharacterCardsEpic, CharacterCardRarity::Epic},
    {Quantity::CharacterCardsLegendary, CharacterCardRarity::Legendary},
};

}

void SaveBenefitList::PopulateScrollList(std::span<const PropertyStoreComparison::PropertyComparison> benefits,
                                         std::string_view prefix) {
    WipeScrollList();
    for (int index = 0; const PropertyStoreComparison::PropertyComparison& benefit : benefits) {
        const auto display =
            std::ranges::find(m_propertyDisplays, benefit.comparisonType, &PropertyDisplay::propertyType);
        if (display == m_propertyDisplays.end()) continue;

        Object& row = m_scrollListPrefab->Copy(m_scrollRect->Content()->GetObject());
        row.SetName(fmt::format("{:03} {}", index++, NameOf(benefit.comparisonType)));
        const auto texts = row.FindAllBelow<Text>(Include::Inactive);
        texts[0]->SetText(StringTable::GetString(display->localisationID));
        texts[1]->SetText(std::string(prefix) + LanguageUtils::FormatNumber(benefit.difference));

        Image& picture = *row.FindBelow<Image>(Include::Inactive);
        picture.SetSprite(display->image);
        const auto card =
            std::ranges::find(cards, benefit.comparisonType, &std::pair<Quantity, CharacterCardRarity>::first);
        if (card == std::end(cards)) continue;
        picture.SetEnabled(false);
        m_cards.emplace_back().PlaceVisual(*picture.GetObject().FindChild("Card"),
                                           {.visualType = VisualContentLoader::VisualTypes::CharacterCard,
                                            .cardRequest = VisualContentLoader::CardRequestData{.rarity = card->second},
                                            .scaleMultiplier = cardScale},
                                           /*showQuantity=*/false);
    }
    m_scrollRect->SetPosition(Axis::Vertical, 1);
}

void SaveBenefitList::WipeScrollList() {
    m_cards.clear();
    for (const Ref<Object> row : m_scrollRect->Content()->GetObject().Children()) row->Destroy();
}
