#pragma once
#include "core/Engine.h"
#include "engine/io/XmlNode.h"

namespace Quovell::Localisation {

// Reads the texts of one language from XML files. The game itself uses the StringTable instead.
//    <localisation count="1"><string id="PLAY"><text><entry language="en">Play</entry></text></string></localisation>
class Strings {
public:
    // A Primary file replaces all texts that are already loaded. A Platform file only adds texts, and replaces those
    // that have the same id.
    ENUMERATION(Type, Primary, Platform)
    struct Entries {
        std::vector<std::string> identifiers, strings;
    };

    // Returns false, logs an error and changes nothing if the XML is invalid.
    bool LoadXMLStringsFile(std::string_view xml, std::string_view languageToLoad, Type loadType);
    // Returns the text with this id, ignoring case. Returns "" if the id is unknown, and an error text if no file is
    // loaded.
    std::string GetString(std::string_view id) const;

    static std::string_view GetStringID(std::string_view id); // removes spaces around the id
    // Returns the names and texts of the nodes in <localisation>, including white space. The attribute "count" defines
    // the length of the lists: missing entries are empty.
    static std::optional<Entries> GetStringEntries(std::string_view xml, std::string_view languageToLoad);

private:
    struct Document {
        XmlNode root;
        int stringCount;
    };
    static Result<Document> LoadXMLDocument(std::string_view xml);
    static std::string GetStringEntry(const XmlNode& string, std::string_view language);

    std::optional<std::unordered_map<std::uint32_t, std::string>> m_strings; // texts by the hash of their id
};

}
