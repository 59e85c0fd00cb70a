#pragma once
#include "engine/base/Result.h"
#include <memory>
#include <optional>
#include <string>
#include <string_view>
#include <vector>

namespace pugi {
class xml_document;
struct xml_node_struct;
}

namespace engine {

// A node of a parsed XML text, or none. Copies refer to the same node, and each keeps the whole document alive.
class XmlNode {
public:
    enum class WhiteSpace { Drop, Keep };
    struct Attribute {
        std::string name, value;

        bool operator==(const Attribute&) const = default;
    };

    // Gives the document itself, whose child is the root element.
    static Result<XmlNode> Parse(std::string_view text, WhiteSpace whiteSpace = WhiteSpace::Drop);

    XmlNode() = default;
    explicit operator bool() const { return m_node; }
    bool operator==(const XmlNode& other) const { return m_node == other.m_node; }

    bool IsElement() const;
    // For what is no element: "#document", "#text", "#whitespace", "#cdata-section", "#comment".
    std::string Name() const;
    // All text inside it, without the markup.
    std::string InnerText() const;
    // Itself and all inside it, as XML.
    std::string OuterText() const;
    XmlNode Parent() const;
    std::vector<XmlNode> Children() const;

    std::vector<Attribute> Attributes() const;
    std::optional<std::string> GetAttribute(std::string_view name) const;
    // A new one comes last.
    void SetAttribute(std::string_view name, std::string_view value);
    // Replaces one of the same name. False when the other one is missing.
    bool InsertAttributeAfter(std::string_view other, std::string_view name, std::string_view value);
    bool RemoveAttribute(std::string_view name);

    // By XPath, in the document's order. Only a bad path is a failure: without a match the node is none.
    Result<XmlNode> SelectFirst(std::string_view path) const;
    Result<std::vector<XmlNode>> SelectAll(std::string_view path) const;

private:
    XmlNode(std::shared_ptr<pugi::xml_document> document, pugi::xml_node_struct* node);

    std::shared_ptr<pugi::xml_document> m_document;
    pugi::xml_node_struct* m_node = nullptr;
};

}
