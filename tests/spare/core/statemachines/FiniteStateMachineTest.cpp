/*
 * Drives a state machine with one user and checks, in order, what its states were told. Told
 * states push short texts onto m_story, State and Chain build machines out of one-letter names,
 * and Step runs a single update and returns the texts of that update alone. Force passes over the
 * transitions and puts the user straight into a state, while Storage reaches the variables that
 * checks read and setter states write. A user has to be initialised or forced into a state first,
 * or a step has nothing to tell.
 */
#include "engine/assets/TextAsset.h"
#include "spare/core/statemachines/FSMManager.h"
#include "spare/core/statemachines/library/LogicTransitions.h"
#include "spare/core/statemachines/library/NestingStates.h"
#include "spare/core/statemachines/library/SceneStates.h"
#include "spare/core/statemachines/library/Timeouts.h"
#include "spare/core/statemachines/library/VariableChecks.h"
#include "spare/core/statemachines/library/VariableStates.h"
#include "support/CoreTest.h"
#include <fmt/ranges.h>

namespace {

using namespace Quovell;
using testing::ElementsAre, testing::HasSubstr;

// Records what happens to state A: "+A" when entered, "-A" when left, "A1" when updated with one second.
class Told : public FSMState {
public:
    Told(FiniteStateMachine& fsm, FSMIdentifier id, std::vector<std::string>& story)
        : FSMState(fsm, id), m_story(story) {}
    // onLeave starts as a copy of the empty onEnter, so it must stay declared after it. A hook
    // runs after its state's own text is pushed, so whatever the hook causes is told later in the
    // story.
    std::function<void(IFSMUser&)> onEnter = [](IFSMUser&) {}, onLeave = onEnter;

private:
    void DoOnEnter(IFSMUser& user, const Action*) override { m_story.push_back("+" + Name()), onEnter(user); }
    void DoOnLeave(IFSMUser& user, const Action*) override { m_story.push_back("-" + Name()), onLeave(user); }
    void DoUpdate(IFSMUser&, FSMUpdateContext step) override {
        // A whole number of seconds prints without a decimal point: one second in A reads "A1",
        // and an update with no time in B reads "B0".
        m_story.push_back(fmt::format("{}{}", Name(), step.deltaTime));
    }

    // Refers to the fixture's list, so states of different machines write one common story and
    // their order can be compared.
    std::vector<std::string>& m_story;
};

class FiniteStateMachineTest : public CoreTest {
protected:
    // Adds the state on the first call and finds the same one later. The cast is right only for
    // names that belong to Told states, so never ask here for a state that was added as another
    // type.
    Told& State(std::string_view name, FiniteStateMachine* of = nullptr) {
        FiniteStateMachine& fsm = of ? *of : *m_fsm;
        if (!fsm.StateExists(name)) fsm.Add<Told>(name, m_story);
        // The first state asked for becomes the default, which is where InitialiseUser puts the
        // user. Chain("ABC") therefore starts in A.
        if (!fsm.defaultState) fsm.defaultState = fsm.FindState(name);
        return static_cast<Told&>(*fsm.FindState(name));
    }
    // For "ABC", adds a transition from A to B and one from B to C. These transitions always fire.
    void Chain(std::string_view names) {
        // A repeated letter finds the state already made, so "ABA" gives two states that lead to
        // each other, and "AA" one state that leads to itself.
        for (std::size_t i = 1; i < names.size(); ++i) {
            Told& from = State(names.substr(i - 1, 1));
            from.AddTransition(m_fsm->Add<FSMTransitionAlways>("Go"), State(names.substr(i, 1)));
        }
    }
    std::string Step(float seconds = 1) {
        // Drops what came before, such as the "+A" of InitialiseUser, so a result never holds
        // texts from outside its own step.
        m_story.clear();
        m_fsm->Update(m_user, {seconds});
        return fmt::format("{}", fmt::join(m_story, " "));
    }
    void Force(FSMState& state) { m_fsm->SetActiveState(m_user, {.toState = &state}); }
    FSMStorage& Storage() { return m_user.Storage(); }

    std::vector<std::string> m_story;
    std::shared_ptr<FiniteStateMachine> m_fsm = FiniteStateMachine::Create("Machine");
    FSMUser m_user;
};

}

