/*
 * Checks the life of objects and their components: the order of hooks, copying, placement in the
 * hierarchy and in scenes, quitting, and reuse through pools. Witness writes its hooks into the
 * shared Story, so their order can be compared as one line of text. Told hands that text over and
 * empties it, and Frame returns just what a single frame has added. A Witness can also run an
 * action inside a chosen hook, which puts changes in the middle of a step.
 */
#include "engine/scene/SpawnPool.h"
#include "engine/scene/WorldSettings.h"
#include "support/AllocationCounter.h"
#include "support/WorldTest.h"

using namespace engine;
using testing::ElementsAre;

namespace {

struct Story {
    std::string Take() { return std::exchange(text, ""); }
    std::string text;
};

// Records the calls of its hooks. In the hook named `actsIn`, it also calls `act`.
class Witness : public Component, public Pooled {
public:
    void Note(std::string_view hook) {
        Shared<Story>().text += fmt::format("{}.{} ", Name(), hook);
        // Acts after the note, so what the action causes stands behind the hook in the text. An
        // empty `actsIn` matches no hook, and `act` must be set when the name does match.
        if (hook == actsIn) act();
    }

    std::string actsIn;
    std::function<void()> act;
    Ref<Object> m_friend;

private:
    void OnCreate() override { Note("create"); }
    void OnEnable() override { Note("enable"); }
    void OnStart() override { Note("start"); }
    void OnUpdate() override { Note("update"); }
    void OnLateUpdate() override { Note("late"); }
    void OnDisable() override { Note("disable"); }
    void OnDestroy() override { Note("destroy"); }
    void OnQuit() override { Note("quit"); }
    void OnSpawned() override { Note("spawned"); }
    void OnDespawned() override { Note("despawned"); }
    DESCRIBE(Witness, Component, m_friend)
};
REGISTER_TYPE(Witness);

class Early : public Witness {
    DESCRIBE(Early, Witness)
};
REGISTER_TYPE(Early);

class Objects : public WorldTest {
protected:
    // `source` is initialised before this body runs, so the child can be added here. Making the
    // template runs no hooks, which is why a test starts with an empty story.
    Objects() { Object::Make("b", source).Add<Witness>(); }
    static std::string Told() { return Shared<Story>().Take(); }
    std::string Frame() {
        Told();
        RunFrames(1);
        return Told();
    }

