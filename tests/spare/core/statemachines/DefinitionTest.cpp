/*
 * Tests state machines built from JSON: how hosts share a build, how users move through the
 * states, what a faulty file reports and what is written back. The fixture points the package
 * folder at the test's data folder, puts a guard machine and its search machine there and makes
 * one asset that reads them. Hosts made by the tests share that asset and build over several
 * frames, so a test must run frames before it uses a machine. Built machines are listed in the
 * global FSMManager, where they stay until their holders let go or the list is cleared.
 */
#include "core/json/JSONRecord.h"
#include "core/pools/ObjectPool.h"
#include "engine/io/Files.h"
#include "engine/io/Folders.h"
#include "engine/text/Strings.h"
#include "spare/core/statemachines/FSMManager.h"
#include "spare/core/statemachines/FSMUserBehaviour.h"
#include "support/AllocationCounter.h"
#include "support/CoreTest.h"

namespace {

using namespace Quovell;
using testing::Contains, testing::HasSubstr, testing::IsEmpty;

// JSON texts in which ' stands for " and ` for \". The function Json() replaces them.
constexpr const char* guard = R"({'Name':'Guard','DefaultState':'Idle',
    'Transitions':[{'Class':'FSMTransitionLogicOp','Name':'Any','CtorArgs':'{`LogicOp`:`LogicOR`,`ChildTransitionNames`:[`Alarm`]}'},
                   {'Class':'FSMTransitionCheckBool','Name':'Alarm','CtorArgs':'{`Name`:`alarm`,`Compare`:`trueCausesTransition`,`RemoveValueOnLeave`:true}'},
                   {'Class':'FSMTransitionTimeout','Name':'Calm','CtorArgs':'{`TimeoutSeconds`:2}'}],
    'States':[{'Class':'FSMState','Name':'Idle','StateTransitions':[{'Transition':'Any','ToState':'Alert'}]},
              {'Class':'FSMStateSubFSM','Name':'Alert','CtorArgs':'{`SubFSMName`:`Search`,`DefaultState`:`Look`}',
               'StateTransitions':[{'Transition':'Calm','ToState':'Idle'}]},
              {'Class':'FSMStateSubFSM','Name':'Again','CtorArgs':'{`SubFSMName`:`Search`}'}]})";
// The group 'Both' comes before the states it names, so the build cannot rely on the order in the
// text.
constexpr const char* search = R"({'Name':'Search','DefaultState':'Stand',
    'States':[{'Class':'FSMStateGroup','Name':'Both','CtorArgs':'{`States`:[`Stand`,`Look`]}'},{'Class':'FSMState','Name':'Stand'},{'Class':'FSMStateSetBool','Name':'Look','CtorArgs':'{`Name`:`looked`,`Value`:true}'}]})";

// CtorArgs is JSON held in a string inside JSON, so its own quotes must arrive escaped:
// {`Value`:true} becomes {\"Value\":true}.
std::string Json(std::string_view text) { return ReplaceAll(ReplaceAll(text, "'", "\""), "`", "\\\""); }
// Converts the quotes itself, so callers pass the raw texts. By default the guard comes before the
// search machine that it contains.
std::string FileOf(std::string_view first, std::string_view second = search) {
    return Json(fmt::format("{{'FSMs':[{},{}]}}", first, second));
}

class DefinitionTest : public CoreTest {
protected:
    DefinitionTest() {
        Folders::SetPackage(Folders::Data());
        // The tests step by frames of half a second, which must count in full towards the guard's
        // timeout.
        Clock::SetMaximumFrameTime(1);
        Put("guard.json", FileOf(guard));
        Set(m_asset, "name", "Guard");
        Set(m_asset, "relativePathToJSON", "guard.json");
    }
    ~DefinitionTest() override { Folders::SetPackage(m_package); }

