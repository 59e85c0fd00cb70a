#pragma once
#include "common/localisation/Strings.h"
#include "progress/store/pictures/VisualContentLoader.h"
#include "services/server/cloudsave/PropertyStoreComparison.h"

namespace engine {
class ScrollView;
class Sprite;
}

// Lists the advantages of one save over another, such as more rings. In each row, the first Text names the advantage,
// and the second Text shows the difference.
class SaveBenefitList : public Component {
public:
    // Name and icon of one value that a save contains, such as the number of gold rings.
    struct PropertyDisplay {
        PropertyStoreComparison::PropertyComparisonType propertyType{};
        Ref<Sprite> image; // none for cards, which are shown as cards
        Strings localisationID = Strings::NONE;

        DESCRIBE(PropertyDisplay, void, propertyType, image, localisationID)
    };

    void PopulateScrollList(std::span<const PropertyStoreComparison::PropertyComparison> benefits,
                            std::string_view prefix);
    void WipeScrollList();

private:
    Ref<ScrollView> m_scrollRect;
    Ref<Object> m_scrollListPrefab;
    std::vector<PropertyDisplay> m_propertyDisplays;

    std::deque<VisualContentLoader> m_cards;

    DESCRIBE(SaveBenefitList, Component, m_scrollRect, m_scrollListPrefab, m_propertyDisplays)
};
