/*
 * Checks how described types are filled from authored data, and how their members are read,
 * written and called by name. A Loader goes through the data, writes what fits into Chest or Drop
 * and collects a mistake for what does not, while NamedMember does the same for a single value.
 * The later tests follow calls onwards: authored calls in a CallbackList, messages sent to an
 * object, and listeners that change their list while it runs.
 */
#include "engine/scene/NamedMember.h"
#include "support/ExpectedErrors.h"
#include "support/WorldTest.h"

using namespace engine;
using testing::ElementsAre;

namespace {

// Right follows Middle and so is 6. The gap between 0 and 5 gives the tests numbers without a
// name, and -1 shows how negative values are sorted.
ENUMERATION(Side, Left, Middle = 5, Right, None = -1)

struct Drop {
    // The flags cover the bits 1, 2 and 4, so any value with bit 8, such as 9, is not a
    // combination of them.
    FLAG_ENUMERATION(Times, Never = 0, Day = 1, Dusk = 2, Night = 4)

    std::uint8_t count = 1;
    Times times = Times::Day;
    // Empty means that nothing was written, which differs from an authored Side::None.
    std::optional<Side> side;
    DESCRIBE(Drop, void, count, times, side)
};

class Chest : public Component {
public:
    // Described along with the fields, so it can be read by name, but writing to it fails.
    int Worth() const { return int(m_weight) * 2; }
    void Action_Name(std::string_view name) { m_label = name; }
    void Action_Turn(Side side) { m_side = side; }
    // Counts before it calls the list, so m_locks also tells how often calls that lead back here
    // have run.
    void Action_Open() {
        ++m_locks;
        m_onOpen();
    }