    Object& source = Object::MakeTemplate("a").Add<Witness>().GetObject();
};

TEST_F(Objects, RunTheirHooksFromTopToBottom) {
    EXPECT_EQ(Told(), "");
    const Ref<Object> copy = source.Copy();
    EXPECT_EQ(Told(), "a(Clone).create b.create a(Clone).enable b.enable ");
    copy->SetName("a");
    EXPECT_EQ(Frame(), "a.start b.start a.update b.update a.late b.late ");
    copy->Destroy();
    // Destroy waits for the end of the frame: the copy is still updated once more, and both
    // objects are disabled before either is destroyed.
    EXPECT_TRUE(copy);
    EXPECT_EQ(Frame(), "a.update b.update a.late b.late a.disable b.disable a.destroy b.destroy ");
    EXPECT_FALSE(copy);
}

TEST_F(Objects, MadeInAStepAreUpdatedFromTheNextFrameOn) {
    Witness& maker = Make<Witness>("m");
    maker.actsIn = "update";
    maker.act = [&] { Make<Witness>("n"), maker.actsIn = ""; };
    // The new object still starts and gets its late update in this frame, but was made too late
    // for the update.
    EXPECT_EQ(Frame(), "m.start m.update n.create n.enable n.start m.late n.late ");
}

TEST_F(Objects, TakeTheirStepsInTheOrderOfTheSettings) {
    Shared<WorldSettings>().updateOrder = {"Early"};
    Make<Witness>("w");
    Make<Early>("e");
    EXPECT_EQ(Frame(), "w.start e.start e.update w.update w.late e.late ");
}

TEST_F(Objects, OutliveAnErrorInAStep) {
    Witness& failing = Make<Witness>("f");
    failing.actsIn = "update";
    // The empty reference raises an error, which must end this one update and nothing else: f
    // still gets its late update.
    failing.act = [] { Ref<Object>()->Destroy(); };
    Make<Witness>("n");
    const ExpectedErrors errors;
    EXPECT_EQ(Frame(), "f.start n.start f.update n.update f.late n.late ");
    EXPECT_EQ(errors.Texts().size(), 1u);
}

TEST_F(Objects, HearOfTheQuitBeforeAnythingGoes) {
    Make<Witness>("x");
    Make<Witness>("y").SetEnabled(false);
    RunFrames(1);
    World::RequestQuit();
    // Both are told of the quit before the first is disabled. y is already off, so it hears the
    // quit and is destroyed without another disable.
    EXPECT_EQ(Frame(), "x.update x.late x.quit y.quit x.disable x.destroy y.destroy ");
    EXPECT_TRUE(m_world->HasQuit());
}

TEST_F(Objects, SeeTheEndOfAWorldThatNobodyHasAskedToQuit) {
    bool isQuitting = false;
    Witness& witness = Make<Witness>("x");
    witness.actsIn = "disable";
    witness.act = [&] { isQuitting = World::IsQuitting(); };
    m_world.reset();
    EXPECT_TRUE(isQuitting);
}

TEST_F(Objects, CopiesPointIntoThemselvesAndShareTheRest) {
    Object& outside = Object::Make("outside");
    source.Get<Witness>().m_friend = source.FirstChild();
    source.FirstChild()->Get<Witness>().m_friend = outside;
    const Witness& copy = CopyOf(source.Get<Witness>(), Vector3(1, 2, 3), Quaternion(), outside);
    // The source's friend is its own child, so the copy's friend must be the copy's child. The
    // child's friend lies outside and stays the same object.
    EXPECT_EQ(copy.m_friend, copy.GetObject().FirstChild());
    EXPECT_EQ(copy.m_friend->Get<Witness>().m_friend, outside);
    EXPECT_EQ(copy.m_friend->Position(), Vector3(1, 2, 3));
}

TEST_F(Objects, KeepTheirPlaceInTheWorldUnderANewParent) {
    Object &parent = Object::Make("parent"), &child = Object::Make("child");
    parent.SetPose({10, 0, 0}, FromEuler(0, 90, 0));
    parent.SetLocalScale({1, 1, 4});
    child.SetPosition({18, 0, 0});
    child.SetParent(parent);
    // The parent's forward points along world x at a scale of 4, so the 8 units from 10 to 18
    // become 2 along local z.
    EXPECT_TRUE(AboutEqual(child.LocalPosition(), {0, 0, 2}));
    EXPECT_TRUE(AboutEqual(child.Scale(), Vector3(1)));
    EXPECT_TRUE(AboutEqual(TransformPoint(child.LocalToWorld(), {1, 1, 1}), {19, 1, 1}));
    parent.SetLocalScale(Vector3(0));
    EXPECT_TRUE(AboutEqual(TransformPoint(child.LocalToWorld(), {1, 1, 1}), {10, 0, 0}));
    EXPECT_EQ(parent.ToLocal({5, 5, 5}), Vector3(0));

    const ExpectedErrors errors;
    parent.SetParent(child);
    EXPECT_EQ(parent.Parent(), nullptr);
    EXPECT_EQ(errors.Texts().size(), 1u);
}

TEST_F(Objects, AreFoundInTheOrderOfTheHierarchy) {
    Object& root = Object::Make("root");
    for (const char* name : {"1", "2", "3"})
        Object::Make("below", Object::Make(name, root).Add<Witness>().GetObject()).Add<Early>();
    // The order is now 3, 1, 2, so child 1 is the object named 1. Switching it off also hides what
    // lies below it from an active search.
    root.Child(2)->MoveFirst();
    root.Child(1)->SetActive(false);
    const auto paths = [&](Include include) {
        std::string text;
        for (const Ref<Witness>& found : root.FindAllBelow<Witness>(include)) text += found->GetObject().Path() + " ";
        return text;
    };
    EXPECT_EQ(paths(Include::Active), "root/3 root/3/below root/2 root/2/below ");
    EXPECT_EQ(paths(Include::Inactive), "root/3 root/3/below root/1 root/1/below root/2 root/2/below ");
    EXPECT_EQ(root.FindBelow<Pooled>().As<Witness>()->Name(), "3");
    EXPECT_EQ(Scene::FindByName("below"), root.FindChild("3/below"));
    EXPECT_EQ(Scene::FindByName("1"), nullptr);
}

TEST_F(Objects, MoveIntoTheSceneOfTheirParentWhoseEmptySceneIsDropped) {
    Scene& game = Scene::Open("game");
    const Ref<Scene> character = Scene::Open("character");
    Object &holder = game.MakeRoot("holder"), &runner = character->MakeRoot("runner").Add<Witness>().GetObject();
    game.Wake();
    character->Wake();
    EXPECT_FALSE(character->Loaded());
    RunFrames(1);
    EXPECT_TRUE(character->Loaded());
    // Takes the last root out of `character`, which is then dropped in the next frame.
    runner.SetParent(holder);
    RunFrames(1);
    EXPECT_FALSE(character);
    EXPECT_EQ(runner.GetScene(), game);
}

class SpawnPools : public Objects {
protected:
    SpawnPool& pool = SpawnPool::FindOrMake("Pool");
};

TEST_F(SpawnPools, TellInstancesOfTheirHandOuts) {
    source.FirstChild()->DestroyNow();
    pool.AddSubPool({.source = source});
    // One instance is made ahead, which shows as create, enable and disable, so the spawn below
    // creates nothing.
    EXPECT_EQ(Told(), "a(Clone).create a(Clone).enable a(Clone).disable ");
    const Ref<Object> instance = SpawnPool::Named("Pool")->Spawn("a");
    instance->SetName("i");
    instance->SetParent({});
    pool.Return(instance);
    pool.Return(instance);
    EXPECT_EQ(Told(), "a(Clone).enable a(Clone).spawned i.despawned i.disable ");
    EXPECT_EQ(instance->Parent(), pool.GetObject());
    EXPECT_EQ(pool.Spawn("unknown"), nullptr);
}

TEST_F(SpawnPools, RefuseOrReuseTheOldestAtTheLimit) {
    pool.AddSubPool({.source = source, .limited = true, .limit = 2});
    const Ref<Object> first = pool.Spawn(source), second = pool.Spawn(source);
    EXPECT_EQ(pool.Spawn(source), nullptr);
    pool.AddSubPool({.source = source, .limited = true, .limit = 2, .reuseOldest = true});
    EXPECT_EQ(pool.Spawn(source), first);
    EXPECT_THAT(pool.HandedOut(), ElementsAre(second, first));
    // Destroying `second` frees a place, so the next spawn makes a new instance and does not take
    // `first` again.
    second->DestroyNow();
    EXPECT_NE(pool.Spawn(source), first);
}

TEST_F(SpawnPools, CountADelayedReturnForOneHandOutOnly) {
    const Ref<Object> instance = pool.Spawn(source);
    pool.Return(instance, 0.5f);
    pool.Return(instance);
    ASSERT_EQ(pool.Spawn(source), instance);
    // The pending return after 0.5 seconds belonged to the earlier hand-out. If it still counted,
    // the instance would be idle at 0.9 seconds; the new return is due at 1.
    pool.Return(instance, 1);
    RunSeconds(0.9);
    EXPECT_TRUE(instance->Active());
    RunSeconds(0.2);
    EXPECT_FALSE(instance->Active());
}

TEST_F(SpawnPools, CullIdleInstancesDownToThePreloadAmount) {
    pool.AddSubPool({.source = source, .preload = 2, .cullIdle = true});
    for (int i = 0; i < 10; ++i) pool.Spawn(source);
    pool.ReturnAll();
    RunSeconds(5);
    EXPECT_EQ(pool.GetObject().ChildCount(), 2);
}

class Juggler : public Component {
    void OnStart() override { StartRoutine(Juggle()); }
    void OnUpdate() override {
        GetObject().SetLocalPosition({Clock::Time(), 0, 0});
        GetObject().Send("Catch", 1.5f);
    }
    Routine Juggle() {
        SpawnPool& pool = SpawnPool::FindOrMake("Balls");
        // The template is made once, in the loop's start. A ball goes out each 0.05 seconds and
        // comes back after 0.2, so about four are out at a time and the pool soon stops growing.
        for (Object& ball = Object::MakeTemplate("Ball");; co_await Seconds(0.05)) pool.Return(pool.Spawn(ball), 0.2f);
    }
    void Catch(float) {}
    DESCRIBE(Juggler, Component, Catch)
};
REGISTER_TYPE(Juggler);

TEST_F(Objects, LeaveTheHeapAloneInFramesThatMakeNothing) {
    Make<Juggler>();
    RunFrames(60);
    const AllocationCounter allocations;
    RunFrames(600);
    EXPECT_EQ(allocations.Count(), 0u);
}

}