TEST_F(FiniteStateMachineTest, AStepFollowsTransitionsAsFarAsItsMachineAllows) {
    // In the first row both transitions fire in one step, B is passed without an update and A gets
    // the whole second. In the second row the step ends after one change. In the third, B and C
    // are updated with zero seconds on entry, and then C gets the full second. In the last, A
    // leads to itself: it is left and entered once, and being back where the step began ends the
    // changes.
    const struct {
        const char* chain;
        bool multiple, transient;
        const char* story;
    } cases[] = {{"ABA", true, false, "-A +B -B +A A1"},
                 {"ABA", false, true, "-A +B B1"},
                 {"ABC", true, true, "-A +B B0 -B +C C0 C1"},
                 {"AA", true, true, "-A +A A1"}};
    for (const auto& row : cases) {
        // The user outlives the machine of each row. With his old values kept, he might still
        // count as being in a state, and the step before InitialiseUser might not be empty.
        Storage().Clear();
        m_fsm = FiniteStateMachine::Create("Machine", /*isOverwriteOk=*/true);
        m_fsm->doMultipleTransitions = row.multiple;
        m_fsm->updateTransientStates = row.transient;
        Chain(row.chain);
        EXPECT_EQ(Step(), "");
        m_fsm->InitialiseUser(m_user);
        EXPECT_EQ(Step(), row.story);
    }
}

TEST_F(FiniteStateMachineTest, ACircleEndsItsStepAndIsReportedOnce) {
    // C leads back to B, so A, where the step starts, is not on the circle. Stopping only on a
    // return to the first state would never end this step.
    Chain("ABCB");
    m_fsm->InitialiseUser(m_user);
    const ExpectedErrors errors;
    Step();
    // Starts again from A and runs into the same circle, yet the two steps together may leave a
    // single error.
    m_fsm->InitialiseUser(m_user);
    Step();
    EXPECT_THAT(errors.Texts(), ElementsAre(HasSubstr("does not come to rest")));
}

TEST_F(FiniteStateMachineTest, AStepGoesOnFromWhereAHookHasPutTheUser) {
    Chain("ABC");
    m_fsm->InitialiseUser(m_user);
    // The hook forces D while B is still being entered. B is left at once, its transition to C is
    // not followed, and D gets the second. D is also first added here, so the machine must bear a
    // new state in the middle of its own update.
    State("B").onEnter = [this](IFSMUser&) { Force(State("D")); };
    EXPECT_EQ(Step(), "-A +B -B +D D1");
    m_fsm->InitialiseUser(m_user);
    // With the user cleared during the entry of B, no state is left to follow or update, so the
    // step ends there.
    State("B").onEnter = [this](IFSMUser& user) { m_fsm->ClearUser(user); };
    EXPECT_EQ(Step(), "-A +B -B");
    m_fsm->InitialiseUser(m_user);
    // Here the user goes while A is being left, so B must not be entered any more.
    State("A").onLeave = [](IFSMUser& user) { user.DestroyUser(); };
    EXPECT_EQ(Step(), "-A");
}

TEST_F(FiniteStateMachineTest, AUserKeepsHisLastFiveChangesAndTheirMachine) {
    Chain("ABA");
    m_fsm->InitialiseUser(m_user);
    // Together with the start and the clearing, this makes more than five changes, so the oldest
    // must give way.
    for (int i = 0; i < 4; ++i) Step();
    m_fsm->ClearUser(m_user);
    // After the release and the reset, neither the manager nor the fixture holds the machine, but
    // it and its states are still read below. The user's history has to keep it alive.
    const FiniteStateMachine& released = *m_fsm;
    EXPECT_TRUE(FSMManager::GetManager().ReleaseFSM("Machine"));
    m_fsm.reset();

    const auto history = Storage().GetStateHistory(released);
    ASSERT_EQ(history.size(), 5u);
    // The newest change stands last: entry 4 is the removal made by ClearUser, which its parent
    // action names, and entry 3 is the change into A before it.
    EXPECT_EQ(history[3]->toState->Name(), "A");
    EXPECT_EQ(history[4]->reason, FSMActionReason::RemoveActiveState);
    EXPECT_EQ(history[4]->parentAction->reason, FSMActionReason::ClearUser);
    EXPECT_TRUE(Storage().HasFSMValue(FSMIdentifier("stateHistory")));
}

TEST_F(FiniteStateMachineTest, ASubMachineResumesOrStartsAnewAndTellsWhenItHasFinished) {
    const auto inner = FiniteStateMachine::Create("Inner");
    Told &first = State("X", inner.get()), &second = State("Y", inner.get());
    first.AddTransition(inner->Add<FSMTransitionAlways>("Go"), second);
    // Keeps the inner machine resting in Y until a variable called "end" exists. Nothing sets it
    // inside the loop.
    second.AddTransition(inner->Add<FSMTransitionCheckExists>("Told", {.Name = "end"}),
                         inner->Add<FSMStateFinished>("End"));
    // In both rounds the inner machine goes from X to Y, is left for A and is entered again.
    // Without reset it resumes in Y, with reset it starts in X.
    for (const bool reset : {false, true}) {
        FSMState& nested = m_fsm->Add<FSMStateSubFSM>("Nested", inner, reset);
        nested.AddTransition(m_fsm->Add<FSMTransitionHasFinished>("Done", {"Nested"}), State("A"));
        Force(nested);
        Step();
        Force(State("A"));
        Force(nested);
        EXPECT_EQ(m_story.back(), reset ? "+X" : "+Y");
    }
    EXPECT_THAT(m_fsm->GetDependencies(), ElementsAre(inner.get()));
    Storage().SetFSMValue(FSMIdentifier("end"), true);
    // This step brings the inner machine to its end, and the outer one follows "Done" a step
    // later. Nested and End are not Told states, so leaving them adds no text.
    Step();
    EXPECT_EQ(Step(), "+A A1");
    EXPECT_FALSE(inner->GetActiveState(m_user));
}

