#pragma once
#include "progress/saves/SaveGameTools.h"

namespace engine {
class ScrollView;
class Sprite;
}

// Lists what one save has more of than the other. A row's first text is its name and the second its amount.
class SaveBenefitList : public Component {
public:
    // The names are in the table of SavedProgress. Without a picture, a row has that of its template.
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

    // Authored
    Ref<ScrollView> m_scrollRect;
    Ref<Object> m_scrollListPrefab;
    std::vector<PropertyDisplay> m_propertyDisplays;

    DESCRIBE(SaveBenefitList, Component, m_scrollRect, m_scrollListPrefab, m_propertyDisplays)
};
