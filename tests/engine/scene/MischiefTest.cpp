/*
 * Runs thousands of frames of random creation, moving, switching and destruction, and checks that
 * the hooks of a component still come in pairs and in order. The hooks call Prank, which may act
 * on the component itself or on another one, and so can set off further hooks before it returns.
 * The shared Playground holds the seeded generator, the known components and the counters. The
 * test renews the allowance of actions in each frame and compares the counters after the quit.
 */
#include "engine/scene/SpawnPool.h"
#include "support/WorldTest.h"

using namespace engine;

namespace {

class Imp;

struct Playground {
    RandomGenerator chance{0};
    std::vector<Ref<Imp>> imps;
    Ref<Object> source;
    Ref<SpawnPool> pool;
    Listeners<> bell;
    int pranksLeft = 0; // limits the random actions in a frame, because an action can cause more of them
    int created = 0, destroyed = 0, guards = 0;
    int lastUpdateFrame = 0, lastUpdated = 0, lastLateFrame = 0;
};

// In every hook, creates, moves, switches or destroys itself and others at random, and checks the order of its hooks.
class Imp : public Component, public Pooled {
public:
    void Prank() {
        Playground& ground = Shared<Playground>();
        if (ground.pranksLeft <= 0 || ground.chance.Next(3) != 0) return;
        --ground.pranksLeft;
        const auto anybody = [&] { return ground.imps[ground.chance.Next(int(ground.imps.size()))]; };
        const Ref<Imp> victim = ground.chance.Next(3) == 0 ? Ref(this) : anybody(), other = anybody();
        // An entry in `imps` turns null when its component goes, and is erased between frames, so
        // a draw can miss.
        if (!victim || !other) return;
        Object &object = victim->GetObject(), &elsewhere = other->GetObject();
        // Above 150 known imps nothing new is made here, which keeps the world from growing
        // without end.
        const bool crowded = ground.imps.size() > 150;
        switch (ground.chance.Next(20)) {
        case 0: return object.Destroy();
        case 1: return object.DestroyNow();
        case 2: return victim->Remove();
        case 3: return victim->RemoveNow();
        case 4: return object.SetActive(false);
        case 5:
        case 6: return object.SetActive(true);
        case 7: return victim->SetEnabled(!victim->Enabled());
        // An object cannot go below its own descendant, so in that case it becomes a root instead.
        case 8: return elsewhere.IsBelow(object) ? object.SetParent({}) : object.SetParent(elsewhere);
        case 9: return object.SetSiblingIndex(ground.chance.Next(3));
        case 10: return object.DetachChildren();
        case 11: return object.SendBelow("Prank");
        case 12: return ground.bell();
        case 13: return ground.pool->Return(object);
        // The routine runs on `other` but is started by `victim`, so either can go while it waits.
        case 14: return victim->StopRoutines();
        case 15: return object.Active() && victim->Active() ? void(victim->StartRoutine(other->Fidget())) : void();
        case 16: return crowded ? void() : void(ground.pool->Spawn(ground.source));
        case 17: return crowded ? void() : void(object.Add<Imp>());
        default: return crowded ? void() : void(ground.source->Copy(elsewhere));
        }
    }

private:
    void OnCreate() override {
        Playground& ground = Shared<Playground>();
        // The birth number rises with each creation and is 0 until then; a second OnCreate would
        // find it set.
        EXPECT_EQ(std::exchange(m_birth, ++ground.created), 0);
        // Must come before Prank, which picks from this list and would otherwise draw from an
        // empty one at first.
        ground.imps.push_back(this);
        ground.bell.Add(Bind<&Imp::Prank>(this));
        Prank();
    }
    void OnEnable() override {
        EXPECT_TRUE(m_birth && !m_gone && Active());
        EXPECT_FALSE(std::exchange(m_on, true));
        Prank();
    }
    void OnStart() override {
        EXPECT_FALSE(std::exchange(m_begun, true));
        Prank();
    }
    void OnUpdate() override {
        Playground& ground = Shared<Playground>();
        EXPECT_TRUE(m_on && m_begun && GetObject().Active());
        EXPECT_LT(ground.lastLateFrame, Clock::Frame());
        // If another update ran in this frame, it must have been that of an older component.
        if (std::exchange(ground.lastUpdateFrame, Clock::Frame()) == Clock::Frame())
            EXPECT_LT(ground.lastUpdated, m_birth);
        ground.lastUpdated = m_birth;
        Prank();
    }
    void OnLateUpdate() override {
        EXPECT_TRUE(m_on && m_begun);
        Shared<Playground>().lastLateFrame = Clock::Frame();
        Prank();
    }
    void OnDisable() override {
        EXPECT_TRUE(std::exchange(m_on, false));
        Prank();
    }
    void OnDestroy() override {
        EXPECT_TRUE(m_birth && !m_on && Ref(this));
        EXPECT_FALSE(std::exchange(m_gone, true));
        ++Shared<Playground>().destroyed;
        Prank();
    }
    void OnSpawned() override { Prank(); }
    void OnDespawned() override { Prank(); }

    Routine Fidget() {
        ++Shared<Playground>().guards;
        // The guard's action runs when the routine finishes or is destroyed while it waits, so
        // `guards` returns to 0 if no routine leaks.
        const Finally guard([this] {
            --Shared<Playground>().guards;
            Prank();
        });
        for (const Wait wait : {NextFrame(), EndOfFrame(), FixedStep(), Seconds(0.1)}) {
            Prank();
            co_await wait;
        }
    }

    int m_birth = 0;
    bool m_on = false, m_begun = false, m_gone = false;
    DESCRIBE(Imp, Component, Prank)
};
REGISTER_TYPE(Imp);

using Mischief = WorldTest;

TEST_F(Mischief, LeavesHooksInPairsAndStepsInOrder) {
    Playground& ground = Shared<Playground>();
    ground.source = Object::MakeTemplate("Imp").Add<Imp>().GetObject();
    Object::Make("Tail", ground.source).Add<Imp>();
    ground.pool = SpawnPool::FindOrMake("Imps");
    ground.pool->AddSubPool({.source = ground.source, .limited = true, .limit = 8, .reuseOldest = true});

    for (int frame = 0; frame < 5000 && !HasFailure(); ++frame) {
        // Without an allowance, the copy below runs its hooks with no random actions. The null
        // entries must go before Active is called on the rest.
        ground.pranksLeft = 0;
        std::erase(ground.imps, nullptr);
        if (std::ranges::count_if(ground.imps, &Imp::Active) < 10) ground.source->Copy();
        ground.pranksLeft = ground.chance.Next(60);
        RunFrames(1);
    }
    ground.pranksLeft = 0;
    World::RequestQuit();
    RunFrames(1);
    EXPECT_GT(ground.created, 5000);
    EXPECT_EQ(ground.destroyed, ground.created);
    EXPECT_EQ(ground.guards, 0);
}

}
