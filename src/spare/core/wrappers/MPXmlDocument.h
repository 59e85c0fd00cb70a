#pragma once
#include <iosfwd>

#include "spare/core/wrappers/MPXmlNode.h"

// An XML text, parsed. Each load makes a new document; nodes of the one before stay valid.
class MPXmlDocument {
public:
    Result<> Load(std::istream& reader);
    bool LoadXml(std::string_view text); // logs what is wrong with it

    std::optional<MPXmlNode> SelectSingleNode(std::string_view xpath) const;

    bool PreserveWhitespace = false; // for the next load

private:
    Result<> Parse(std::string_view text);

    XmlNode m_xmlDocument;
};
