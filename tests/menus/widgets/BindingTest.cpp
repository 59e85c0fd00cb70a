/*
 * Checks components that tie members of an object to each other by name: one copies a source to a
 * target, others call a method when a flag or state changes, and one refreshes bindings on demand.
 * ScoreBoard plays both source and target, and its notes record the calls in order. Bindings do
 * their work as frames run, so a test changes a member, runs some frames and then looks.
 */
#include "common/ui/bindings/ExecuteOnBoolValue.h"
#include "common/ui/bindings/ExecuteOnStateValue.h"
#include "common/ui/bindings/RefreshVriskPropertyBindings.h"
#include "common/ui/bindings/VriskPropertyBinding.h"
#include "common/ui/bindings/VriskPropertyReference.h"
#include "support/AllocationCounter.h"
#include "support/CoreTest.h"
#include "support/FlowText.h"
#include <gmock/gmock.h>
#include <string>
#include <string_view>
#include <vector>

namespace {

using testing::ElementsAre;

class ScoreBoard : public Component {
public:
    // The values are out of order on purpose of the rank test: by value the ranks are Wood 0, Tin
    // 1, Gold 2, which differs from both the order of declaration and the numbers themselves.
    ENUMERATION(Medal, Gold = 9, Wood = 0, Tin = 5)

    int Doubled() const { return 2 * count; }
    void SetDoubled(int doubled) { count = doubled / 2; }
    void Note(int number) { notes.push_back(number); }

    int count = 0;
    float share = 0;
    bool best = false;
    std::string text;
    Medal medal = Medal::Wood;
    Ref<Object> prize;
    std::vector<int> notes;

    // Makes these members reachable by name; one left out here could not be named in a binding.
    DESCRIBE(ScoreBoard, Component, count, share, best, text, medal, prize, Doubled, SetDoubled, Note)
};
REGISTER_TYPE(ScoreBoard);

class BindingTest : public CoreTest {
protected:
    // Puts the component on a child of the board, so it has to find the members it names on an
    // object above it.
    template <class T> T& Below(std::string_view fields) {
        return AddAuthored<T>(Object::Make("Widget", m_board.GetObject()), fields);
    }

    ScoreBoard& m_board = Make<ScoreBoard>();
};

TEST_F(BindingTest, ConvertsWhatItCanAndClearsWithNone) {
    // Numbers halfway between two integers go to the even one: 2.5 gives 2, 3.5 gives 4. The text
    // "12.5" is no integer and leaves the 7 in place, while an empty value clears the member.
    // Writing Doubled goes through SetDoubled: 10 makes count 5, which reads as 10.
    const struct {
        const char* member;
        Value written, expected;
    } cases[] = {
        {"count", 2.5f, 2}, {"count", 3.5f, 4}, {"count", "12", 12}, {"count", "12.5", 7},     {"count", {}, 0},
        {"text", 12, "12"}, {"text", {}, ""},   {"Doubled", 10, 10}, {"active", false, false}, {"nothing", 1, {}},
    };
    for (const auto& [member, written, expected] : cases) {
        // Neither 0 nor a written value, so that a refused write can be told from a cleared
        // member.
        m_board.count = 7;
        m_board.text = "old";
        VriskPropertyReference reference(m_board, member);
        reference.Set(written);
        EXPECT_EQ(reference.Get(), expected) << member << " = " << written.ToText();
    }

    m_board.prize = m_board.GetObject();
    VriskPropertyReference(m_board, "prize").Set({});
    EXPECT_FALSE(m_board.prize);
}

TEST_F(BindingTest, FollowsItsSourceAndRepairsItsTargetWithoutAllocating) {
    Below<VriskPropertyBinding>("{ source: count, target: ScoreBoard.text }");
    m_board.count = 41;
    RunFrames(2);
    EXPECT_EQ(m_board.text, "41");
    // The source has not changed here, so the binding must also compare its target, not only watch
    // for a new count.
    m_board.text = "scribbled";
    RunFrames(1);
    EXPECT_EQ(m_board.text, "41");

    const AllocationCounter allocations;
    RunFrames(10);
    EXPECT_EQ(allocations.Count(), 0);
}

TEST_F(BindingTest, ACopyBindsItsOwnMembers) {
    Below<VriskPropertyBinding>("{ source: count, target: text }");
    RunFrames(2);
    ScoreBoard& copy = CopyOf(m_board);
    copy.count = 5;
    RunFrames(2);
    EXPECT_EQ(copy.text, "5");
    // The original keeps its 0. A copy still bound to the members of the original would have
    // written there instead.
    EXPECT_EQ(m_board.text, "0");
}

TEST_F(BindingTest, AMisspeltMemberIsAMistakeOfTheContent) {
    EXPECT_ANY_THROW(Below<VriskPropertyBinding>("{ source: cuont, target: text }"));
}

TEST_F(BindingTest, AFlagCallsAtEachChangeAndAfterEachActivation) {
    Object& widget = Below<ExecuteOnBoolValue>("{ source: best, onTrue: { call: Note, with: 1 }, "
                                               "onFalse: { call: Note, with: 0 } }")
                         .GetObject();
    RunFrames(3);
    m_board.best = true;
    RunFrames(3);
    widget.SetActive(false);
    widget.SetActive(true);
    RunFrames(3);
    // The 0 comes from the first look, the first 1 from the change, the second from the
    // activation, though the flag stayed the same. The frames between add nothing.
    EXPECT_THAT(m_board.notes, ElementsAre(0, 1, 1));
}

TEST_F(BindingTest, AStateChoosesItsListByItsRank) {
    Below<ExecuteOnStateValue>("{ source: medal, onState: [{ call: Note, with: 1 }, { call: Note, with: 2 }] }");
    using enum ScoreBoard::Medal;
    for (const auto medal : {Tin, Gold, Tin, Wood}) {
        m_board.medal = medal;
        RunFrames(3);
    }
    // Tin has rank 1 and takes the second entry, Wood has rank 0 and takes the first. Gold has
    // rank 2, for which there is no entry, so nothing is called.
    EXPECT_THAT(m_board.notes, ElementsAre(2, 2, 1));
}

TEST_F(BindingTest, ARefreshReachesInactiveBindingsOfTheChosenKinds) {
    auto& refresh = AddAuthored<RefreshVriskPropertyBindings>(m_board.GetObject(), "{ refresh: VriskPropertyBinding }");
    Below<VriskPropertyBinding>("{ source: count, target: text }").GetObject().SetActive(false);
    Below<ExecuteOnBoolValue>("{ source: best, onFalse: { call: Note, with: 0 } }").GetObject().SetActive(false);
    // No frame runs in this test, so the text can only come from this call. The flag's binding is
    // of a kind that was not chosen and stays silent.
    refresh.Refresh();
    EXPECT_EQ(m_board.text, "0");
    EXPECT_TRUE(m_board.notes.empty());
}

}
