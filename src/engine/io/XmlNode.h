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

// Refers to a node of a parsed XML document, or to no node. The document stays in memory as long as any XmlNode refers
// to one of its nodes.
class XmlNode {
public:
    enum class WhiteSpace { Drop, Keep };
    struct Attribute {
        std::string name, value;

        bool operator==(const Attribute&) const = default;
    };

    // Returns the document node. Its child is the root element.
    static Result<XmlNode> Parse(std::string_view text, WhiteSpace whiteSpace = WhiteSpace::Drop);

    XmlNode() = default;
    explicit operator bool() const { return m_node; }
    bool operator==(const XmlNode& other) const { return m_node == other.m_node; }

    bool IsElement() const;
    // The name of an element. Other nodes return "#document", "#text", "#whitespace", "#cdata-section" or "#comment".
    std::string Name() const;
    // All text inside the node, without tags.
    std::string InnerText() const;
    // The node and everything inside, as XML.
    std::string OuterText() const;
    XmlNode Parent() const;
    std::vector<XmlNode> Children() const;

    std::vector<Attribute> Attributes() const;
    std::optional<std::string> GetAttribute(std::string_view name) const;
    // A new attribute is added behind the others.
    void SetAttribute(std::string_view name, std::string_view value);
    // Inserts an attribute behind the attribute `other`. If the node already has an attribute called `name`, the new
    // attribute replaces it. Returns false if `other` is missing.
    bool InsertAttributeAfter(std::string_view other, std::string_view name, std::string_view value);
    bool RemoveAttribute(std::string_view name);

    // Returns the first node that matches an XPath. Returns no node if there is no match, and fails only if the path is
    // invalid.
    Result<XmlNode> SelectFirst(std::string_view path) const;
    // Returns all nodes that match an XPath, in document order. Fails only if the path is invalid.
    Result<std::vector<XmlNode>> SelectAll(std::string_view path) const;

private:
    XmlNode(std::shared_ptr<pugi::xml_document> document, pugi::xml_node_struct* node);

    std::shared_ptr<pugi::xml_document> m_document;
    pugi::xml_node_struct* m_node = nullptr;
};

}
