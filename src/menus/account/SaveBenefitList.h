#pragma once
#include "progress/saves/SaveGameTools.h"

namespace engine {
class ScrollView;
class Sprite;
}

// Lists the advantages of one save over another, such as more rings. In each row, the first Text names the advantage,
// and the second Text shows the difference.
class SaveBenefitList : public Component {
public:
    // The icon for one value that a save contains, such as the number of gold rings. Shown when the player compares two
    // saves.
    struct PropertyDisplay {
        PropertyStoreComparison::PropertyComparisonType propertyType{};
        Ref<Sprite> image;

        DESCRIBE(PropertyDisplay, void, propertyType, image)
    };

    void PopulateScrollList(std::span<const PropertyStoreComparison::PropertyComparison> benefits,
                            std::string_view prefix);
    void WipeScrollList();

private:
    Object& AddRow(Strings name, std::string amount) const;

    // Set in the content files
    Ref<ScrollView> m_scrollRect;
    Ref<Object> m_scrollListPrefab;
    std::vector<PropertyDisplay> m_propertyDisplays;

    DESCRIBE(SaveBenefitList, Component, m_scrollRect, m_scrollListPrefab, m_propertyDisplays)
};