TEST_F(FiniteStateMachineTest, AGroupRunsItsMembersButNotTheirTransitions) {
    // B gets a transition to C that would fire at once if the group followed it. The story would
    // then show "-B".
    Chain("BC");
    Force(m_fsm->Add<FSMStateGroup>("Group", {{"B", "C"}}));
    EXPECT_EQ(Step(), "B1 C1");
    Force(State("A"));
    // Force does not clear the story, so the two updates still stand in front. The members are
    // left in their order before A is entered.
    EXPECT_THAT(m_story, ElementsAre("B1", "C1", "-B", "-C", "+A"));
}

TEST_F(FiniteStateMachineTest, SettersComputeAndWrapAndANumberKeepsItsKind) {
    const FSMVarName n("n");
    // One more than INT_MAX must wrap to INT_MIN.
    Storage().SetFSMValue(n, INT_MAX);
    Force(m_fsm->Add<FSMStateSetInt>("Add", {.Name = "n", .Value = 1, .Operation = int(FSMOperation::Add)}));
    EXPECT_EQ(Storage().GetFSMValueOnly<int>(n), INT_MIN);
    // n holds an int by now, so writing a float is refused, and reading one is refused and
    // reported as well.
    EXPECT_THROW(Storage().SetFSMValue(n, 1.0f), std::invalid_argument);
    {
        const ExpectedErrors errors;
        EXPECT_THROW(Storage().GetFSMValue<float>(n), std::invalid_argument);
        EXPECT_THAT(errors.Texts(), ElementsAre(HasSubstr("FSM value with name 'null_null_n'")));
    }
    Force(m_fsm->Add<FSMStateSetString>("Text", {.Name = "n", .Value = "open"}));
    EXPECT_EQ(Storage().GetFSMValue<std::string>(n), "open");

    // With Low equal to High the roll is certain to be 2. The state was given no name and builds
    // one from its settings. This n belongs to "Machine", and 2 times 1.5 then gives 3.
    Force(m_fsm->Add<FSMStateDiceRoll>({.Name = "n", .FSM = "Machine", .Low = 2, .High = 2}));
    EXPECT_TRUE(m_fsm->StateExists("DiceRoll_Machine_null_n_2_2"));
    Force(m_fsm->Add<FSMStateSetFloat>("Times", {"n", "", "Machine", 1.5f, int(FSMOperation::Multiply)}));
    EXPECT_EQ(Storage().GetFSMValue<float>({"n", {}, "Machine"}), 3);
    // The unknown operation is accepted when the state is built from its text, and throws once the
    // state is entered.
    FSMClass::States().at("FSMStateSetFloat")->constructInstance(*m_fsm, "Odd", R"({"Name":"m","Operation":3})");
    EXPECT_THROW(Force(*m_fsm->FindState("Odd")), std::out_of_range);
    EXPECT_EQ(Storage().AdjustFSMValue<std::int16_t>(FSMIdentifier("short"), 1, 32767), -32768);
}

