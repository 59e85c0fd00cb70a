/*
 * Tests helpers for number mapping, shuffling, enumerations and searches in the object tree. The
 * numeric cases are tables of results worked out by hand, and the random ones compare against a
 * second generator with the same seed. The Side enumeration and a small chain of objects supply
 * the awkward cases, such as shared values and inactive children.
 */
#include "core/collections/EnumUtilities.h"
#include "core/maths/Utils.h"
#include "engine/physics/SphereCollider.h"
#include "support/WorldTest.h"

namespace {

using testing::ElementsAre;
using GameUtilities = WorldTest;

// Declared out of order on purpose of the sorting test, with two names for the value 0 and a
// negative value.
ENUMERATION(Side, Right = 2, None = -1, Left = 0, Port = Left, Old = 1)
std::array<std::string_view, 2> ObsoleteNames(Side) { return {"Port", "Old"}; }

TEST_F(GameUtilities, ValuesAreMappedAndProjected) {
    const auto closest = [](Vector3 point) { return Utils::CalculateClosestPoint({}, Direction::right, 10, point); };
    // MapValue clamps, so 20 in the range 0 to 10 gives the end value 100, while the version
    // without a clamp goes on to 300. An empty range, 3 to 3, gives the start value. A cliff map
    // still returns 1 at its end, 10, and jumps to 5 beyond it. A point at 13 is measured from the
    // end of the line at 10, so its squared error is 9.
    const std::pair<float, float> cases[] = {
        {Utils::MapValue(5, 0, 10, 100, 200), 150},
        {Utils::MapValue(20, 0, 10, 200, 100), 100},
        {Utils::MapValue(20, 3, 3, 200, 100), 200},
        {Utils::MapValue_NoClamp(20, 0, 10, 100, 200), 300},
        {Utils::MakeMap(0, 10, 200, 100)(5), 150},
        {Utils::MakeCliffMap(0, 10, 0, 1, 5)(10), 1},
        {Utils::MakeCliffMap(0, 10, 0, 1, 5)(10.5f), 5},
        {Utils::SmoothlyApproach1(5, 0, 10, 2), 0.75f},
        {Utils::Smooth({4, 0, 0}, {8, 0, 0}, 3).x, 5},
        {closest({5, 2, 0}).lineDistance, 5},
        {closest({5, 2, 0}).sqrError, 4},
        {closest({13, 0, 0}).sqrError, 9},
    };
    for (int row = 0; const auto& [result, expected] : cases) EXPECT_FLOAT_EQ(result, expected) << "row " << row++;
    EXPECT_TRUE(Utils::Approximately(Utils::CopyMatrixWithNoScaling(MakeMatrix({1, 2, 3}, noRotation, {2, 3, 4})),
                                     MakeMatrix({1, 2, 3}, noRotation, Vector3(1))));
}

TEST_F(GameUtilities, AShuffleDrawsOnlyForWhatIsTaken) {
    RandomGenerator random(3), twin(3);
    std::vector<int> left{10, 20, 30, 40};
    for (const int element : Utils::Shuffle(left, random)) {
        // The last remaining element needs no draw.
        const int drawn = left.size() > 1 ? twin.Next(int(left.size())) : 0;
        // The list's last element fills the gap. If 1 is drawn from 10, 20, 30, 40, then 20 is
        // given out and 10, 40, 30 remain.
        EXPECT_EQ(element, std::exchange(left[drawn], left.back()));
        left.pop_back();
        // The shuffle must draw one number at a time, because other code may use the generator during the loop.
        EXPECT_EQ(random.NextDouble(), twin.NextDouble());
    }
    EXPECT_TRUE(left.empty());

    const float mean = float((twin.NextDouble() + twin.NextDouble()) / 2);
    // The result is the mean of two draws, stretched over 10 - 4 to 10 + 4, which is 6 plus a
    // share of 8.
    EXPECT_FLOAT_EQ(Utils::NormalDistribution(random, 10, 4, 2), 6 + 8 * mean);
    const std::array numbers{1, 2, 4};
    EXPECT_EQ(Utils::IndiciesWhere(numbers, [](int number) { return number > 1; }).front(), 1);
}

TEST_F(GameUtilities, MembersAreListedByUnsignedValue) {
    // Seen as unsigned, -1 is the largest value, so None comes last. Names with equal values keep
    // their declared order.
    EXPECT_THAT(EnumData<Side>::Names(), ElementsAre("Left", "Port", "Old", "Right", "None"));
    EXPECT_THAT(EnumUtilities::GetValuesAsInt<Side>(), ElementsAre(0, 0, 1, 2, -1));
    // Parsing respects case, so "right" yields the fallback.
    EXPECT_EQ(EnumUtilities::SafeParse("right", Side::None), Side::None);
    EXPECT_ANY_THROW(EnumUtilities::Parse<Side>("Middle"));
    EXPECT_FALSE(EnumUtilities::TryConvertEnum(Side(7)));
    EXPECT_TRUE(Quovell::GenericExtensions::IsObsolete(Side::Old));
    // Port and Left are the same value, and Left is not obsolete, so the value does not count as
    // obsolete.
    EXPECT_FALSE(Quovell::GenericExtensions::IsObsolete(Side::Port));
}

TEST_F(GameUtilities, SearchesSeeInactiveObjectsButParentsNeverTheSource) {
    Object &a = Object::Make("A"), &b = Object::Make("B", a), &c = Object::Make("C", b);
    SphereCollider &top = a.Add<SphereCollider>(), &bottom = c.Add<SphereCollider>();
    c.SetTag("Movable");
    Utils::InstantlyInvoke(b, "SetActive", false);
    Utils::InstantlyInvoke(b, "NoSuchOperation");
    // The searches below would prove nothing about inactive objects if c were still active.
    ASSERT_FALSE(c.Active());

    EXPECT_EQ(Utils::FindChildByName(a, "C").Get(), &c);
    EXPECT_EQ(Utils::FindTagInChildren(a, "Movable").Get(), &c);
    EXPECT_EQ(Utils::GetComponentInChildren<SphereCollider>(b).Get(), &bottom);
    // The object c has a collider too, but the search begins above it and finds the one on a.
    EXPECT_EQ(Utils::GetComponentInParent<SphereCollider>(c).Get(), &top);
    EXPECT_FALSE(Utils::GetComponentInParent<SphereCollider>(a));
}

}
