/*
 * Checks a pool that lends messages again and a dispatcher that finds the listeners by a packet's
 * id. The listeners write into one list, so it also shows that a packet raises no second event.
 */
#include "spare/common/messages/MessageDispatcher.h"
#include "common/messages/schema/FeatureMessages.h"
#include "spare/common/messages/MessagePool.h"
#include "support/Hex.h"
#include "support/WorldTest.h"

using namespace GameServerAPI;
using MessageDispatcherTest = WorldTest;

TEST(MessagePools, APoolLendsTwentyAndResetsThem) {
    MessagePool<GameDataNewsfeed> pool;
    std::vector<std::shared_ptr<GameDataNewsfeed>> lent;
    for (int i = 0; i < 21; ++i) lent.emplace_back(pool.PoolAcquire())->enabled = true;
    // The twenty-first message can be used like the others but is not counted as acquired.
    EXPECT_EQ(pool.PoolNumAcquired(), 20);
    const GameDataNewsfeed* first = lent[0].get();
    lent.clear();
    // After all are given back, the first message is lent again, with enabled back to false.
    EXPECT_EQ(pool.PoolAcquire().get(), first);
    EXPECT_FALSE(first->enabled);
}

TEST_F(MessageDispatcherTest, TellsEachPacketToItsListeners) {
    const Object& owner = Object::Make("Listener");
    std::vector<std::string> heard;
    MessageDispatcher dispatcher;
    dispatcher.On<GameDataNewsfeed>().Add(
        owner, [&](const AnyMessage& message) { heard.push_back(ToText(message.As<GameDataNewsfeed>()->enabled)); });
    dispatcher.onUnknownPacket.Add(owner, [&](auto...) { heard.push_back("unknown"); });
    dispatcher.onUnhandledPacket.Add(owner, [&](auto...) { heard.push_back("unhandled"); });
    dispatcher.onDispatchError.Add(owner, [&](auto...) { heard.push_back("error"); });
    // The four packets take four paths: read and heard, unknown id 5, known id without a listener,
    // and content that ends in an error.
    dispatcher.Dispatch(GameDataNewsfeed::s_type.Id(), FromHex("00"));
    dispatcher.Dispatch(5, "");
    dispatcher.Dispatch(GameDataBosses::s_type.Id(), "");
    dispatcher.Dispatch(GameDataNewsfeed::s_type.Id(), FromHex("80"));
    EXPECT_THAT(heard, testing::ElementsAre("True", "unknown", "unhandled", "error"));
}