    float m_weight = 1;
    int m_locks = 0;
    std::string m_label;
    Side m_side = Side::Left;
    Vector3 m_size;
    Colour m_tint;
    Curve m_lid;
    std::vector<Drop> m_drops;
    CallbackList<> m_onOpen;
    // Not described; counts how often OnValuesWritten was called.
    int writes = 0;

private:
    void OnValuesWritten() override { ++writes; }
    DESCRIBE(Chest, Component, m_weight, m_locks, m_label, m_side, m_size, m_tint, m_lid, m_drops, m_onOpen, Worth,
             Action_Name, Action_Turn, Action_Open)
};
REGISTER_TYPE(Chest);

Authored Text(std::string name, std::string text) { return Authored::Text(std::move(text), std::move(name)); }
Authored Texts(std::string name, std::initializer_list<const char*> texts) {
    Authored list = Authored::List({}, std::move(name));
    for (const char* text : texts) list.items.push_back(Authored::Text(text));
    return list;
}

class Descriptions : public WorldTest {
protected:
    Chest& chest = Make<Chest>();
    Loader loader;
};

// Compared as unsigned numbers, -1 is the largest, so None comes last. A value that names cannot
// express in full is shown as a number: 5 is "Day, Night", but 9 would leave 8 over.
TEST(Enumerations, KnowTheirNamesInUnsignedOrder) {
    std::string listed;
    for (const auto& [name, value] : EnumerationOf<Side>().Members()) listed += fmt::format("{}={} ", name, value);
    EXPECT_EQ(listed, "Left=0 Middle=5 Right=6 None=-1 ");
    EXPECT_EQ(ToText(Side(3)), "3");
    EXPECT_EQ(ToText(Drop::Times::Day | Drop::Times::Night), "Day, Night");
    EXPECT_EQ(ToText(Drop::Times(9)), "9");
    EXPECT_EQ(ParseEnumeration<Side>("right"), std::nullopt);
    EXPECT_EQ(ParseEnumeration<Side>("right", Enumeration::Match::IgnoringCase), Side::Right);
    EXPECT_EQ(ParseEnumeration<Side>("5", Enumeration::Match::NameOrNumber), Side::Middle);
}

// Keys find their field with or without the "m_". A single number fills all three parts of a
// vector, and an empty map still adds a Drop, with its defaults.
TEST_F(Descriptions, FillEveryKindOfField) {
    loader.LoadFields(
        chest,
        Authored::Map({
            Text("m_weight", "2.5"),
            Text("side", "right"),
            Text("size", "3"),
            Text("tint", "#FF0000"),
            Authored::List({Texts("", {"0", "0"}), Texts("", {"2", "4"})}, "lid"),
            Authored::List({Authored::Map({Texts("times", {"Dusk", "Night"}), Text("side", "None")}), {}}, "drops"),
        }));
    ASSERT_THAT(loader.Mistakes(), ElementsAre());
    EXPECT_EQ(chest.m_weight, 2.5f);
    EXPECT_EQ(chest.m_side, Side::Right);
    EXPECT_EQ(chest.m_size, Vector3(3));
    EXPECT_EQ(chest.m_tint, Colours::red);
    // The keys (0, 0) and (2, 4) lie on a line that rises by 2 per unit, so 0.5 gives 1.
    EXPECT_FLOAT_EQ(chest.m_lid.Evaluate(0.5f), 1);
    ASSERT_EQ(chest.m_drops.size(), 2u);
    EXPECT_EQ(chest.m_drops[0].times, Drop::Times::Dusk | Drop::Times::Night);
    EXPECT_EQ(chest.m_drops[0].side, Side::None);
    EXPECT_EQ(chest.m_drops[1].side, std::nullopt);
}

// A mistake does not end the loading: each of the six fields is tried and reports for itself, in
// the order of the data.
TEST_F(Descriptions, TellAllMistakesWithWhatWouldBeRight) {
    Authored data = Authored::Map(
        {Text("wieght", "1"), Text("locks", "many"), Text("side", "Midle"), Texts("size", {"1", "2"}),
         Authored::List({Authored::Map({Text("count", "256")})}, "drops"), Text("onOpen", "Action_Trun")});
    // Only this item gets a place, so only its message starts with one; the others begin with the
    // field's name.
    data.items[0].where = "chest.yaml:3";
    loader.LoadFields(chest, data);
    EXPECT_THAT(loader.Mistakes(),
                ElementsAre("chest.yaml:3: wieght: no field of Chest \"wieght\"; did you mean \"weight\"?",
                            "locks: \"many\" is not a whole number",
                            "side: no member of Side \"Midle\"; did you mean \"Middle\"?",
                            "size: write a list of 3 numbers", "count: 256 does not fit into unsigned char",
                            "onOpen: no operation \"Action_Trun\"; did you mean \"Action_Turn\"?"));
}

TEST_F(Descriptions, TakeOnlyMembersAndNumbersWithinReason) {
    // Fields are written in turn, and a refused value leaves the earlier one: "5" sets Middle,
    // then "4" has no member and changes nothing. The weight keeps its default of 1.
    loader.LoadFields(chest, Authored::Map({Text("side", "5"), Text("side", "4"), Text("weight", "NaN"),
                                            Text("weight", "-1e18"), Texts("size", {"1", "Infinity", "1"})}));
    EXPECT_EQ(chest.m_side, Side::Middle);
    EXPECT_EQ(chest.m_weight, 1);
    EXPECT_THAT(loader.Mistakes(),
                ElementsAre(testing::StartsWith("side: no member of Side \"4\""),
                            "weight: \"NaN\" is not a number up to 1E9", "weight: \"-1e18\" is not a number up to 1E9",
                            "\"Infinity\" is not a number up to 1E9"));

    Drop drop;
    // 6 is Dusk and Night together. 9 contains a bit without a flag, so it is refused and 6 stays.
    loader.Load(drop, Authored::Map({Text("times", "6"), Text("times", "9")}));
    EXPECT_EQ(drop.times, Drop::Times::Dusk | Drop::Times::Night);
}

// The cases share one chest and build on each other: after a refused write, the value shown is the
// one that an earlier case left. Their order matters.
TEST_F(Descriptions, ConvertWhatIsWrittenByNameOrWriteNothing) {
    // Halves go to the even neighbour, so 2.5 becomes 2 and 3.5 becomes 4. "1e60" is a valid
    // number but beyond the range of a float. Worth shows 14 because the weight is 7.5 by then,
    // cut to 7 and doubled.
    const struct {
        const char* member;
        Value given;
        const char* shown; // the member's value after the assignment
        bool fits;
    } cases[] = {
        {"m_locks", "12", "12", true},
        {"m_locks", 2.5f, "2", true},
        {"m_locks", 3.5f, "4", true},
        {"m_locks", "x", "4", false},
        {"m_locks", true, "4", false},
        {"m_locks", 1e20f, "4", false},
        {"m_weight", "7.5", "7.5", true},
        {"m_weight", NAN, "7.5", false},
        {"m_weight", "1e60", "7.5", false},
        {"m_side", 5, "Middle", true},
        {"m_side", 4, "Middle", false},
        {"m_label", 7.5f, "7.5", true},
        {"m_label", Side::Right, "Right", true},
        {"m_size", Vector2(), "(0, 0, 0)", false},
        {"Worth", 1, "14", false},
        {"active", false, "False", true},
    };
    for (const auto& [name, given, shown, fits] : cases) {
        const NamedMember member(chest, name);
        EXPECT_EQ(member.Write(given), fits) << name << " " << given.ToText();
        EXPECT_EQ(member.Read().ToText(), shown) << name;
    }
    // Chest has no member "active"; the name reached the object that carries it.
    EXPECT_FALSE(chest.GetObject().Active());
    // m_locks is already 4, so writing "4" changes nothing and OnValuesWritten is not called.
    const int writes = chest.writes;
    NamedMember(chest, "m_locks").Write("4");
    EXPECT_EQ(chest.writes, writes);
}

TEST_F(Descriptions, RunAuthoredCallsBeforeListenersAndPointThemIntoACopy) {
    // The call is authored on a child without a target, so it means the component it is written
    // on. After copying the parent, it has to mean the child's copy.
    Chest& inner = Object::Make("Inner", chest.GetObject()).Add<Chest>();
    loader.LoadFields(inner,
                      Authored::Map({Authored::Map({Text("call", "Action_Turn"), Text("with", "Middle")}, "onOpen")}));
    Chest& copy = CopyOf(chest).GetObject().FirstChild()->Get<Chest>();
    Side seen = Side::None;
    // The listener sees Middle only if the authored call ran before it. The original's side stays
    // Left, which shows that the call did not go back to it.
    copy.m_onOpen.Add(copy, [&] { seen = copy.m_side; });
    copy.m_onOpen();
    EXPECT_EQ(seen, Side::Middle);
    EXPECT_EQ(inner.m_side, Side::Left);
}

TEST_F(Descriptions, EndAuthoredCallsThatLeadToEachOther) {
    // Each opening leads to two more, so a limit on depth alone would still let the number of
    // calls double with every level. Hence the bound on m_locks below.
    loader.LoadFields(chest, Authored::Map({Texts("onOpen", {"Action_Open", "Action_Open"})}));
    const ExpectedErrors errors;
    chest.Action_Open();
    EXPECT_THAT(errors.Texts(), testing::SizeIs(2)); // one for each of the two calls of the chest
    EXPECT_LT(chest.m_locks, 200);
}

// A disabled component still gets messages, but no component of an inactive object does. Had
// "lead" arrived, it would have replaced "gold".
TEST_F(Descriptions, CarryMessagesToAllComponentsOfAnActiveObject) {
    Object& object = chest.GetObject();
    Chest& second = object.Add<Chest>();
    second.SetEnabled(false);
    object.Send("Action_Name", "gold");
    object.Send("Nobody_HasThis", 1);
    object.SetActive(false);
    object.Send("Action_Name", "lead");
    EXPECT_EQ(chest.m_label + second.m_label, "goldgold");
}

TEST(ListenerLists, BearChangesWhileTheyAreCalled) {
    struct Ear : Tracked {
        void Hear() { ++heard; }
        int heard = 0;
    };
    Listeners<> listeners;
    Ear first, removed, added;
    auto gone = std::make_unique<Ear>();
    // Declared before Add, because the listener captures it by reference and reads it when it
    // runs, after the assignment.
    ListenerToken once{};
    once = listeners.Add(first, [&] {
        // The listener removes itself and goes on using its captures, so the list must keep it
        // alive until it returns.
        listeners.Remove(once);
        listeners.Remove(Bind<&Ear::Hear>(&removed));
        listeners.Add(Bind<&Ear::Hear>(&added));
        gone.reset();
        first.Hear();
    });
    listeners.Add(Bind<&Ear::Hear>(&removed));
    listeners.Add(Bind<&Ear::Hear>(gone.get()));
    listeners();
    listeners();
    // The first listener ran once and was gone by the second call. The removed one lost its turn
    // even in the running call, and the added one was heard only from the next call on. The
    // destroyed Ear was skipped without being removed.
    EXPECT_THAT((std::array{first.heard, removed.heard, added.heard}), ElementsAre(1, 0, 1));
}

}
