/*
 * Tests the static ObjectPool, which hands out plain objects of one type, and PrefabPool, a
 * component that deals out copies of a prefab, along with the manager that finds such pools and
 * reports their use. The prefab tests build a pool with CardPool::Make, deal and return copies and
 * run frames in between, because an ordinary return switches a copy off at a late step of the
 * frame and not at once.
 */
#include "core/pools/ObjectPool.h"
#include "core/pools/PrefabPoolManager.h"
#include "engine/device/Device.h"
#include "engine/ui/text/Font.h"
#include "support/AllocationCounter.h"
#include "support/CoreTest.h"
#include <thread>

using namespace Quovell;

TEST(ObjectPool, HandsOutTheLastReturnedAndIgnoresStrangers) {
    struct Call {
        int number = 0;
    };
    using Pool = ObjectPool<Call>;
    // Two objects for three spawns, so the pool has to grow for the third.
    Pool::InitialisePool(2);
    Call *first = Pool::Spawn(), *second = Pool::Spawn(), *third = Pool::Spawn(), stranger;
    first->number = 1;
    // One of these four returns counts: the repeated one, the foreign object and null are ignored,
    // so 3 used objects become 2.
    for (const Call* returned : {first, first, &stranger, static_cast<Call*>(nullptr)}) Pool::Despawn(returned);
    EXPECT_EQ(Pool::UsedObjectCount(), 2);

    const AllocationCounter allocations;
    EXPECT_EQ(Pool::Spawn()->number, 1);
    EXPECT_EQ(allocations.Count(), 0u);
    Pool::DespawnEntirePool();
    // The last object in is the first out. They were spawned in the order second, third, first, so
    // they come back reversed.
    for (const Call* next : {first, third, second}) EXPECT_EQ(Pool::Spawn(), next);
    Pool::DespawnEntirePool();
}

TEST(ObjectPool, GivesNoObjectToTwoThreads) {
    using Pool = ObjectPool<std::thread::id>;
    const auto work = [] {
        for (int i = 0; i < 20'000; ++i) {
            std::thread::id* mine = Pool::Spawn();
            // A free object holds the empty id. If two threads got the same object, one would find
            // the other's id here.
            ASSERT_EQ(std::exchange(*mine, std::this_thread::get_id()), std::thread::id());
            *mine = {};
            Pool::DespawnAndNullify(mine);
        }
    };
    {
        // The threads are joined at the end of this block, so the count below is read after their
        // last return.
        const std::jthread threads[] = {std::jthread(work), std::jthread(work), std::jthread(work)};
    }
    EXPECT_EQ(Pool::UsedObjectCount(), 0);
}

class Card : public Component {
    DESCRIBE(Card, Component)
};
REGISTER_TYPE(Card);

class CardPool : public PrefabPool<Card> {
public:
    // The object stays inactive until the fields are set, so the pool wakes with its type, prefab
    // and size in place. The count is also the GUID of the type: Make(10) is found under "10".
    static CardPool& Make(int count, bool grows = false) {
        Object& object = Object::Make("Cards");
        object.SetActive(false);
        CardPool& pool = object.Add<CardPool>();
        pool.m_objectPoolType = Asset::Make<PrefabPoolType>("Deck");
        pool.m_objectPoolType->SetGUID(std::to_string(count));
        pool.m_prefab = Object::MakeTemplate("Card").Add<Card>().GetObject();
        pool.m_initialObjectCount = count;
        pool.m_resizeWhenFull = grows;
        object.SetActive(true);
        return pool;
    }
    PooledPrefab<Card> Deal() { return SpawnInstance({1, 2, 3}, {1, 0, 0, 0}, Vector3(2), 3); }
    int Buckets() const { return InactiveObjects()->ChildCount(); }

    DESCRIBE(CardPool, PrefabPool<Card>)
};
REGISTER_TYPE(CardPool);

using PrefabPoolTest = CoreTest;

TEST_F(PrefabPoolTest, AReturnedCopyStaysUntilTheLateStep) {
    CardPool& pool = CardPool::Make(120);
    const PooledPrefab<Card> card = pool.Deal();
    const Object& object = card.instance->GetObject();
    // Copies are taken from the end: of 120, index 119 comes first, and 119 / 50 puts it under
    // parent 2.
    EXPECT_EQ(card.index, 119);
    EXPECT_EQ(object.Parent()->Name(), "Deck (Quovell.PrefabPoolType)_ActiveObjects_2");
    EXPECT_EQ(object.Position(), Vector3(1, 2, 3));
    EXPECT_EQ(object.LocalScale(), Vector3(6));

    pool.DespawnInstance(card);
    EXPECT_EQ(pool.Deal().instance, card.instance);
    pool.DespawnInstance(card);
    EXPECT_TRUE(object.Active());
    RunFrames(1);
    EXPECT_FALSE(object.Active());

    // This way of returning switches the copy off without waiting for a frame.
    pool.OnDestroyDespawnInstance(pool.Deal());
    EXPECT_FALSE(object.Active());
    EXPECT_EQ(pool.UsedObjects(), 0);
}

TEST_F(PrefabPoolTest, GrowsByBucketsOfFiftyOrFailsHarmlessly) {
    for (const auto& [count, buckets] : {std::pair(0, 1), {49, 1}, {50, 2}}) {
        CardPool& pool = CardPool::Make(count, true);
        // Deals one copy more than the pool began with. 49 grows to 50, which fit one bucket, and
        // 50 grows to 51, which need two.
        for (int i = 0; i <= count; ++i) EXPECT_TRUE(pool.Deal());
        EXPECT_EQ(pool.Buckets(), buckets);
    }
    CardPool& full = CardPool::Make(1);
    full.Deal();
    const PooledPrefab<Card> failed = full.Deal();
    full.DespawnInstance(failed);
    EXPECT_FALSE(failed);
    EXPECT_FALSE(full.HasFreeInstance());
}

TEST_F(PrefabPoolTest, TheManagerKnowsTheLivingPoolsWheneverItComes) {
    Device::developmentBuild.Set(true); // so that the report is drawn
    Font::SetDefault({});               // because the game's font would need the content package
    CardPool::Make(1).GetObject().DestroyNow();
    CardPool &pool = CardPool::Make(10), &twice = CardPool::Make(2);
    PrefabPoolManager& manager = Make<PrefabPoolManager>();
    manager.RegisterPool(twice);
    twice.GetObject().DestroyNow();

    // The lookup compares GUIDs and not addresses, so this second asset finds the pool as soon as
    // it bears the same GUID.
    auto& sameType = Asset::Make<PrefabPoolType>();
    EXPECT_FALSE(manager.GetPoolByType(sameType));
    sameType.SetGUID("10");
    EXPECT_EQ(manager.GetPoolByType(sameType).Get(), &pool);

    for (int i = 0; i < 3; ++i) pool.Deal();
    pool.MarkOverflow();
    manager.SetGUIEnabled(true);
    RunFrames(1);
    EXPECT_EQ(manager.UsageReport(), "Deck - Cards - 3/10 - 30% - MaxUsed 3 [Overflowed]\n");
    // The manager goes first, so the pool has to cope with ending without it.
    manager.GetObject().DestroyNow();
    pool.GetObject().DestroyNow();
}
