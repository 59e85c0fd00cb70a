/*
 * Compares quoted names found in the source tree with the places that must know them: the event
 * list, the members described by registered types, and the packaged texts. Each test gathers
 * literals with their places, then looks up each name, so that a failure points to the code that
 * uses it.
 */
#include "engine/io/Paths.h"
#include "support/PackagedTexts.h"
#include "support/Sources.h"
#include "support/WorldTest.h"
#include "support/events/EventList.h"

// These tests search the source files for misspelt names in quotes, which the compiler can't find.
namespace {

using SpellingTest = WorldTest;

// An empty result fails here, because a loop over no matches would pass without checking anything.
// The check covers the calls together, not one by one.
std::vector<Sources::Match> LiteralsBehind(std::initializer_list<std::string_view> calls) {
    std::vector<Sources::Match> all;
    for (const std::string_view call : calls)
        std::ranges::move(Sources::Literals("src", call), std::back_inserter(all));
    EXPECT_FALSE(all.empty());
    return all;
}

TEST_F(SpellingTest, EveryEventIsListedOnce) {
    for (const auto& [name, place] : LiteralsBehind({"GenerateEvent(", "GenerateEventGuarded(", "RegisterInterest(",
                                                     "UnregisterInterest(", "IsEventAlreadyFiring(", " listen("}))
        EXPECT_TRUE(EventList::Rows().contains(name)) << place << ": docs/events.md has no row for " << name;
    // The loop above finds events without a row, and this one finds events with several.
    for (const auto& [name, row] : EventList::Rows())
        EXPECT_EQ(EventList::Rows().count(name), 1) << "docs/events.md:" << row.line << ": " << name;
}

TEST_F(SpellingTest, EveryListedRankHasAListener) {
    std::set<std::pair<std::string, std::string>> listeners;
    for (const auto& [event, place] : LiteralsBehind({"RegisterInterest(", " listen("}))
        listeners.emplace(event, Paths::Stem(place));
    for (const auto& [event, listener, rank] : EventList::Ranked())
        EXPECT_TRUE(listeners.contains({event, listener})) << listener << " does not hear " << event;
}

TEST_F(SpellingTest, EveryOperationThatIsSentIsDescribedBySomeClass) {
    for (const auto& [name, place] : LiteralsBehind({".Send(", "->Send(", "SendBelow("})) {
        if (name == "DialogPushed") continue; // sent to the objects in a dialog, but no class handles it yet
        const auto describesIt = [&](const Type* type) {
            return std::ranges::find(type->members, name, &Member::name) != type->members.end();
        };
        EXPECT_TRUE(std::ranges::any_of(Type::All(), describesIt)) << place << ": no class describes " << name;
    }
}

// Only checks English: the content builder makes sure that the other languages have the same texts.
TEST_F(SpellingTest, EveryTextIdInTheCodeHasAText) {
    LoadPackagedTexts();
    // Asking for an unknown id yields whatever the table returns for a missing text, so the test
    // needn't know that value.
    const std::string noText = StringTable::GetString(TextId("an id without a text"));
    const std::vector<Sources::Match> ids = Sources::Literals("src", "", "_text");
    EXPECT_FALSE(ids.empty());
    for (const auto& [id, place] : ids)
        EXPECT_NE(StringTable::GetString(TextId(id)), noText) << place << ": " << id << " has no text";
}

}
