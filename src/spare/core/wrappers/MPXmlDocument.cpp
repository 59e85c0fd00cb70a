/*
 * Reads XML from a stream or a text through one Parse, which replaces the document. Load returns
 * the error, while LoadXml logs it.
 */
#include "spare/core/wrappers/MPXmlDocument.h"
#include "core/logging/QVOutput.h"
#include <istream>

Result<> MPXmlDocument::Load(std::istream& reader) {
    return Parse(std::string(std::istreambuf_iterator<char>(reader), {}));
}

bool MPXmlDocument::LoadXml(std::string_view text) {
    const Result<> parsed = Parse(text);
    if (!parsed) QVOutput::LogError("{} in xml :\n{}", parsed.error(), text);
    return parsed.has_value();
}

Result<> MPXmlDocument::Parse(std::string_view text) {
    const Result<XmlNode> document =
        XmlNode::Parse(text, PreserveWhitespace ? XmlNode::WhiteSpace::Keep : XmlNode::WhiteSpace::Drop);
    // Invalid XML leaves an empty node, not the previous document, so SelectSingleNode finds
    // nothing until a load succeeds.
    m_xmlDocument = document.value_or(XmlNode());
    if (!document) return Failure(document.error());
    return {};
}

std::optional<MPXmlNode> MPXmlDocument::SelectSingleNode(std::string_view xpath) const {
    return m_xmlDocument ? MPXmlNode(m_xmlDocument).SelectSingleNode(xpath) : std::nullopt;
}
