#include "menus/account/SaveBenefitList.h"
#include "common/localisation/LanguageUtils.h"
#include "common/localisation/StringTable.h"
#include "engine/ui/Image.h"
#include "engine/ui/Rectangle.h"
#include "engine/ui/ScrollView.h"
#include "engine/ui/Text.h"

REGISTER_TYPE(SaveBenefitList);

namespace {

constexpr std::int64_t largestShown = 999'999'999;

}

void SaveBenefitList::PopulateScrollList(std::span<const PropertyStoreComparison::PropertyComparison> benefits,
                                         std::string_view prefix) {
    WipeScrollList();
    int index = 0;
    for (const PropertyStoreComparison::PropertyComparison& benefit : benefits) {
        const std::string amount = LanguageUtils::FormatNumber(std::min(benefit.difference, largestShown));
        Object& row = AddRow(benefit.name, std::string(prefix) + amount);
        row.SetName(fmt::format("{:03} {}", index++, NameOf(benefit.comparisonType)));
        const auto display =
            std::ranges::find(m_propertyDisplays, benefit.comparisonType, &PropertyDisplay::propertyType);
        if (display != m_propertyDisplays.end()) row.FindBelow<Image>(Include::Inactive)->SetSprite(display->image);
    }
    if (benefits.empty()) AddRow("CLOUD_CONFLICT_NOTHING"_text, "").FindBelow<Image>()->SetEnabled(false);
    m_scrollRect->SetPosition(Axis::Vertical, 1);
}

Object& SaveBenefitList::AddRow(Strings name, std::string amount) const {
    Object& row = m_scrollListPrefab->Copy(m_scrollRect->Content()->GetObject());
    const auto texts = row.FindAllBelow<Text>(Include::Inactive);
    texts[0]->SetText(StringTable::GetString(name));
    texts[1]->SetText(std::move(amount));
    return row;
}

void SaveBenefitList::WipeScrollList() {
    for (const Ref<Object> row : m_scrollRect->Content()->GetObject().Children()) row->Destroy();
}
