#pragma once
#include "spare/core/wrappers/MPXmlNode.h"
#include <iosfwd>

// Parses XML texts. Each load creates a new document, but nodes of the previous one stay valid.
class MPXmlDocument {
public:
    Result<> Load(std::istream& reader);
    bool LoadXml(std::string_view text); // logs an error if the text is invalid

    std::optional<MPXmlNode> SelectSingleNode(std::string_view xpath) const;

    bool PreserveWhitespace = false; // applies to the next load

private:
    Result<> Parse(std::string_view text);

    XmlNode m_xmlDocument;
};
