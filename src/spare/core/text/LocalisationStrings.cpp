/*
 * Turns XML into a table from hashed ids to the texts of one language, or into plain lists of node
 * names and texts. Both ways pass through LoadXMLDocument, which checks the root element and its
 * count, and fetch texts with GetStringEntry. Loading and lookup must trim and hash an id in the
 * same way, or ids are no longer found.
 */
#include "spare/core/text/LocalisationStrings.h"
#include "core/QVCRC32.h"
#include "core/logging/QVOutput.h"
#include "engine/text/Numbers.h"
#include "engine/text/Unicode.h"

namespace Quovell::Localisation {

bool Strings::LoadXMLStringsFile(std::string_view xml, std::string_view languageToLoad, Type loadType) {
    const Result<Document> document = LoadXMLDocument(xml);
    if (!document) return QVOutput::LogError(document.error()), false;
    if (loadType == Type::Primary || !m_strings) m_strings.emplace().reserve(document->stringCount);

    const std::string language = ToLower(languageToLoad);
    for (const XmlNode& node : document->root.Children()) {
        const std::optional<std::string> id = node.Name() == "string" ? node.GetAttribute("id") : std::nullopt;
        std::string text = id ? GetStringEntry(node, language) : "";
        // Empty texts are skipped, so a Platform file can't blank a text that is already loaded. A
        // text that isn't empty also implies that `id` has a value.
        if (!text.empty()) (*m_strings)[QVCRC32::Generate(GetStringID(*id))] = std::move(text);
    }
    return true;
}

std::string Strings::GetString(std::string_view id) const {
    if (!m_strings) return "Localisation file not loaded";
    const auto found = m_strings->find(QVCRC32::Generate(GetStringID(id)));
    return found == m_strings->end() ? "" : found->second;
}

std::string_view Strings::GetStringID(std::string_view id) {
    // If the id holds nothing but spaces and line breaks, `npos + 1` wraps to 0 and the id becomes
    // empty.
    id = id.substr(0, id.find_last_not_of("\r\n ") + 1);
    return id.substr(std::min(id.find_first_not_of(' '), id.size()));
}

std::optional<Strings::Entries> Strings::GetStringEntries(std::string_view xml, std::string_view languageToLoad) {
    const Result<Document> document = LoadXMLDocument(xml);
    if (!document) return QVOutput::LogError(document.error()), std::nullopt;
    Entries entries;
    for (const XmlNode& node : document->root.Children()) {
        entries.identifiers.push_back(node.Name());
        entries.strings.push_back(GetStringEntry(node, ToLower(languageToLoad)));
    }
    entries.identifiers.resize(document->stringCount);
    entries.strings.resize(document->stringCount);
    return entries;
}

Result<Strings::Document> Strings::LoadXMLDocument(std::string_view xml) {
    const Result<XmlNode> parsed = XmlNode::Parse(xml, XmlNode::WhiteSpace::Keep);
    if (!parsed) return Failure(fmt::format("{} in xml :\n{}", parsed.error(), xml));
    const XmlNode root = parsed->SelectFirst("//localisation").value();
    if (!root) return Failure("The strings file has no element <localisation>.");
    const int count = ParseNumber<int>(root.GetAttribute("count").value_or("")).value_or(0);
    // The callers size memory by this count, so it may not exceed the length of the XML in bytes.
    // A missing or unreadable count became 0 and fails too.
    if (count < 1 || count > std::ssize(xml))
        return Failure("The \"count\" of <localisation> is no number of strings.");
    return Document{root, count};
}

std::string Strings::GetStringEntry(const XmlNode& string, std::string_view language) {
    if (!string.IsElement()) return {};
    // Compares the attribute as it stands, while the callers pass the language in lower case: a
    // request for `EN` finds `en`, but not an attribute `EN`.
    for (const XmlNode& entry : string.SelectAll("text[1]/entry").value())
        if (entry.GetAttribute("language") == language) return entry.InnerText();
    return {};
}

}
