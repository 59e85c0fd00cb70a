#pragma once
#include "core/json/JSONDictionary.h"
#include "engine/base/Result.h"

namespace Quovell {

// Turns one text into a tree. It is lenient: commas are optional, a number that cannot be read becomes a text, and
// whatever follows the first value is ignored. A key that occurs twice is a failure, and so is nesting without end.
class JSONReader {
public:
    static constexpr int maxDepth = 100;

    // The text "null" succeeds, with no node.
    static engine::Result<JSONTree<>> Read(std::string_view text);

private:
    explicit JSONReader(std::string_view text) : m_text(text) {}

    // Each of these answers false after Fail().
    bool ParseValue(JSONTree<>& value);
    bool ParseContainer(JSONTree<>& value);
    template <class Node> bool ParseItems(JSONTree<>& value, char closing);
    bool ParseItem(JSONArray& array);
    bool ParseItem(JSONHashtable& object);
    bool ParseItem(JSONDictionary& dictionary);
    bool ParseString(JSONTree<>& value);
    bool ParseWord(JSONTree<>& value);
    JSONTree<> ParseNumber();
    bool Fail(const char* reason);

    bool TakeDictionaryMarker();
    // A view without data where a text has no end. A key without escapes is a view of the text itself; any other, of
    // `unescaped`.
    std::string_view TakeKey(std::string& unescaped);
    std::string_view TakeQuoted();
    bool Take(char symbol);
    bool Take(std::string_view word);
    // Skips white space; 0 at the end of the text.
    char LookAhead();

    std::string_view m_text;
    std::size_t m_position = 0;
    int m_depth = 0;
    bool m_hasEscapes = false; // of what TakeQuoted took last
    const char* m_failure = "";
};

}
