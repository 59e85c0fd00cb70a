#include "common/events/LoadEvent.h"
#include "support/EventLog.h"
#include "support/WorldTest.h"

namespace {

using Dependency = LoadEvent::Dependency;

struct Reader : Tracked {
    explicit Reader(std::string name) : name(std::move(name)) {}
    void Listen(Dependency on = Dependency::None, std::initializer_list<Dependency> more = {}) {
        LoadEvent::RegisterInterest(this, &Reader::Event_OnGameDataLoaded, on, more);
    }
    void Event_OnGameDataLoaded(std::string& order) {
        order += name + " ";
        if (also) also();
    }

    std::string name;
    std::function<void()> also;
};

struct CharacterSaveDataManager : Reader {
    using Reader::Reader;
};
struct PlayerStats : Reader {
    using Reader::Reader;
};
struct StoreContent : Reader {
    using Reader::Reader;
};
struct CharacterState : Reader {
    using Reader::Reader;
};
struct PowerUpsInventory : Reader {
    using Reader::Reader;
};

class LoadEventTest : public WorldTest {
protected:
    LoadEventTest() {
        m_menu.Listen(Dependency::PlayerStats);
        m_saves.Listen();
        m_stats.Listen();
        m_stats.Listen();
        m_store.Listen(Dependency::CharacterSaveDataManager);
        m_dialog.Listen();
        m_state.Listen(Dependency::StoreContent, {Dependency::CharacterSaveDataManager});
        m_powerUps.Listen(Dependency::CharacterState);
    }
    static std::string Load() {
        std::string order;
        LoadEvent::GenerateEvent(order);
        return order;
    }

    CharacterSaveDataManager m_saves{"saves"};
    PlayerStats m_stats{"stats"};
    StoreContent m_store{"store"};
    CharacterState m_state{"state"};
    PowerUpsInventory m_powerUps{"powerUps"};
    Reader m_menu{"menu"}, m_dialog{"dialog"}, m_late{"late"};
};

TEST_F(LoadEventTest, ServesRootsAfterWhatTheyNeedAndThenTheRest) {
    const EventLog log;
    EXPECT_EQ(LoadEvent::DependencyRootsLeftToStart(), 4);
    for (int i = 0; i < 2; ++i) EXPECT_EQ(Load(), "stats saves store state powerUps menu dialog ");
    EXPECT_EQ(log.Count("OnGameDataLoaded"), 2);
    EXPECT_EQ(LoadEvent::DebugList(), " - PlayerStats - CharacterSaveDataManager - StoreContent - CharacterState"
                                      " - PowerUpsInventory - Reader - Reader");

    LoadEvent::UnregisterInterest(&m_store);
    EXPECT_EQ(Load(), "stats saves menu dialog ");
    EXPECT_EQ(LoadEvent::GetPendingList(), "CharacterState PowerUpsInventory ");
    EXPECT_EQ(LoadEvent::DependencyRootsLeftToStart(), 4);
}

TEST_F(LoadEventTest, NobodyMissesTheSaveBecauseOfWhatAnotherDoes) {
    m_saves.also = [] { throw std::runtime_error("damaged"); };
    m_store.also = [this] { m_late.Listen(); };
    m_menu.also = [this] { LoadEvent::UnregisterInterest(&m_dialog); };
    const ExpectedErrors errors;
    EXPECT_EQ(Load(), "stats saves store state powerUps menu late ");
    EXPECT_THAT(errors.Texts(), testing::ElementsAre("damaged"));
}

}
