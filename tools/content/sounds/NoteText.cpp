/*
 * Parses the text of chords and phrases, and turns chords into key numbers. Text is split into
 * words first, with each bar line as a word of its own, and the first bad word ends parsing with a
 * message that quotes it. A phrase keeps degrees and whole chords as they are written; their keys
 * follow later from Degree and Voiced, when the chord that sounds at that step is known.
 */
#include "content/sounds/NoteText.h"
#include "engine/text/Numbers.h"
#include "engine/text/Strings.h"
#include <algorithm>
#include <fmt/format.h>

namespace content {
using namespace engine;

namespace {

using Note = Phrase::Note;

constexpr float loud = 1.35f, soft = 0.5f;
// Degree 22 is the bass three octaves up.
constexpr int longestNote = 256, highestDegree = 22;

// Intervals are in semitones above the root. The name is what remains of a chord's text after its
// root, so a major chord has an empty one.
constexpr struct ChordKind {
    std::string_view name;
    int third, fifth;
    std::optional<int> added;
} chordKinds[] = {
    {"", 4, 7},     {"m", 3, 7},         {"7", 4, 7, 10},   {"m7", 3, 7, 10},   {"maj7", 4, 7, 11},
    {"6", 4, 7, 9}, {"m6", 3, 7, 9},     {"add9", 4, 7, 2}, {"madd9", 3, 7, 2}, {"sus2", 2, 7},
    {"sus4", 5, 7}, {"7sus4", 5, 7, 10}, {"dim", 3, 6},     {"m7b5", 3, 6, 10}, {"aug", 4, 8},
};

bool TakeFront(std::string_view& text, char mark) { return text.starts_with(mark) && (text.remove_prefix(1), true); }
bool TakeBack(std::string_view& text, char mark) { return text.ends_with(mark) && (text.remove_suffix(1), true); }

// Removes a letter such as "C" or "F#" from the front. Returns how many semitones it is above C.
std::optional<int> TakeLetter(std::string_view& text) {
    // The position in the string is the number of semitones: C is 0, E is 4, F is 5. A blank has
    // to be excluded, because it would be found at 1.
    const std::size_t semitones =
        text.empty() || text[0] == ' ' ? text.npos : std::string_view("C D EF G A B").find(text[0]);
    if (semitones == text.npos) return {};
    text.remove_prefix(1);
    return int(semitones) + (TakeFront(text, '#') ? 1 : TakeFront(text, 'b') ? -1 : 0);
}

int KeyOfC(int octave) { return 12 * (octave + 1); }
// Adding 12 first keeps the remainder from being negative: Cb is -1 and becomes 11.
int WithinOctave(int semitones) { return (semitones + 12) % 12; }

std::vector<std::string> Words(std::string_view text) {
    return Split(ReplaceAll(ReplaceAll(text, "\n", " "), "|", " | "), ' ', EmptyParts::Drop);
}

// Reads the pitch of a note from a word such as "C5", "_5", "c" or "x". Returns false if the word is wrong.
bool ReadPitch(std::string_view word, Note& note) {
    // The kind stays Hit, its default. The strength is multiplied, so "X!" is louder than "X":
    // 1.35 * 1.35 = 1.82.
    if (word == "x" || word == "X" || word == "o") {
        note.strength *= word == "X" ? loud : word == "o" ? soft : 1;
        return true;
    }
    if (const std::optional<int> key = ParseKey(word)) {
        note.kind = Note::Kind::Key;
        note.number = *key;
        return true;
    }
    while (TakeFront(word, '_')) --note.octaves;
    note.kind = word == "c" ? Note::Kind::WholeChord : Note::Kind::Degree;
    // A word that is no number becomes 0, which the range check below rejects.
    note.number = ParseNumber<int>(word).value_or(0);
    return word == "c" || (note.number >= 1 && note.number <= highestDegree);
}

// Appends the notes of one word and moves the phrase's end on by its steps. On failure the phrase
// can be left with part of the word, so the caller must drop it.
bool AddWord(std::string_view word, Phrase& phrase) {
    Note note{.step = phrase.steps};
    if (const std::size_t colon = word.find(':'); colon != word.npos) {
        note.steps = ParseNumber<int>(word.substr(colon + 1)).value_or(0);
        word = word.substr(0, colon);
    }
    if (word.empty() || note.steps < 1 || note.steps > longestNote) return false;
    phrase.steps += note.steps;

    if (word == ".") return true;
    if (word == "-") {
        // Lengthens each note that ends exactly where the hold begins, so all notes of "C5+E5" are
        // held. After a rest there is no such note, and the hold is silent.
        for (Note& held : phrase.notes)
            if (held.step + held.steps == note.step) held.steps += note.steps;
        return true;
    }
    // These marks are removed before the word is split at "+", so they apply to all of its
    // pitches.
    note.glides = TakeFront(word, '~');
    note.strength = TakeBack(word, '!') ? loud : TakeBack(word, '?') ? soft : 1;
    return std::ranges::all_of(
        Split(word, '+'), [&](const std::string& pitch) { return ReadPitch(pitch, phrase.notes.emplace_back(note)); });
}

}

std::optional<int> ParseKey(std::string_view text) {
    const std::optional<int> letter = TakeLetter(text);
    // Exactly one digit must remain, so "C10" is no key. "Cb4" is 60 - 1 = 59.
    if (!letter || text.size() != 1 || text[0] < '0' || text[0] > '9') return {};
    return KeyOfC(text[0] - '0') + *letter;
}

Result<Chord> Chord::Parse(std::string_view text) {
    std::string_view name = text.substr(0, text.find('/'));
    std::string_view below = text.substr(name.size());
    const std::optional<int> root = TakeLetter(name);
    // Without a slash the bass is the root. "C/" fails, because no letter follows the slash.
    const std::optional<int> bass = TakeFront(below, '/') ? TakeLetter(below) : root;
    const auto kind = std::ranges::find(chordKinds, name, &ChordKind::name);
    if (root && bass && below.empty() && kind != std::end(chordKinds))
        return Chord{WithinOctave(*root), WithinOctave(*bass), kind->third, kind->fifth, kind->added};

    std::string known;
    for (const ChordKind& other : chordKinds) known += fmt::format("C{}, ", other.name);
    return Failure(fmt::format("\"{}\" is no chord; chords are written like {}F#m/A", text, known));
}

int Chord::Degree(int degree, int octave) const {
    // An empty `added` compares as less than 9, so a chord without a seventh uses the minor one.
    const int seventh = added > 9 ? *added : 10;
    const int intervals[] = {0, 2, third, 5, fifth, 9, seventh};
    // Degrees 1, 8 and so on start from the bass, the others from the root. In "G/B" at octave 4,
    // degree 1 is 60 - 1 = 59, and degree 3 is also 60 - 5 + 4 = 59.
    const int place = (degree - 1) % 7, base = place == 0 ? bass : root;
    return KeyOfC(octave + (degree - 1) / 7) + (base > 5 ? base - 12 : base) + intervals[place];
}

std::vector<int> Chord::Voiced(int octave) const {
    std::vector<int> keys = {0, third, fifth};
    if (added) keys.push_back(*added);
    // Folds each tone into the octave, so the keys need not ascend: F at octave 4 gives 65, 69,
    // 60.
    for (int& key : keys) key = KeyOfC(octave) + WithinOctave(root + key);
    return keys;
}

Result<std::vector<std::vector<Chord>>> ParseChordRow(std::string_view text) {
    std::vector<std::vector<Chord>> bars;
    bool barIsFull = true;
    for (const std::string& word : Words(text)) {
        if (word != "|") {
            const Result<Chord> chord = Chord::Parse(word);
            if (!chord) return Failure(chord.error());
            (barIsFull ? bars.emplace_back() : bars.back()).push_back(*chord);
        }
        // With bar lines in the text, only a bar line lets the next chord open a new bar. Bars are
        // created together with a chord, so none is empty, even after "||".
        barIsFull = word == "|" || !text.contains('|');
    }
    if (bars.empty()) return Failure("there is no chord; a row is written like \"C G Am F\"");
    return bars;
}

Result<Phrase> Phrase::Parse(std::string_view text) {
    Phrase phrase;
    for (const std::string& word : Words(text)) {
        // The first step after the bar line is recorded, which is the number of steps so far.
        if (word == "|") phrase.barLines.push_back(phrase.steps);
        else if (word.find_first_not_of("xXo.-") == word.npos)
            for (const char& mark : word) AddWord({&mark, 1}, phrase);
        else if (!AddWord(word, phrase))
            return Failure(
                fmt::format("\"{}\" is no note; notes are written like C5, F#4:2, C4+G4, 5, c, x, . or -", word));
    }
    return phrase;
}

}
