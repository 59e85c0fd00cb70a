/*
 * Checks how events reach their listeners: in which order, what happens when the list changes
 * during a raise, and how arguments are fitted to a handler's parameters. Ear and Taker sign on as
 * listeners and write down what reaches them, so each case compares one short string. The big
 * tables run a case per row, with fresh listeners each time. The last test counts allocations once
 * the dispatcher has warmed up.
 */
#include "support/AllocationCounter.h"
#include "support/EventLog.h"
#include "support/WorldTest.h"

using testing::ElementsAre;

namespace {

using Priority = EventDispatch::Priority;
using EventDispatchTest = WorldTest;

struct Ear : Tracked {
    Ear(char letter, std::string& heard) : letter(letter), heard(heard) {}
    void Listen(Priority priority = Priority::Normal) {
        EventDispatch::RegisterInterest("Bell", this, &Ear::Event_Bell, priority);
    }
    void Event_Bell() {
        heard += letter;
        // The function is taken out before it is called, so a raise from inside it does not run it
        // a second time.
        if (once) std::exchange(once, nullptr)();
    }

    char letter;
    std::string& heard;
    std::function<void()> once;
};

struct Ears {
    // Declared first and so destroyed last, as the ears keep a reference to it.
    std::string heard;
    Ear a{'a', heard}, b{'b', heard}, d{'d', heard};
    // On the heap, so that a case can destroy this listener in the middle of a raise.
    std::unique_ptr<Ear> c = std::make_unique<Ear>('c', heard);
};

TEST_F(EventDispatchTest, KeepsItsPlaceWhateverTheSecondListenerDoesInTheFirstOfTwoRaises) {
    // The text before the bar is the first raise, the text after it the second. In "ababcc" b
    // raises the event again: ab, then abc from the inner raise, then the c that was still due. A
    // listener added during a raise joins it only if its place is still ahead: d at the lowest
    // priority is heard at once, at the highest only next time.
    const struct {
        const char* heard;
        void (*meddle)(Ears&);
    } cases[] = {
        {"abc|abc", [](Ears& ears) { ears.c->Listen(Priority::Highest); }},
        {"abc|ac", [](Ears& ears) { EventDispatch::UnregisterInterest("Bell", &ears.b); }},
        {"abc|bc", [](Ears& ears) { EventDispatch::UnregisterAllInterest(&ears.a); }},
        {"ab|ab", [](Ears& ears) { EventDispatch::UnregisterAllInterest(ears.c.get()); }},
        {"ab|ab", [](Ears& ears) { ears.c.reset(); }},
        {"abcd|abcd", [](Ears& ears) { ears.d.Listen(Priority::Lowest); }},
        {"abc|dabc", [](Ears& ears) { ears.d.Listen(Priority::Highest); }},
        {"abc|acb", [](Ears& ears) { EventDispatch::UnregisterAllInterest(&ears.b), ears.b.Listen(); }},
        {"abc|abc", [](Ears& ears) { EventDispatch::UnregisterAllInterest(ears.c.get()), ears.c->Listen(); }},
        {"ababcc|abc", [](Ears&) { EventDispatch::GenerateEvent("Bell"); }},
        {"abc|abc", [](Ears&) { EventDispatch::GenerateEvent("bell"); }},
        {"ab+c|abc", [](Ears& ears) { ears.heard += EventDispatch::IsEventAlreadyFiring("Bell") ? "+" : "-"; }},
        {"ab!|abc", [](Ears&) { throw std::runtime_error("no"); }},
        {"ab|", [](Ears&) { EventDispatch::ClearDispatcher(); }},
    };
    for (const auto& [heard, meddle] : cases) {
        Ears ears;
        for (Ear* ear : {&ears.a, &ears.b, ears.c.get()}) ear->Listen();
        // Since b sits in the middle, its action can hit a listener already served, itself, or one
        // still to come.
        ears.b.once = [&] { meddle(ears); };
        try {
            EventDispatch::GenerateEvent("Bell");
        } catch (const std::runtime_error&) {
            ears.heard += '!';
        }
        // Holds after an exception and after clearing too. A mark left behind would make the event
        // look as if it were still firing.
        EXPECT_FALSE(EventDispatch::IsEventAlreadyFiring("Bell"));
        ears.heard += '|';
        // Raised by a string this time, not a literal, so the name has to match by its text and
        // not by its address.
        EventDispatch::GenerateEvent(std::string("Bell"));
        EXPECT_EQ(ears.heard, heard);
    }
}

TEST_F(EventDispatchTest, AGuardedRaiseLogsAFailureAndGoesOn) {
    Ears ears;
    ears.a.Listen();
    ears.b.Listen();
    ears.a.once = [] { throw std::runtime_error("disk full"); };
    const ExpectedErrors errors;
    EventDispatch::GenerateEventGuarded("Bell");
    EXPECT_EQ(ears.heard, "ab");
    EXPECT_THAT(errors.Texts(), ElementsAre("disk full"));
    EXPECT_THROW(EventDispatch::RegisterInterest("Bell", static_cast<Ear*>(nullptr), &Ear::Event_Bell),
                 std::invalid_argument);
}

ENUMERATION(Side, Left, Right)
ENUMERATION(Mood, Calm, Wild)

struct IHazard {
    virtual ~IHazard() = default;
    int damage = 5;
};
struct Enemy : Tracked {
    int id = 7;
};
// IHazard comes first, so the Enemy part does not start where the Crab starts. A conversion
// between the two has to adjust the address, and the values 5 and 7 show which part arrived.
struct Crab : IHazard, Enemy {};
struct Save {
    int rings = 3;
};

std::string Shown(const auto& value) { return EventArgument(value).ToText(); }
std::string Shown(const Save& save) { return std::to_string(save.rings); }
std::string Shown(const Enemy& enemy) { return std::to_string(enemy.id); }
std::string Shown(const IHazard& hazard) { return std::to_string(hazard.damage); }
template <class T> std::string Shown(const Ref<T>& object) { return object ? Shown(*object) : "none"; }

template <class... Parameters> struct Taker : Tracked {
    // Each value is followed by a bracket, so a and b give "(a)b)" and a call without parameters
    // gives "(".
    void Take(Parameters... values) { got = ("(" + ... + (Shown(values) + ")")); }
    // Stays if the handler is not called at all, which differs from a refusal.
    std::string got = "skipped";
};

// Returns what a handler with these parameters receives when an event has these arguments.
template <class... Parameters> std::string Taken(auto&&... arguments) {
    Taker<Parameters...> taker;
    EventDispatch::RegisterInterest("Gift", &taker, &Taker<Parameters...>::Take);
    try {
        EventDispatch::GenerateEvent("Gift", arguments...);
    } catch (const std::invalid_argument&) {
        return "refused";
    }
    return taker.got;
}

TEST_F(EventDispatchTest, ArgumentsConvertOrAreRefused) {
    Crab crab;
    Enemy enemy;
    Save save;
    const char* noText = nullptr;
    // Numbers convert if the value survives: 2.0f becomes 2, but 2.5f, 2 to the power of 40 for an
    // int and -1 for an unsigned are refused. Truth values do not mix with numbers, nor one
    // enumeration with another. A different number of arguments skips the handler. A single empty
    // argument counts as none, so a handler without parameters is called for it and one with a
    // parameter is skipped.
    const std::pair<std::string, const char*> cases[] = {
        {Taken<float>(3), "(3)"},
        {Taken<float>(0.5), "(0.5)"},
        {Taken<int>(2.0f), "(2)"},
        {Taken<int>(2.5f), "refused"},
        {Taken<std::int64_t>(-4), "(-4)"},
        {Taken<int>(std::int64_t(1) << 40), "refused"},
        {Taken<unsigned>(-1), "refused"},
        {Taken<bool>(1), "refused"},
        {Taken<int>(true), "refused"},
        {Taken<Side>(1), "(Right)"},
        {Taken<int>(Side::Right), "(1)"},
        {Taken<Side>(Mood::Wild), "refused"},
        {Taken<const std::string&>("a literal that is too long for a string to hold inside"),
         "(a literal that is too long for a string to hold inside)"},
        {Taken<std::string_view, std::string>(std::string("a"), std::string_view("b")), "(a)b)"},
        {Taken<std::string>(4), "refused"},
        {Taken<int>("4"), "refused"},
        {Taken<Ref<Enemy>>(Ref(crab)), "(7)"},
        {Taken<IHazard&>(Ref<Enemy>(crab)), "(5)"},
        {Taken<const Enemy&>(Ref<IHazard>(crab)), "(7)"},
        {Taken<Ref<IHazard>>(&enemy), "refused"},
        {Taken<Ref<Enemy>, int>(nullptr, 1), "(none)1)"},
        {Taken<Enemy&, int>(nullptr, 1), "refused"},
        {Taken<Save&>(&save), "(3)"},
        {Taken<Save>(std::as_const(save)), "(3)"},
        {Taken<Save&>(std::as_const(save)), "refused"},
        {Taken<const Save&>(crab), "refused"},
        {Taken<std::optional<int>, std::optional<float>>(std::nullopt, std::optional(2)), "(none)2)"},
        {Taken<int>(1, 2), "skipped"},
        {Taken<>(1), "skipped"},
        {Taken<Ref<Enemy>>(Ref<Enemy>()), "skipped"},
        {Taken<>(noText), "("},
    };
    // The difference of the two addresses is the index of the row, needed because many rows expect
    // the same text.
    for (const auto& row : cases) EXPECT_EQ(row.first, row.second) << "row " << &row - cases;
}

TEST_F(EventDispatchTest, RaisingAndSigningOnAgainAllocateNothing) {
    struct Reader : Tracked {
        void Event_Read(const std::string& text, Ref<Enemy>, float) { length += text.size(); }
        std::size_t length = 0;
    } reader;
    // Too long to be stored inside a string object, so even one copy on the way to the handler
    // would show up as an allocation.
    const std::string text(100, 'x');
    Crab crab;
    const auto round = [&] {
        EventDispatch::RegisterInterest("Read", &reader, &Reader::Event_Read);
        EventDispatch::GenerateEvent("Read", text, &crab, 1);
        EventDispatch::UnregisterAllInterest(&reader);
    };
    // The first round may allocate, as names and lists are set up. Counting starts after it.
    round();
    const AllocationCounter allocations;
    round();
    EventDispatch::GenerateEvent("ANameThatNobodyHasEverListenedTo", text);
    EXPECT_EQ(allocations.Count(), 0u);
    // Two rounds of 100 characters prove that the handler ran in the counted round as well.
    EXPECT_EQ(reader.length, 200u);
}

}
