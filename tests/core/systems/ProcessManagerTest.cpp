#include "core/systems/ProcessManager.h"
#include "support/AllocationCounter.h"
#include "support/WorldTest.h"

using testing::ElementsAre, testing::SizeIs, testing::StrEq, testing::ThrowsMessage;

namespace Tried {

struct Story : Tracked {
    std::string text;
};
void Tell(std::string_view words) { Shared<Story>().text += words; }

struct IShop {
    virtual ~IShop() = default;
};

struct Server : PlainSystem {
    Server() { ProcessManager::SubscribeToAction(this, SystemAction::Update, Bind<&Server::Update>(this)); }
    void Update() {
        Tell(letter);
        if (also) also();
    }

    std::string letter = "s";
    std::function<void()> also;
};

struct Shop : PlainSystem, IShop {};

class ProcessManagerTest : public WorldTest {
protected:
    Story& m_story = Shared<Story>();
};

TEST_F(ProcessManagerTest, AnEarlyHandleBindsToEachSystemThatComesAndRunsItsQueueOnce) {
    const SystemRef<Server> handle;
    handle.OnSystemStartup() += [](Server&) { Tell("up "); };
    handle.OnSystemShutdown() += [](Server&) { Tell("down "); };
    handle.InvokeOnValid([](Server&) { Tell("1 "); });
    handle.InvokeOnValid(m_story, [](Server&) { Tell("2 "); });
    const Ref<Running> waiting = StartRoutine(m_story, handle.WaitOnSystem());
    EXPECT_THAT([&] { handle.Get(); }, ThrowsMessage<std::logic_error>(StrEq("System 'Tried.Server' is null")));
    RunFrames(1);
    EXPECT_TRUE(waiting);

    ProcessManager::RegisterSystem<Server>();
    const Ref<Server> first = handle.Get();
    ProcessManager::RegisterSystem(first);
    RunFrames(1);
    EXPECT_FALSE(waiting);
    ProcessManager::UnregisterSystem<Server>();
    EXPECT_TRUE(handle.IsNull());
    EXPECT_FALSE(ProcessManager::GetSystemSafe<Server>());
    EXPECT_TRUE(first) << "hooks that run later may still use it";

    EXPECT_EQ(ProcessManager::GetSystemAutoCreate<Server>(), handle.Get());
    EXPECT_NE(handle.Get(), first);
    EXPECT_EQ(m_story.text, "up 1 2 down up ");
    Restart();
    EXPECT_FALSE(first);
}

TEST_F(ProcessManagerTest, AFailingListenerOrActionCutsNobodyOff) {
    const SystemRef<Server> handle;
    handle.OnSystemStartup() += [](Server&) { throw std::runtime_error("listener"); };
    handle.InvokeOnValid([](Server&) { throw std::runtime_error("action"); });
    handle.InvokeOnValid([](Server&) { Tell("action "); });
    ProcessManager::GetSystemRef("Tried.Server").OnSystemStartup() += [](ISystem&) { Tell("untyped first "); };

    const ExpectedErrors errors;
    ProcessManager::RegisterSystem<Server>();
    EXPECT_THAT(errors.Texts(), ElementsAre("listener", "action"));
    EXPECT_EQ(m_story.text, "untyped first action ");
}

TEST_F(ProcessManagerTest, ASystemThatIsTurnedAwayGetsNoUpdates) {
    ProcessManager::RegisterSystem<Server>();
    const Ref<Server> first = ProcessManager::GetSystem<Server>();
    EXPECT_THROW(ProcessManager::RegisterSystem<Server>(), std::logic_error);
    EXPECT_EQ(ProcessManager::RegisterSystem<Server>({}, false, true).Get<Server>(), first);
    ProcessManager::ProcessSystemAction(SystemAction::Update);
    EXPECT_EQ(m_story.text, "s");

    ProcessManager::RegisterSystem<Server>({}, true);
    EXPECT_NE(ProcessManager::GetSystem<Server>(), first);
}

TEST_F(ProcessManagerTest, ABroadcastReachesAllWhoWereSubscribedWhateverTheyDo) {
    Server a, b, c;
    a.letter = "a", b.letter = "b", c.letter = "c";
    ProcessManager::RegisterSystem(c);
    ProcessManager::SubscribeToAction(c, SystemAction::Shutdown, [](const Value& context) { Tell(context.ToText()); });
    a.also = [] { throw std::runtime_error("always"); };
    b.also = [&] {
        ProcessManager::ProcessSystemAction(SystemAction::Shutdown, 7);
        ProcessManager::UnregisterSystem(&c);
    };
    {
        const ExpectedErrors errors;
        for (int i = 0; i < 2; ++i) ProcessManager::ProcessSystemAction(SystemAction::Update);
        EXPECT_THAT(errors.Texts(), SizeIs(2));
    }
    EXPECT_EQ(m_story.text, "ab7cab");

    EXPECT_TRUE(ProcessManager::UnsubscribeFromAction(&b, SystemAction::Update));
    EXPECT_FALSE(ProcessManager::UnsubscribeFromAction(&b, SystemAction::Update));
    a.also = nullptr;
    ProcessManager::ProcessSystemAction(SystemAction::Update);
    const AllocationCounter allocations;
    ProcessManager::ProcessSystemAction(SystemAction::Update);
    EXPECT_EQ(allocations.Count(), 0u);
}

TEST_F(ProcessManagerTest, FindsSystemsByNameClassAndInterface) {
    const auto neverBound = ProcessManager::GetSystemRef<Shop>("second", false);
    ProcessManager::RegisterSystem<Shop>();
    ProcessManager::RegisterSystem<Server>("odd");
    ProcessManager::RegisterSystem<Shop>("second");
    EXPECT_TRUE(neverBound.IsNull());
    EXPECT_THAT(ProcessManager::GetSystemsOfType<IShop>(),
                ElementsAre(ProcessManager::GetSystem<Shop>(), ProcessManager::GetSystem<Shop>("second")));
    EXPECT_EQ(ProcessManager::GetSystemRefOfType<Server>()->SystemName(), "odd");

    Ref<Shop> shop;
    EXPECT_FALSE(ProcessManager::GetSystem<Shop>("odd"));
    EXPECT_FALSE(ProcessManager::GetSystemRef<Shop>("odd").TryGet(shop));
    ProcessManager::RegisterSystem<Server>("odd", /*canReplace=*/true);
    EXPECT_TRUE(ProcessManager::GetSystemRef<Shop>("odd").TryGet(shop));
    EXPECT_FALSE(shop);

    int visited = 0;
    ProcessManager::ForEachSystem([&](auto, auto&) { ProcessManager::GetSystemRef(std::to_string(++visited)); });
    EXPECT_EQ(visited, 3);

    ProcessManager::ForceReset();
    EXPECT_THROW(ProcessManager::GetSystem<Shop>(), std::logic_error);
    ProcessManager::RegisterSystem<Shop>();
    EXPECT_TRUE(ProcessManager::GetSystem<Shop>());
}

}
