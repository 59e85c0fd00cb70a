/*
 * Checks that an event stays consistent when its listeners change it in the middle of a raise.
 * Listeners append their letter to a shared string, so the string shows who was called and in what
 * order. One listener can carry a one-time action, which removes, adds, clears, raises again or
 * throws while the event is being raised. A second raise then shows which listeners the event has
 * kept.
 */
#include "core/events/FastAction.h"
#include "support/AllocationCounter.h"
#include <gmock/gmock.h>

namespace {

struct Listener : Tracked {
    Listener(char letter, std::string& heard) : letter(letter), heard(heard) {}
    void Hear() {
        heard += letter;
        // The action is taken out before it runs, so a nested raise that reaches this listener
        // does not start it again.
        if (once) std::exchange(once, nullptr)();
    }
    Callback<void()> Ear() { return Bind<&Listener::Hear>(this); }

    char letter;
    std::string& heard;
    std::function<void()> once;
};

struct Three {
    Three() {
        for (Listener* listener : {&a, &b, c.get()}) event += listener->Ear();
    }

    // Declared before the listeners, which take a reference to it when they are constructed.
    std::string heard;
    // The event does not contain d at first; the cases add it.
    Listener a{'a', heard}, b{'b', heard}, d{'d', heard};
    std::unique_ptr<Listener> c = std::make_unique<Listener>('c', heard);
    FastAction<> event;
};

TEST(FastAction, SurvivesWhatItsSecondListenerDoesInTheFirstOfTwoRaises) {
    const struct {
        // Letters before the bar come from the first raise, those after it from the second. In the
        // first case c is removed but still heard in the raise under way, while a destroyed c is
        // skipped at once.
        const char* heard;
        void (*meddle)(Three&);
    } cases[] = {
        {"abc|ab", [](Three& t) { t.event -= t.c->Ear(); }},
        {"abc|abcd", [](Three& t) { t.event += t.d.Ear(); }},
        {"ab|ab", [](Three& t) { t.c.reset(); }},
        {"abc|acb", [](Three& t) { t.event -= t.b.Ear(), t.event += t.b.Ear(); }},
        {"abc|abc", [](Three& t) { t.event -= t.d.Ear(), t.event += t.d.Ear(); }},
        {"abc|d", [](Three& t) { t.event -= t.d.Ear(), t.event.Clear(), t.event += t.d.Ear(); }},
        {"ababcc|bc", [](Three& t) { t.event -= t.a.Ear(), t.event.Invoke(); }},
        {"ab!|bcd", [](Three& t) { t.event -= t.a.Ear(), t.event += t.d.Ear(), throw std::runtime_error("no"); }},
        {"abc|abcdd",
         [](Three& t) {
             // The check for uniqueness looks at the entries from before the raise: a is among
             // them and is not added again, while d is not, so both its additions count.
             for (Listener* listener : {&t.d, &t.d, &t.a}) t.event += FastAction<>::UniqueAction{listener->Ear()};
         }},
        {"abc|", [](Three& t) { t.event.Clear(); }},
    };
    for (const auto& [heard, meddle] : cases) {
        Three three;
        three.b.once = [&] { meddle(three); };
        try {
            three.event.Invoke();
        } catch (const std::runtime_error&) {
            // Marks that the exception reached the caller. The changes made before the throw must
            // still hold in the second raise.
            three.heard += '!';
        }
        three.heard += '|';
        three.event.Invoke();
        EXPECT_EQ(three.heard, heard);
    }
}

TEST(FastAction, RemovesOneEntryAtATimeAndIgnoresAnEmptyListener) {
    Three three;
    three.event += three.a.Ear();
    // The list was a, b, c, a; the first a is removed, which leaves b, c, a.
    three.event -= three.a.Ear();
    three.event += nullptr;
    three.event -= nullptr;
    EXPECT_EQ(three.event.GetInvocationListCount(), 3);

    const AllocationCounter allocations;
    three.event.Invoke();
    EXPECT_EQ(allocations.Count(), 0u);
    EXPECT_EQ(three.heard, "bca");
}

TEST(FastAction, CallsALambdaUntilItIsRemovedOrItsOwnerGoes) {
    FastAction<int, int> event;
    int sum = 0;
    auto owner = std::make_unique<Tracked>();
    const ListenerToken first = event.Add(*owner, [&](int a, int) { sum += a; });
    event.Add(*owner, [&](int, int b) { sum += b; });
    event.Invoke(1, 10);
    event.Remove(first);
    event.Invoke(1, 10);
    owner.reset();
    event.Invoke(1, 10);
    // The first raise adds 1 + 10, the second 10 from the remaining lambda, and the third nothing,
    // since the owner is gone.
    EXPECT_EQ(sum, 21);
    EXPECT_TRUE(event.Empty());
}

}
