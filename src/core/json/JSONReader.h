#pragma once
#include "core/json/JSONDictionary.h"
#include "engine/base/Result.h"

namespace Quovell {

// Parses a JSON text into a tree. Accepts missing commas, and turns a number that cannot be parsed into a text.
class JSONReader {
public:
    static constexpr int maxDepth = 100;

    // For the text "null", succeeds with an empty tree.
    static engine::Result<JSONTree<>> Read(std::string_view text);

private:
    explicit JSONReader(std::string_view text) : m_text(text) {}

    // The Parse functions that return a bool return false after an error. They pass the reason to Fail.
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

    bool StartsToken();
    bool HasDictionaryMarker();
    // Returns the next key, or a view whose data() is null if the key is malformed. `unescaped` must exist as long as
    // the returned view.
    std::string_view TakeKey(std::string& unescaped);
    std::string_view TakeQuoted();
    bool Take(char symbol);
    bool Take(std::string_view word);
    // Skips white space. Returns the next character, or 0 at the end of the text.
    char LookAhead();

    std::string_view m_text;
    std::size_t m_position = 0;
    int m_depth = 0;
    bool m_hasEscapes = false; // true if the last result of TakeQuoted contains escapes
    const char* m_failure = "";
};

}
