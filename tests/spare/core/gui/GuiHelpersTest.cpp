/*
 * Checks the helpers that editors use to show settings: saved type names, type constraints, labels
 * of an enumeration, conditions for showing and enabling, random ranges and the order of labels.
 * They need no screen, so one test calls them directly one after another.
 */
#include "core/json/JSONRecord.h"
#include "spare/core/config/InspectableType.h"
#include "spare/core/config/InspectorAttributes.h"
#include "spare/core/config/RangeProperty.h"
#include "spare/core/gui/GUIContentComparer.h"
#include "spare/core/performance/PerformanceDependency.h"
#include "support/GuiTest.h"

using namespace Quovell;

namespace {

using GuiHelpers = GuiTest;

ENUMERATION(Detail, None = -1, Low = 2)

TEST_F(GuiHelpers, DeclarationsForEditors) {
    // Sends the type through JSON and back, so the text shows what survives saving.
    const auto savedAndRead = [](const Type* type) { return JSONRecord::DeepCopy(InspectableType(type)).ToString(); };
    EXPECT_EQ(savedAndRead(&PerformanceDependency::s_type), "Quovell.PerformanceDependency");
    EXPECT_EQ(savedAndRead(nullptr), "(None)");

    const ImplementsTypeAttribute follower{PerformanceFollower::s_type};
    EXPECT_TRUE(follower.IsConstraintSatisfied(&PerformanceDependency::s_type));
    // The constraint is not met by the very type it names, nor by an unrelated type or a null
    // pointer.
    for (const Type* type : {&PerformanceFollower::s_type, &QVCore::s_type, {}})
        EXPECT_FALSE(follower.IsConstraintSatisfied(type));

    // Low comes first, although None is declared before it and has the smaller value.
    EXPECT_EQ(LabeledArrayAttribute(ShapeOf<Detail>()).names, (std::vector<std::string>{"Low", "None"}));
    EXPECT_THROW(EnumDataContainer::Get(ShapeOf<int>()), std::invalid_argument);

    const ShowIfAttribute show("m_isOn");
    const HideIfAttribute hide("m_isOn");
    const EnableIfAttribute enable("m_isOn");
    const DisableIfAttribute disable("m_isOn");
    const std::array<const InspectorConditionalAttribute*, 4> conditions{&show, &hide, &enable, &disable};
    // Each pair of digits means shown and enabled, in the order of the conditions. With true, "01"
    // is the hidden field and "10" the disabled one.
    for (const auto& [isMet, shownAndEnabled] : {std::pair(true, "11 01 11 10"), {false, "01 11 10 11"}}) {
        std::vector<std::string> found;
        for (const InspectorConditionalAttribute* condition : conditions)
            found.push_back(fmt::format("{:d}{:d}", condition->ShouldShow(isMet), condition->ShouldEnable(isMet)));
        EXPECT_EQ(fmt::to_string(fmt::join(found, " ")), shownAndEnabled);
    }

    std::set<int> drawn;
    for (int i = 0; i < 100; ++i) drawn.insert(RangePropertyInt{1, 3}.NextValue());
    // Both ends, 1 and 3, can be drawn.
    EXPECT_EQ(drawn, (std::set{1, 2, 3}));

    // The default order compares character codes, where "B" comes before "a". Ignoring the case
    // turns this round.
    EXPECT_TRUE(GUIContentComparer::Comparer.Compare("B", "a") < 0);
    EXPECT_TRUE(GUIContentComparer(GUIContentComparer::StringComparison::OrdinalIgnoreCase).Compare("B", "a") > 0);
}

}
