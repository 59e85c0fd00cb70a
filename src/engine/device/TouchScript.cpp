/*
 * Turns the text of a touch script into Lines, and plays them back as simulated input. Parse
 * strips comments and blanks, then ReadLine takes off an optional time and the verb, and the
 * reader found in the table of verbs checks the rest. The first bad line makes the whole parse
 * fail, with its place in the message. Play hands a copy of the Lines to PlayLines, a routine that
 * works through them one after another and calls Input. Places are shares of the screen from 0 to
 * 1 all the way, so a script doesn't depend on the resolution.
 */
#include "engine/device/TouchScript.h"
#include "engine/base/Clock.h"
#include "engine/base/Log.h"
#include "engine/base/Shared.h"
#include "engine/device/Screen.h"
#include "engine/maths/Scalar.h"
#include "engine/text/Numbers.h"
#include "engine/text/Strings.h"
#include "engine/ui/gui/Gui.h"
#include "engine/ui/pointers/HitTest.h"
#include <algorithm>

namespace engine {
namespace {

using Line = TouchScript::Line;
using Action = Line::Action;
using Text = std::string_view;

constexpr double patience = 10;
constexpr float swipeSeconds = 0.1f;
// With the ways below, a swipe ends at x 0.15 or 0.85, or at y 0.65 or 0.15, so it stays on the
// screen.
constexpr Vector2 swipeStart(0.5f, 0.4f);
constexpr std::pair<Text, Vector2> swipes[] = {
    {"left", {-0.35f, 0}}, {"right", {0.35f, 0}}, {"up", {0, 0.25f}}, {"down", {0, -0.25f}}};

// Cuts the first word off the text and leaves the trimmed rest: "5 swipe left" gives "5" and
// leaves "swipe left". Without a blank the whole text is the word and the rest is empty. The text
// must not begin with a blank, or the word is empty.
Text TakeWord(Text& text) {
    const Text word = text.substr(0, text.find_first_of(" \t"));
    text = Trimmed(text.substr(word.size()));
    return word;
}

// Returns the numbers in the text, or nothing if one of its words is no number.
std::vector<float> Numbers(Text text) {
    std::vector<float> numbers;
    while (!text.empty()) {
        const std::optional<float> number = ParseNumber<float>(TakeWord(text));
        // Drops the numbers read so far. ReadTap relies on this: an empty result for a text that
        // isn't empty means a name.
        if (!number) return {};
        numbers.push_back(*number);
    }
    return numbers;
}

// False for NaN too, because both comparisons fail. True for an empty list, so callers check the
// count first.
bool AreShares(std::span<const float> numbers) {
    return std::ranges::all_of(numbers, [](float number) { return number >= 0 && number <= 1; });
}

// "0.5 0.3" is a point, and "Log window" is a name because it has words that are no numbers. A
// single number is neither and fails, so an element with a number for a name can't be tapped by
// name. A point becomes a Stroke of 0 seconds that ends where it starts.
Result<Line> ReadTap(Text rest) {
    const std::vector<float> at = Numbers(rest);
    if (at.empty() && !rest.empty()) return Line{.action = Action::TapElement, .text = std::string(rest)};
    if (at.size() != 2 || !AreShares(at)) return Failure("tap takes the name of an element, or x and y from 0 to 1");
    return Line{.from = {at[0], at[1]}, .to = {at[0], at[1]}};
}

Result<Line> ReadSwipe(Text rest) {
    for (const auto& [name, way] : swipes)
        if (name == rest) return Line{.from = swipeStart, .to = swipeStart + way, .seconds = swipeSeconds};
    return Failure("swipe takes left, right, up or down");
}

Result<Line> ReadDrag(Text rest) {
    const std::vector<float> at = Numbers(rest);
    // The count must be tested first, because first(4) needs at least four numbers. The negated
    // comparison refuses NaN as well as negative seconds.
    if (at.size() != 5 || !AreShares(std::span(at).first(4)) || !(at[4] >= 0))
        return Failure("drag takes x and y of start and end, from 0 to 1, and seconds");
    return Line{.from = {at[0], at[1]}, .to = {at[2], at[3]}, .seconds = at[4]};
}

Result<Line> ReadWheel(Text rest) {
    const std::vector<float> at = Numbers(rest);
    if (at.size() != 3 || !AreShares(std::span(at).first(2)))
        return Failure("wheel takes x and y of the mouse, from 0 to 1, and notches upwards");
    return Line{.action = Action::Wheel, .from = {at[0], at[1]}, .notches = at[2]};
}

Result<Line> ReadKey(Text rest) {
    if (const auto key = ParseEnumeration<KeyName>(rest, Enumeration::Match::IgnoringCase))
        return Line{.action = Action::Key, .key = *key};
    std::string names;
    // Lists the names from the enumeration itself, so the message stays right when a key is added.
    for (const Enumeration::Member& key : EnumerationOf<KeyName>().Members()) names += fmt::format(" {}", key.name);
    return Failure("key takes one of" + names);
}

// Accepts any text, even none. Blanks around it are already trimmed, and a # can't be typed
// because Parse cuts the line there.
Result<Line> ReadType(Text rest) { return Line{.action = Action::Type, .text = std::string(rest)}; }

// A new verb needs an entry here, and a mention in the message at the end of ReadLine, which is
// written by hand.
constexpr std::pair<Text, Result<Line> (*)(Text)> verbs[] = {{"tap", &ReadTap},   {"swipe", &ReadSwipe},
                                                             {"drag", &ReadDrag}, {"wheel", &ReadWheel},
                                                             {"key", &ReadKey},   {"type", &ReadType}};

Result<Line> ReadLine(Text text) {
    Text verb = TakeWord(text);
    const std::optional<double> time = ParseNumber<double>(verb);
    // The first word was the time, so the verb is the next one. If the first word is no number, it
    // is the verb itself.
    if (time) verb = TakeWord(text);
    if (time && !(*time >= 0)) return Failure("a time is seconds from 0 up");
    for (const auto& [name, read] : verbs) {
        if (name != verb) continue;
        Result<Line> line = read(text);
        // Without a time the line gets 0, which has always passed when PlayLines reaches it, so it
        // follows at once.
        if (line) line->time = time.value_or(0);
        return line;
    }
    return Failure(fmt::format("no action \"{}\"; there are tap, swipe, drag, wheel, key and type", verb));
}

// Hosts the routines that play TouchScripts. Gives each simulated touch its own number.
struct Hand : Tracked {
    // The finger number of the latest simulated touch. The numbers count down from -2, because -1 is the mouse and real
    // fingers have numbers from 0 up.
    std::int64_t lastFinger = -1;
};

// Moves a finger in a straight line by the time that has passed, not by a count of frames. For
// "drag 0.5 0.2 0.5 0.8 0.4", the share after 0.1 s is 0.25 and y is 0.2 + 0.6 * 0.25 = 0.35. The
// finger is put down, moved and lifted in different frames, so that the game can notice each
// state.
Routine Stroke(Vector2 from, Vector2 to, float seconds) {
    const std::int64_t finger = --Shared<Hand>().lastFinger;
    const double start = Clock::UnscaledTime();
    Input::PutFingerDown(finger, from);
    for (float share = 0; share < 1;) {
        co_await NextFrame();
        // The clamp keeps a late frame from overshooting the end. Zero seconds would divide by
        // zero, so they count as finished after one frame.
        share = seconds > 0 ? Clamp01((Clock::UnscaledTime() - start) / seconds) : 1;
        Input::MoveFinger(finger, from + (to - from) * share);
    }
    co_await NextFrame();
    Input::LiftFinger(finger);
}

RoutineOf<bool> TapElement(std::string name) {
    const double deadline = Clock::UnscaledTime() + patience;
    std::optional<Vector2> point;
    co_await Until([&] {
        // The developers' GUI is asked first, so its control wins if an element of the game has
        // the same name.
        point = Gui::FindTouchPoint(name);
        if (!point) point = FindTouchPoint(name);
        return point || Clock::UnscaledTime() >= deadline;
    });
    // The point is in pixels, but Stroke takes shares of the screen.
    if (point) co_await Stroke(*point / Screen::Size(), *point / Screen::Size(), 0);
    co_return point.has_value();
}

Routine Strike(KeyName key) {
    Input::PressKey(key);
    co_await NextFrame();
    Input::ReleaseKey(key);
}

// Takes the lines by value, so that the routine owns them and the script may be destroyed
// meanwhile. Times count from the start of the script, not from the line before: if a tap has
// waited until second 7, a line for second 5 runs immediately after it. Actions never overlap
// within one run.
Routine PlayLines(std::vector<Line> lines) {
    const double start = Clock::UnscaledTime();
    for (const Line& line : lines) {
        co_await Until([&] { return Clock::UnscaledTime() - start >= line.time; });
        switch (line.action) {
        case Action::Stroke: co_await Stroke(line.from, line.to, line.seconds); break;
        case Action::Wheel: Input::TurnWheel({0, line.notches}, line.from); break;
        case Action::Key: co_await Strike(line.key); break;
        case Action::Type: Input::Type(line.text); break;
        case Action::TapElement:
            if (co_await TapElement(line.text) == true) break;
            co_return LogError("{}: \"{}\" could not be touched within {} s", line.where, line.text, patience);
        }
        // Keeps two lines that are due at the same time in separate frames.
        co_await NextFrame();
    }
}

}

Result<TouchScript> TouchScript::Parse(Text text, Text fileName) {
    TouchScript script;
    int number = 0;
    for (const std::string& written : SplitLines(text)) {
        // Empty lines and comments are counted too, so the number matches the one in a text
        // editor.
        const std::string where = fmt::format("{}:{}", fileName, ++number);
        const Text meant = Trimmed(Text(written).substr(0, written.find('#')));
        if (meant.empty()) continue;
        Result<Line> line = ReadLine(meant);
        if (!line) return Failure(fmt::format("{}: {}", where, line.error()));
        line->where = where;
        script.m_lines.push_back(std::move(*line));
    }
    return script;
}

// Runs may overlap: they share the Hand, whose counter keeps their fingers apart.
Ref<Running> TouchScript::Play() const { return StartRoutine(Shared<Hand>(), PlayLines(m_lines)); }

}
