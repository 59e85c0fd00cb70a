/*
 * Sends batches of keyed entries to a holder and checks which of its payloads and lists change. A
 * reader turns an entry into a key and data, and the holder hands the data to the payload with
 * that identifier. Payloads for messages and for JSON form separate families, and a batch touches
 * only its own. While the holder says it is not safe to update, a batch waits for a later frame.
 */
#include "core/json/JSONSerializer.h"
#include "core/payloads/PayloadJSON.h"
#include "core/payloads/PayloadPopulator.h"
#include "support/CoreTest.h"

namespace {

using testing::ElementsAre, testing::Field, testing::IsEmpty, testing::SizeIs;

struct Message {
    std::string identifier;
    int number;
};
struct MessageReader : IPayloadReader<Message, const Message&> {
    std::optional<Entry> GetKeyValueFromData(const Message& message) const override {
        return Entry{message.identifier, message};
    }
};
template <char name> struct Section : IPayload<const Message&> {
    std::string GetIdentifier() const override { return {name}; }
    void UpdateData(const Message& message) override {
        // Throwing before the assignment lets a test see how the holder treats an entry that fails
        // halfway through a batch.
        if (message.number < 0) throw std::runtime_error("negative");
        number = message.number;
    }
    int number = 0;
};
struct Greeting : PayloadJSON {
    std::string GetIdentifier() const override { return "greeting"; }
    void UpdateData(const IJsonObject* data) override {
        // Casting to a reference throws if the data is no JSON object, where a pointer cast would
        // give null.
        const auto& object = dynamic_cast<const JSONHashtable&>(*data);
        TryGetBool(object, "shown", shown);
        TryGetStringArray(object, "words", words);
    }
    bool shown = true;
    std::vector<std::string> words{"default"};
};

struct Holder : PayloadPopulator {
    // revive and twin share the identifier "r"; only revive, registered first, receives the entry.
    Holder() { AddPayloads(revive, twin, zones, promos, greetings); }
    bool IsSafePointToUpdateProperties() const override { return isSafe; }

    bool isSafe = true;
    Section<'r'> revive, twin;
    std::vector<Section<'z'>> zones;
    std::vector<std::shared_ptr<Section<'p'>>> promos;
    std::vector<Greeting> greetings;
};

class Payloads : public CoreTest {
protected:
    void Send(std::vector<Message> batch, std::string name = "done") {
        m_holder->UpdateProperties(std::move(batch), MessageReader(), [this, name] { m_completed.push_back(name); });
    }
    void SendJson(std::string_view json) {
        m_holder->UpdateProperties(PayloadReaderJSON::ItemsOf(*JSONSerializer::DecodeObject(json)),
                                   PayloadReaderJSON());
    }
    static auto Is(int number) { return Field(&Section<'z'>::number, number); }

    // Held in an optional so that a test can destroy the holder and put a new one in its place.
    std::optional<Holder> m_holder{std::in_place};
    std::vector<std::string> m_completed;
};

TEST_F(Payloads, ABatchRefillsTheListsOfItsOwnFamilyAtOnce) {
    SendJson(R"({"greeting":{}, "r":{}})");
    Send({{"z", 1}, {"p", 1}});
    // The new batch replaces the contents of its family's lists: zones becomes 2 and 3, and promos
    // is emptied although no entry names it. The greeting from the JSON batch stays, and the
    // unknown key is ignored.
    Send({{"z", 2}, {"r", 5}, {"unknown", 1}, {"greeting", 1}, {"z", 3}});
    EXPECT_THAT(m_completed, SizeIs(2));
    EXPECT_THAT(m_holder->zones, ElementsAre(Is(2), Is(3)));
    EXPECT_THAT(m_holder->promos, IsEmpty());
    EXPECT_THAT(m_holder->greetings, SizeIs(1));
    EXPECT_EQ(m_holder->revive.number, 5);
    EXPECT_EQ(m_holder->twin.number, 0);

    m_holder->UpdateProperty({"z", 4}, MessageReader());
    EXPECT_THAT(m_holder->zones, SizeIs(3));
    // The last argument empties the list first; without it, as above, the entry is appended to the
    // two already there.
    m_holder->UpdateProperty({"z", 5}, MessageReader(), {}, true);
    EXPECT_THAT(m_holder->zones, ElementsAre(Is(5)));
}

TEST_F(Payloads, OnlyTheLastWaitingBatchOfAFamilyCounts) {
    m_holder->isSafe = false;
    Send({{"r", 1}}, "first");
    SendJson(R"({"greeting":{"words":["hello"], "shown":"yes"}})");
    // This replaces the waiting batch "first", whose entry and callback are both dropped. The JSON
    // batch waits separately and survives.
    Send({{"z", 2}}, "second");
    // Decoding another tree while the JSON batch waits shows whether that batch still owns its
    // words.
    const JSONTree<> reusesTheNodes = JSONSerializer::Decode(R"({"a":{"b":["other", "texts"]}})");
    RunFrames(3);
    EXPECT_THAT(m_holder->zones, IsEmpty());

    m_holder->isSafe = true;
    RunFrames(1);
    EXPECT_THAT(m_completed, ElementsAre("second"));
    EXPECT_EQ(m_holder->revive.number, 0);
    EXPECT_THAT(m_holder->greetings.at(0).words, ElementsAre("hello"));
    EXPECT_TRUE(m_holder->greetings[0].shown);
}

TEST_F(Payloads, ABadEntryIsLeftOut) {
    const ExpectedErrors errors;
    // The entry that throws leaves no element behind; the entries after it are applied and the
    // batch still completes.
    Send({{"z", -1}, {"z", 2}, {"r", 3}});
    EXPECT_THAT(errors.Texts(), testing::Contains(testing::HasSubstr("negative")));
    EXPECT_THAT(m_holder->zones, ElementsAre(Is(2)));
    EXPECT_EQ(m_holder->revive.number, 3);
    EXPECT_THAT(m_completed, SizeIs(1));

    SendJson(R"({"greeting":{"words":["a", 1, "b"]}})");
    EXPECT_THAT(m_holder->greetings.at(0).words, ElementsAre("a", "b"));
    EXPECT_THAT(errors.Texts().back(), testing::HasSubstr("Failed to convert JSONLong to a string entry"));
}

TEST_F(Payloads, AWaitingBatchGoesWithItsHolder) {
    // An empty batch completes at once, and its callback closes the holder and sends a batch that
    // has to wait. Replacing the holder must discard that batch, even though the new holder is
    // safe to update.
    m_holder->UpdateProperties({}, MessageReader(), [this] {
        m_holder->isSafe = false;
        Send({{"r", 1}});
    });
    m_holder.emplace();
    RunFrames(2);
    EXPECT_THAT(m_completed, IsEmpty());
}

}