    // ASSERT_TRUE leaves only the function it stands in, so after a failed write the calling test
    // goes on.
    static void Put(std::string_view name, std::string_view text) {
        ASSERT_TRUE(Files::Write(fmt::format("{}/{}", Folders::Package(), name), text));
    }
    static void Set(Tracked& owner, std::string_view field, const Value& value) {
        const BoundMember member = FindMember(owner, field);
        ASSERT_TRUE(value.Write(member.Field(), member.member->shape()));
    }
    FiniteStateMachineBehaviour& Host() {
        auto& host = Make<FiniteStateMachineBehaviour>();
        Set(host, "fsmAsset", m_asset);
        return host;
    }
    // The check is not fatal: if the build fails, the host is still returned, with no state
    // machine in it.
    FiniteStateMachineBehaviour& ReadyHost() {
        auto& host = Host();
        EXPECT_TRUE(RunUntil([&] { return bool(host.FSM()); }));
        return host;
    }
    // Needs a finished build, as it goes through the asset's machine. A user that has no active
    // state there gives an empty string.
    std::string StateOf(IFSMUser& user) {
        const FSMState* const state = m_asset.FSM()->GetActiveState(user);
        return state ? state->Name() : "";
    }
    static auto& Listed() { return FSMManager::GetManager().FSMs(); }

    // Initialised before the constructor's body changes the package folder, so it holds the old
    // one for the destructor to put back.
    const std::string m_package = Folders::Package();
    FiniteStateMachineAsset& m_asset = Asset::Make<FiniteStateMachineAsset>("guards");
    const FSMVarName m_alarm{"alarm"};
};

}

TEST_F(DefinitionTest, UsersOfOneMachineGoTheirOwnWaysWhateverTheOrderOfTheFile) {
    // The first round reads the file, guard first; the second uses embedded text with the two
    // machines the other way round.
    for (const std::string& embedded : {std::string(), FileOf(search, guard)}) {
        Set(m_asset, "embeddedJSON", embedded);
        FSMUser first, second, early;
        auto& host = Host();
        for (FSMUser* user : {&first, &early, &second}) host.AddUser(*user);
        // This user leaves before the machine is built and so must never enter a state, which the
        // empty string further down confirms.
        host.RemoveUser(early);
        RunFrames(embedded.empty() ? 3 : 1);
        ASSERT_TRUE(host.FSM());
        EXPECT_EQ(m_asset.GetJSON(), embedded.empty() ? FileOf(guard) : embedded);

        first.Storage().SetFSMValue(m_alarm, true);
        // The first frame enters Alert, and four more of 0.5 seconds make up the timeout of 2, so
        // the fifth shows Idle. The sixth stays there because the alarm value was removed when
        // Idle was left.
        for (const char* state : {"Alert", "Alert", "Alert", "Alert", "Idle", "Idle"}) {
            RunFrames(1, 0.5f);
            EXPECT_EQ(StateOf(first), state);
            EXPECT_EQ(StateOf(second), "Idle");
        }
        EXPECT_TRUE(first.Storage().HasFSMValue(FSMIdentifier("looked")));
        EXPECT_EQ(StateOf(early), "");
        host.RemoveNow();
    }
}

TEST_F(DefinitionTest, WhatIsWrittenBackBuildsTheSameMachines) {
    const std::string path = Folders::Package() + "/guard.json";
    std::vector<std::string> texts;
    // The second round reads the file that the first one wrote, so equal texts mean that nothing
    // is lost or added on the way. The handwritten text is not compared, since writing may change
    // its form, such as the capital in "TrueCauses".
    for (int round = 0; round < 2; ++round) {
        auto& host = ReadyHost();
        ASSERT_TRUE(FSMClassFactory::SerialiseFSMsToFile(*host.FSM(), path, /*replace=*/true));
        EXPECT_EQ(FSMClassFactory::GenerateJSONMultipleFSMsClass().FSMs.size(), 2u);
        texts.push_back(Files::Read(path).value());
        host.RemoveNow();
    }
    EXPECT_EQ(texts[0], texts[1]);
    EXPECT_THAT(texts[0], testing::AllOf(HasSubstr("looked"), HasSubstr("TrueCauses"), HasSubstr("elapsedSeconds"),
                                         testing::Not(HasSubstr("Metadata"))));

    const ExpectedErrors errors;
    const auto other = FSMClassFactory::ConstructFSM(Json(search));
    // Without the replace argument an existing file is left as it is and the call fails.
    EXPECT_FALSE(FSMClassFactory::SerialiseFSMsToFile(*other, path));
    EXPECT_EQ(Files::Read(path).value(), texts[0]);
}

