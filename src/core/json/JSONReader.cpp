/*
 * Parses JSON text into a tree of nodes. Read calls ParseValue, which chooses a method by the next
 * character; containers read their contents with ParseItem, which calls ParseValue again. The
 * methods share m_position, the next unread byte. The first failure sets m_failure and passes
 * false up to Read, which reports both.
 */
#include "core/json/JSONReader.h"
#include "core/json/JSONText.h"
#include <fmt/format.h>

namespace Quovell {
namespace {

bool IsDigit(char symbol) { return symbol >= '0' && symbol <= '9'; }

bool IsPartOfNumber(char symbol) {
    return IsDigit(symbol) || symbol == '.' || symbol == '-' || symbol == '+' || symbol == 'e' || symbol == 'E';
}

// Returns the position of the next quote or backslash, or the end of the text. Checks eight bytes at a time.
std::size_t SkipPlain(std::string_view text, std::size_t position) {
    constexpr std::uint64_t ones = 0x0101010101010101, highBits = ones << 7;
    const auto zeroBytes = [](std::uint64_t word) { return (word - ones) & ~word & highBits; };
    for (std::uint64_t word; position + sizeof(word) <= text.size(); position += sizeof(word)) {
        // memcpy may read from any address, whereas a cast pointer would need an aligned one.
        std::memcpy(&word, &text[position], sizeof(word));
        // XOR turns the bytes that match into zero, and zeroBytes sets the highest bit of a zero
        // byte. Bytes above a match may be marked wrongly, but the lowest mark is right.
        const std::uint64_t found = zeroBytes(word ^ ones * '"') | zeroBytes(word ^ ones * '\\');
        // A match in the third byte sets bit 23, and 23 / 8 gives offset 2. This needs a
        // little-endian machine, where the first character is the lowest byte.
        if (found) return position + std::countr_zero(found) / 8;
    }
    while (position < text.size() && text[position] != '"' && text[position] != '\\') ++position;
    // The position may already lie past the end if a backslash was the last character; it is then
    // returned unchanged.
    return position;
}

}

engine::Result<JSONTree<>> JSONReader::Read(std::string_view text) {
    JSONReader reader(text);
    JSONTree<> tree;
    if (reader.ParseValue(tree)) return tree;
    return engine::Failure(fmt::format("Malformed JSON at byte {}: {}.", reader.m_position, reader.m_failure));
}

// LookAhead also skips white space, which ParseNumber and ParseWord rely on, as they start right
// at m_position.
bool JSONReader::ParseValue(JSONTree<>& value) {
    const char first = LookAhead();
    if (first == '"') return ParseString(value);
    if (first == '{' || first == '[') return ParseContainer(value);
    if (first != '-' && !IsDigit(first)) return ParseWord(value);
    value = ParseNumber();
    return true;
}

bool JSONReader::ParseContainer(JSONTree<>& value) {
    // Each level is a nested call, so the limit bounds the use of the stack. A failure ends the
    // whole reading, so m_depth need not be lowered here.
    if (++m_depth > maxDepth) return Fail("it is nested too deeply");
    // Moves past the bracket, so that HasDictionaryMarker starts at the first key.
    const bool isArray = m_text[m_position++] == '[';
    const bool parsed = isArray                 ? ParseItems<JSONArray>(value, ']')
                        : HasDictionaryMarker() ? ParseItems<JSONDictionary>(value, '}')
                                                : ParseItems<JSONHashtable>(value, '}');
    --m_depth;
    return parsed;
}

template <class Node> bool JSONReader::ParseItems(JSONTree<>& value, char closing) {
    JSONTree<Node> node = Node::Spawn();
    for (char next = LookAhead(); next != closing; next = LookAhead()) {
        // Commas are skipped wherever an item could start, so [1,2] and [1 2] give the same list.
        // At the end of the text `next` is 0, and ParseItem fails, which ends the loop.
        if (next == ',') ++m_position;
        else if (!ParseItem(*node)) return false;
    }
    ++m_position;
    value = std::move(node);
    return true;
}

bool JSONReader::ParseItem(JSONArray& array) {
    JSONTree<> element;
    if (!ParseValue(element)) return false;
    array.Add(std::move(element));
    return true;
}

bool JSONReader::ParseItem(JSONHashtable& object) {
    if (!StartsToken()) return Fail("a key is expected");
    std::string unescaped;
    const std::string_view key = TakeKey(unescaped);
    if (!key.data() || !Take(':')) return Fail("a key and a colon are expected");
    // Adds the entry with an empty node first, and ParseValue then writes straight into it. A null
    // value leaves it empty.
    const auto [entry, isNew] = object.m_container.try_emplace(key);
    return isNew ? ParseValue(entry->second) : Fail("a key occurs twice");
}

bool JSONReader::ParseItem(JSONDictionary& dictionary) {
    JSONTree<> key, value;
    if (!ParseValue(key)) return false;
    // A null key is refused, because JSONDictionary calls methods on its keys without a check.
    if (!key || !Take(':')) return Fail("a key and a colon are expected");
    if (!ParseValue(value)) return false;
    // The dictionary takes over the key node. Keys are compared by address, so two keys with equal
    // texts make two entries.
    dictionary.Add(key.release(), std::move(value));
    return true;
}

bool JSONReader::ParseString(JSONTree<>& value) {
    JSONTree<JSONString> node = JSONString::Spawn();
    const std::string_view text = TakeQuoted();
    if (!text.data()) return Fail("a text is broken");
    // Only a text with a backslash needs the slower Unescape; others are copied as they are.
    if (!m_hasEscapes) node->m_value = text;
    else if (!JSONText::Unescape(text, node->m_value)) return Fail("a text is broken");
    node->m_hasText = true;
    value = std::move(node);
    return true;
}

bool JSONReader::ParseWord(JSONTree<>& value) {
    if (Take("true")) value = JSONBool::Create(true);
    else if (Take("false")) value = JSONBool::Create(false);
    else if (!Take("null")) return Fail("a value is expected");
    // For null, `value` is left as the empty tree that the caller passed.
    return true;
}

JSONTree<> JSONReader::ParseNumber() {
    const auto start = m_text.begin() + m_position;
    const std::string_view number(start, std::find_if_not(start, m_text.end(), IsPartOfNumber));
    m_position += number.size();
    if (const std::optional<std::int64_t> value = JSONText::ParseInteger(number)) return JSONLong::Create(*value);
    if (number.find_first_of(".eE") != number.npos)
        if (const std::optional<double> value = JSONText::ParseDouble(number)) return JSONDouble::Create(*value);
    // An integer that ParseInteger can't read, such as one too large for 64 bits, has no point or
    // exponent and is kept as a text with all its digits.
    return JSONString::Create(number);
}

bool JSONReader::Fail(const char* reason) {
    m_failure = reason;
    return false;
}

// Returns whether the text continues with the start of any JSON value, or with a bracket or colon.
bool JSONReader::StartsToken() {
    const char first = LookAhead();
    const std::string_view rest = m_text.substr(m_position);
    return IsDigit(first) || std::string_view("{[]:\"-").contains(first) || rest.starts_with("true") ||
           rest.starts_with("false") || rest.starts_with("null");
}

bool JSONReader::HasDictionaryMarker() {
    // Return early if there is no key, because TakeKey would mistake the } or the comma for a quote.
    if (const char first = LookAhead(); first == '}' || first == ',') return false;
    const std::size_t start = m_position;
    std::string key, value;
    const bool isMarker =
        TakeKey(key) == JSONDictionary::markerKey && Take(':') && TakeKey(value) == JSONDictionary::markerValue;
    // Goes back to the first key, so that ParseItems reads the marker again and stores it as an
    // ordinary entry.
    m_position = start;
    return isMarker;
}

// The result points into the JSON text or into `unescaped`, so the caller must keep `unescaped`
// while using it. A failure gives a view with null data, whereas an empty key has length 0 but
// valid data.
std::string_view JSONReader::TakeKey(std::string& unescaped) {
    const std::string_view text = TakeQuoted();
    if (!text.data() || !m_hasEscapes) return text;
    return JSONText::Unescape(text, unescaped) ? std::string_view(unescaped) : std::string_view();
}

// Returns the text between two quotes. Does not check that the first character is a quote.
std::string_view JSONReader::TakeQuoted() {
    LookAhead();
    const std::size_t start = m_position + 1;
    std::size_t end = SkipPlain(m_text, start);
    for (m_hasEscapes = false; end < m_text.size() && m_text[end] == '\\'; m_hasEscapes = true)
        end = SkipPlain(m_text, end + 2);
    // Without a closing quote, m_position stays at the start of the text, and the error message
    // names that place.
    if (end >= m_text.size()) return {};
    m_position = end + 1;
    return m_text.substr(start, end - start);
}

bool JSONReader::Take(char symbol) {
    if (LookAhead() != symbol) return false;
    ++m_position;
    return true;
}

// Unlike the overload for a single symbol, this one does not skip white space first.
bool JSONReader::Take(std::string_view word) {
    if (!m_text.substr(m_position).starts_with(word)) return false;
    m_position += word.size();
    return true;
}

// Moves m_position to the next character that is not white space, but does not consume it. Returns
// 0 at the end, which no caller accepts as the start of a value.
char JSONReader::LookAhead() {
    for (; m_position < m_text.size(); ++m_position) {
        const char symbol = m_text[m_position];
        if (symbol != ' ' && symbol != '\t' && symbol != '\n' && symbol != '\r') return symbol;
    }
    return 0;
}

}
