/*
 * Checks the order in which listeners are told that the game data is loaded. Roots, registered by
 * type with the types they come after, are served first, and plain listeners follow. The fixture
 * signs them on in a mixed order, and Load passes one string through all the handlers, so that the
 * result spells out the order.
 */
#include "common/events/LoadEvent.h"
#include "support/CoreTest.h"
#include "support/EventLog.h"

namespace {

struct Reader : Tracked {
    explicit Reader(std::string name) : name(std::move(name)) {}
    void Listen() { LoadEvent::RegisterInterest(this, &Reader::Event_OnGameDataLoaded); }
    void Event_OnGameDataLoaded(std::string& order) {
        order += name + " ";
        if (also) also();
    }

    std::string name;
    std::function<void()> also;
};

// Dependencies are named by type, so each root needs a type of its own even though nothing is
// added.
struct Stats : Reader {
    using Reader::Reader;
};
struct Records : Reader {
    using Reader::Reader;
};
struct Shop : Reader {
    using Reader::Reader;
};
struct Heroes : Reader {
    using Reader::Reader;
};

class LoadEventTest : public CoreTest {
protected:
    LoadEventTest() {
        m_menu.Listen();
        ListenFirst(m_records);
        ListenFirst(m_stats);
        // Shop and Heroes have yet to sign on. Signing on m_stats again below does not count
        // twice.
        EXPECT_EQ(LoadEvent::DependencyRootsLeftToStart(), 2);
        ListenFirst(m_stats);
        EXPECT_EQ(LoadEvent::DependencyRootsLeftToStart(), 2);
        ListenFirst(m_shop, After<Records>());
        m_dialog.Listen();
        ListenFirst(m_heroes, After<Shop, Records>());
    }
    template <class Root, class... Earlier> static void ListenFirst(Root& root, After<Earlier...> after = {}) {
        LoadEvent::RegisterRoot(&root, &Reader::Event_OnGameDataLoaded, after);
    }
    static std::string Load() {
        std::string order;
        LoadEvent::GenerateEvent(order);
        return order;
    }

    Stats m_stats{"stats"};
    Records m_records{"records"};
    Shop m_shop{"shop"};
    Heroes m_heroes{"heroes"};
    Reader m_menu{"menu"}, m_dialog{"dialog"}, m_late{"late"};
};

TEST_F(LoadEventTest, ServesRootsAfterWhatTheyNeedAndThenTheRest) {
    const EventLog log;
    EXPECT_EQ(LoadEvent::DependencyRootsLeftToStart(), 0);
    for (int i = 0; i < 2; ++i) EXPECT_EQ(Load(), "stats records shop heroes menu dialog ");
    EXPECT_EQ(log.Count("OnGameDataLoaded"), 2);
    EXPECT_EQ(LoadEvent::DebugList(), " - Stats - Records - Shop - Heroes - Reader - Reader");

    // Heroes needs Shop, so it is left out with an error, while the others are still served.
    LoadEvent::UnregisterInterest(&m_shop);
    const ExpectedErrors errors;
    EXPECT_EQ(Load(), "stats records menu dialog ");
    EXPECT_THAT(errors.Texts(), testing::ElementsAre(testing::HasSubstr("Heroes")));
    EXPECT_EQ(LoadEvent::DependencyRootsLeftToStart(), 0);
}

TEST_F(LoadEventTest, NobodyMissesTheSaveBecauseOfWhatAnotherDoes) {
    // The exception is logged, and even Shop, which comes after Records, still gets its turn.
    m_records.also = [] { throw std::runtime_error("damaged"); };
    // A plain listener added during the load is served in the same round, while the dialog,
    // removed by the menu before its turn, is not.
    m_shop.also = [this] { m_late.Listen(); };
    m_menu.also = [this] { LoadEvent::UnregisterInterest(&m_dialog); };
    const ExpectedErrors errors;
    EXPECT_EQ(Load(), "stats records shop heroes menu late ");
    EXPECT_THAT(errors.Texts(), testing::ElementsAre("damaged"));
}

}