TEST_F(DefinitionTest, HostsShareOneBuildAndTheLastOneReleasesIt) {
    int builds = 0;
    m_asset.OnInitialisationComplete().Add(m_asset, [&](auto&) { ++builds; });
    auto &first = Host(), &second = Host(), &asleep = Host();
    Set(second, "overrideFSMName", "Search");
    Host().RemoveNow(); // removed before OnStart, so this host must not release the state machines
    RunFrames(1);
    first.RemoveNow(); // this host has started the build, which must go on
    // An inactive host still receives its machine and still counts as a holder: the list empties
    // when this last one is removed.
    asleep.GetObject().SetActive(false);
    RunFrames(3);
    EXPECT_EQ(builds, 1);
    EXPECT_EQ(second.FSM()->Name(), "Search");
    EXPECT_TRUE(asleep.FSM());

    second.RemoveNow();
    EXPECT_EQ(Listed().size(), 2u);
    asleep.RemoveNow();
    EXPECT_THAT(Listed(), IsEmpty());

    auto& brief = Host();
    RunFrames(1);
    // The only host goes while the build is under way. The build still completes, which makes the
    // count 2, but its machines do not stay listed.
    brief.RemoveNow();
    RunFrames(3);
    EXPECT_EQ(builds, 2);
    EXPECT_THAT(Listed(), IsEmpty());
}

TEST_F(DefinitionTest, ABadFileNamesItsFaultAndItsMachinesStayListed) {
    // Works on the raw text, before the quotes are converted, so the patterns use ' and ` too.
    const auto changed = [](const char* what, const char* to) { return FileOf(ReplaceAll(guard, what, to)); };
    // Each case pairs a whole file with a part of the error it must cause. A pattern has to be
    // exact: "`Search`}" with its brace occurs only in 'Again', so that state alone comes to
    // contain Guard, while Alert keeps Search.
    const std::pair<std::string, const char*> cases[] = {
        {"", "file is empty"},
        {FileOf(guard).substr(0, 300), "guard.json: Malformed JSON at byte"},
        {changed("`Search`}", "`Guard`}"), "'Guard' would contain itself"},
        {FileOf(guard, "{'Name':'Search','States':[{'Class':'FSMStateSubFSM','CtorArgs':'{`SubFSMName`:`Guard`}'}]}"),
         "'Search' would contain itself"},
        {changed("FSMTransitionTimeout", "Nap"), "Exception when creating transition 'Nap - Calm'"},
        {changed("`Compare`:`trueCausesTransition`,", ""), "no Comparison named \"\""},
        {changed("LogicOR", "Maybe"), "no LogicOperator named \"Maybe\""},
        {changed("{`TimeoutSeconds`:2}", ""), "FSMTransitionTimeout - Calm"},
        {changed("[`Alarm`]", "[`Any`]"), "Failed to create transition 'FSMTransitionLogicOp - Any'"},
        {changed("'ToState':'Idle'", "'ToState':'Bed'"), "Failed to find state 'Bed'"},
        {changed("'DefaultState':'Idle'", "'DefaultState':'Bed'"), "Failed to find default state 'Bed'."},
        {FileOf(guard, ReplaceAll(search, "`Stand`,", "`Sit`,")), "FSMStateGroup - Both"},
        {FileOf(guard, guard), "already exists in the FSMManager: 'Guard'"},
        {FileOf(search, "{}"), "the name is null or empty"},
        {Json("{'Includes':['lost.json']}"), "lost.json\" could not be read"},
    };
    for (const auto& [text, fault] : cases) {
        Put("guard.json", text);
        const ExpectedErrors errors;
        auto& host = Host();
        RunFrames(5);
        EXPECT_THAT(errors.Texts(), Contains(HasSubstr(fault)));
        // The closing error comes once per failed build, however many faults were logged before
        // it.
        EXPECT_THAT(errors.Texts(), Contains(HasSubstr("Errors occurred when creating FSM. Asset: guards")).Times(1));
        EXPECT_FALSE(host.FSM());
        // Text that mentions Search leaves something listed although the host gets nothing. The
        // text cut at 300 characters ends before that word and lists nothing.
        EXPECT_EQ(Listed().empty(), !text.contains("Search"));
        // Leftover machines would otherwise still hold their names when the next case is built.
        FSMManager::GetManager().ClearAllFSMs();
    }
    // The same asset must build again once its file is sound.
    Put("guard.json", FileOf(guard));
    ReadyHost();
}