TEST_F(FiniteStateMachineTest, ChecksFireByTheirVariables) {
    FiniteStateMachine& fsm = *m_fsm;
    Storage().SetFSMValue(FSMIdentifier("f"), 1.005f);
    Storage().SetFSMValue(FSMIdentifier("i"), 5);
    Force(fsm.Add<FSMStateSetString>("Say", {.Name = "s", .Value = "OPEN"}));
    // Yes and No serve as children of the logic checks below. No does not fire even though its own
    // child does.
    fsm.Add<FSMTransitionAlways>("Yes");
    fsm.Add<FSMTransitionWithChildren>("No", {}).AddChildTransition(*fsm.FindTransition("Yes"));
    // The order of the first four rows matters. A missing bool counts as false and is not created,
    // so "absent" is still missing in the second row. The string check then creates it, and the
    // fourth row finds it. Further down, 1.005 equals 1 within a tolerance of 0.01, but with the
    // tolerance left out not even the same number counts as equal. The range 3 to 5 includes 5,
    // and an AND without children fires.
    const std::pair<FSMTransition&, bool> cases[] = {
        {fsm.Add<FSMTransitionCheckBool>({.Name = "absent", .Compare = "falsecausestransition"}), true},
        {fsm.Add<FSMTransitionCheckExists>("Absent", {.Name = "absent", .Invert = true}), true},
        {fsm.Add<FSMTransitionCheckString>({.Name = "absent"}), false},
        {fsm.Add<FSMTransitionCheckExists>("Made", {.Name = "absent"}), true},
        {fsm.Add<FSMTransitionCheckFloat>({.Name = "f", .TriggerPoint = 1, .Tolerance = 0.01f, .Compare = "Equal"}),
         true},
        {fsm.Add<FSMTransitionCheckFloat>({.Name = "f", .TriggerPoint = 1.005f, .Compare = "Equal"}), false},
        {fsm.Add<FSMTransitionCheckFloat>({.Name = "f", .TriggerPoint = 1, .Compare = "GreaterThan"}), true},
        {fsm.Add<FSMTransitionCheckInt>({.Name = "i", .TriggerPoint = 5, .Compare = "LessThan"}), false},
        {fsm.Add<FSMTransitionCheckInt>({.Name = "i", .TriggerPoint = 5, .Compare = "LessThanEqual"}), true},
        {fsm.Add<FSMTransitionCheckIntInRange>({.Name = "i", .Low = 3, .High = 5}), true},
        {fsm.Add<FSMTransitionCheckFloatInRange>({.Name = "f", .Low = 0, .High = 1}), false},
        {fsm.Add<FSMTransitionCheckString>({.Name = "s", .TriggerOn = "Open"}), false},
        {fsm.Add<FSMTransitionCheckString>({.Name = "s", .TriggerOn = "Open", .Compare = "EqualCaseInsensitive"}),
         true},
        {fsm.Add<FSMTransitionLogicOp>("and", {"LogicAND", {}}), true},
        {fsm.Add<FSMTransitionLogicOp>("or", {"LogicOR", {"No", "Yes"}}), true},
        {fsm.Add<FSMTransitionLogicOp>("xor", {"LogicXOR", {"Yes", "Yes"}}), false},
        {fsm.Add<FSMTransitionLogicOp>("not", {"LogicNOT", {"No"}}), true},
    };
    for (const auto& [transition, fires] : cases) EXPECT_EQ(transition.Update(m_user, {}), fires) << transition.Name();
}

TEST_F(FiniteStateMachineTest, ClocksOfChildrenRunTogetherAndGoWithTheirState) {
    m_fsm->Add<FSMTransitionTimeout>("Short", {1});
    m_fsm->Add<FSMTransitionTimeoutRandom>("Long", {2, 2});
    Told& waiting = State("A");
    // Both clocks run from the entry into A, so the AND fires after the longer one, at two
    // seconds. Clocks running one after the other would need three.
    waiting.AddTransition(m_fsm->Add<FSMTransitionLogicOp>("Both", {"LogicAND", {"Short", "Long"}}), State("B"));
    m_fsm->InitialiseUser(m_user);
    const std::size_t withClocks = Storage().GetCollection().size();
    EXPECT_EQ(Step(), "A1");
    EXPECT_EQ(Step(), "-A +B B1");
    // Leaving A removes exactly three entries, so no clock stays behind. Storing one more value in
    // a timeout changes this number.
    EXPECT_EQ(Storage().GetCollection().size(), withClocks - 3);
}

TEST_F(FiniteStateMachineTest, AStateFindsLoadedAssetsAndNamesAMissingOne) {
    const Ref<Asset> note = Asset::Make<TextAsset>("note");
    // Set up before the state is added, so that an error reported during its construction is
    // caught too.
    const ExpectedErrors errors;
    const auto& state = m_fsm->Add<FSMStateUsesAsset>("Reader", {"note", "lost"});
    EXPECT_EQ(state.AssetA(), note);
    EXPECT_FALSE(state.AssetB());
    EXPECT_THAT(errors.Texts(), ElementsAre(HasSubstr("'lost' not found. Used by FSM state 'Reader'")));
}

TEST_F(FiniteStateMachineTest, NamesWithOneHashGetIdsOfTheirOwn) {
    // These two words are a well-known pair with the same CRC-32. The later one takes the next
    // number instead, and asking for it again must find its own name and not the first one's.
    const FSMIdentifier first = "plumless", second = "buckeroo";
    EXPECT_EQ(second.Id(), first.Id() + 1);
    EXPECT_EQ(FSMIdentifier("buckeroo").Name(), "buckeroo");
}
