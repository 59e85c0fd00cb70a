/*
 * Checks a text with parameters, a row that turns round for a language, and a reader that keeps
 * one variant of each property. Booting comes first in each test, and the row test boots again
 * after each change of the device's language.
 */
#include "common/localisation/LocalisationTest.h"
#include "engine/device/Device.h"
#include "spare/common/localisation/LSONFaster.h"
#include "spare/common/localisation/OptionallyLocalisedString.h"
#include "spare/common/localisation/ReverseOrderOnLanguage.h"

using TextHelpersTest = LocalisationTest;

TEST_F(TextHelpersTest, ParametersFillATextOrLeaveItAsItIs) {
    Boot();
    constexpr Strings play = "BUTTON_PLAY"_text;
    OptionallyLocalisedString text("{0} of {1}", false);
    text.AddParameter("3", false);
    // One parameter cannot fill both places, so the raw text comes back instead of a half-filled
    // one.
    EXPECT_EQ(text.ToString(), "{0} of {1}");
    text.AddParameter(play);
    EXPECT_EQ(text.ToString(), "3 of EnglishUK");
    EXPECT_TRUE(text.HasContent());
    EXPECT_FALSE(OptionallyLocalisedString(Strings::NONE).HasContent());
}

TEST_F(TextHelpersTest, RowsAreMirroredOnlyBesideTextsThatRunFromTheRight) {
    // Arabic alone turns the row here; Hebrew leaves it as French does.
    for (const auto& [device, order] : {std::pair("Arabic", "CBA"), {"Hebrew", "ABC"}, {"French", "ABC"}}) {
        Device::language.Set(device);
        Boot();
        Object& row = Object::Make("Row");
        for (const char* name : {"A", "B", "C"}) Object::Make(name, row);
        row.Add<ReverseOrderOnLanguage>();
        EXPECT_EQ(row.Child(0)->Name() + row.Child(1)->Name() + row.Child(2)->Name(), order) << device;
    }
}

TEST_F(TextHelpersTest, LsonKeepsTheLineThatFitsBest) {
    Boot();
    const LSONFaster text("\uFEFFroot: 'Shop'\n{\n title: B\n Title-android: 'A:1'\n title-ios: C\n size-1.0: 1\n "
                          "size-2.0: 2\n size-99.0: 3\n"
                          " name-englishuk: D\n name-gbr: E\n name-french: F\n}\nroot: a: b\n{\n}\nroot: late\n{\n}\n");
    // The android title, size 2.0 and the gbr name win over their rivals, and the suffixes vanish.
    // Neither of the later roots appears in the result.
    EXPECT_EQ(text.ToString(), "root: shop\n{\n\ttitle: A:1\n\tsize: 2\n\tname: E\n}\n\n");
    EXPECT_EQ(text.FindProperty("shop", "size")->AsFloat(), 2);
    for (const auto& [value, holds] : {std::pair("YES", true), {"1", true}, {"2", false}})
        EXPECT_EQ(LSONFaster::Property{value}.AsBool(), holds) << value;
}