TEST_F(DefinitionTest, FilesMayIncludeEachOther) {
    // Paths count from the including file and are reduced first: "./a/../a/b.json" is a/b.json,
    // and "../guard.json" from there is this file again. Each must be read once, as a second
    // reading would define the same names twice.
    Put("guard.json", Json(fmt::format("{{'Includes':['./a/../a/b.json'],'FSMs':[{}]}}", guard)));
    Put("a/b.json", Json(fmt::format("{{'Includes':['../guard.json'],'FSMs':[{}]}}", search)));
    ReadyHost();
    EXPECT_EQ(Listed().size(), 2u);
}

TEST_F(DefinitionTest, AListedMachineIsReusedAndKeepsItsOwnHolder) {
    // Built outside the asset, so this machine has a holder of its own. Removing the host must not
    // release it, and ReleaseFSM below still finds it.
    const auto listed = FSMClassFactory::ConstructFSM(Json(search));
    Set(m_asset, "reuseExisting", true);
    ReadyHost().RemoveNow();
    EXPECT_EQ(m_asset.GetFSMByName("Search"), listed);
    EXPECT_TRUE(FSMManager::GetManager().ReleaseFSM("Search"));
}

TEST_F(DefinitionTest, AUserWhoFailsCostsTheOthersNothing) {
    auto& host = ReadyHost();
    FSMUser failing, sound;
    for (FSMUser* user : {&failing, &sound}) host.AddUser(*user);
    // A number where the transition expects a bool makes this user fail.
    failing.Storage().SetFSMValue(m_alarm, 1);
    const auto raiseAlarms = [&] {
        // Five frames of 0.5 seconds are one full round from Idle to Alert and back, so a call
        // makes eight rounds.
        for (int i = 0; i < 8; ++i) sound.Storage().SetFSMValue(m_alarm, true), RunFrames(5, 0.5f);
    };
    {
        const ExpectedErrors errors;
        raiseAlarms();
        // Taken after the first eight rounds have filled the pool; eight more must not leave extra
        // objects in use. The history holds 5 entries after 16 rounds, so it does not grow with
        // them.
        const int used = ObjectPool<FSMStateChangeAction>::UsedObjectCount();
        raiseAlarms();
        EXPECT_EQ(ObjectPool<FSMStateChangeAction>::UsedObjectCount(), used);
        EXPECT_EQ(sound.Storage().GetStateHistory(*host.FSM()).size(), 5u);
    }
    host.RemoveUser(failing);
    // Counts from here, when the failing user is gone and the earlier rounds have grown whatever
    // storage is needed.
    const AllocationCounter allocations;
    raiseAlarms();
    EXPECT_EQ(allocations.Count(), 0u);
}

TEST_F(DefinitionTest, AComponentIsAUserWhileItIsEnabled) {
    auto& host = ReadyHost();
    Object& object = Object::Make("Guard");
    // Inactive until the host is set, so that the component knows its machine when it is enabled
    // and joins at once, without a frame in between.
    object.SetActive(false);
    auto& component = object.Add<FSMUserBehaviour>();
    Set(component, "finiteStateMachine", host);
    object.SetActive(true);
    EXPECT_EQ(StateOf(*component.User()), "Idle");
    object.SetActive(false);
    EXPECT_EQ(StateOf(*component.User()), "");
}

TEST_F(DefinitionTest, AnEditorsNotesAreKeptAndABadGuidIsReplaced) {
    auto state =
        JSONRecord::Read<FSMClassFactory::JSONStateClass>(Json("{'NodeMetadata':{'Position':{'x':3},'Guid':'?'}}"));
    EXPECT_EQ(state.value().NodeMetadata.value().Position.x, 3);
    const std::string guid = state->NodeMetadata->GetGuid();
    EXPECT_EQ(guid.size(), 36u);
    // The unusable Guid was replaced by one of 36 characters, and the replacement must be kept,
    // not made anew for each call.
    EXPECT_EQ(state->NodeMetadata->GetGuid(), guid);
}
