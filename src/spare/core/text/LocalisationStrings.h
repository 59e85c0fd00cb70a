#pragma once
#include "core/Engine.h"
#include "engine/io/XmlNode.h"

namespace Quovell::Localisation {

// The texts of one language from XML files. The game's own come from the StringTable instead.
//   <localisation count="1"><string id="PLAY"><text><entry language="en">Play</entry></text></string></localisation>
class Strings {
public:
    ENUMERATION(Type, Primary, Platform) // the first replaces all texts, the second adds and overrides
    struct Entries {
        std::vector<std::string> identifiers, strings;
    };

    // A file that can't be used is logged and changes nothing.
    bool LoadXMLStringsFile(std::string_view xml, std::string_view languageToLoad, Type loadType);
    // By an id in any case; empty if it has no text.
    std::string GetString(std::string_view id) const;

    static std::string_view GetStringID(std::string_view id); // without the blanks around it
    // Name and text of the root's child nodes by position, white space among them, as many as its "count" says.
    static std::optional<Entries> GetStringEntries(std::string_view xml, std::string_view languageToLoad);

private:
    struct Document {
        XmlNode root;
        int stringCount;
    };
    static Result<Document> LoadXMLDocument(std::string_view xml);
    static std::string GetStringEntry(const XmlNode& string, std::string_view language);

    std::optional<std::unordered_map<std::uint32_t, std::string>> m_strings; // by the hash of the id
};

}
