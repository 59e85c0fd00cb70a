#pragma once
#include "core/Engine.h"
#include "engine/io/XmlNode.h"

// Classes for reading and changing XML. Copies of a node refer to the same node and keep its document alive. An invalid
// XPath throws an exception.

struct MPXmlAttribute {
    const std::string& Value() const { return value; }

    std::string name, value;
};

class MPXmlAttributeCollection {
public:
    explicit MPXmlAttributeCollection(XmlNode element) : m_element(std::move(element)) {}

    int Count() const { return int(m_element.Attributes().size()); }
    std::optional<MPXmlAttribute> operator[](std::string_view name) const;
    // Throws if the element has no attribute `other`.
    MPXmlAttribute InsertAfter(MPXmlAttribute attribute, const MPXmlAttribute& other);

private:
    XmlNode m_element;
};

class MPXmlNodeList;

class MPXmlNode {
public:
    explicit MPXmlNode(XmlNode node) : m_xmlNode(std::move(node)) {}

    std::string Name() const { return m_xmlNode.Name(); } // "#text", "#comment" and so on if the node is not an element
    std::string InnerText() const { return m_xmlNode.InnerText(); }
    std::string OuterXml() const { return m_xmlNode.OuterText(); }

    bool HasChildNodes() const { return !m_xmlNode.Children().empty(); }
    MPXmlNodeList ChildNodes() const;
    std::optional<MPXmlNode> ParentNode() const { return Wrap(m_xmlNode.Parent()); }

    MPXmlAttributeCollection Attributes() const { return MPXmlAttributeCollection(m_xmlNode); }
    std::string operator[](std::string_view name) const { return m_xmlNode.GetAttribute(name).value_or(""); }
    void SetAttribute(std::string_view name, std::string_view value) { m_xmlNode.SetAttribute(name, value); }
    void RemoveAttribute(std::string_view name) { m_xmlNode.RemoveAttribute(name); }

    MPXmlNodeList SelectNodes(std::string_view xpath) const;
    std::optional<MPXmlNode> SelectSingleNode(std::string_view xpath) const;
    MPXmlNodeList SelectDescendantNodes(std::string_view name) const;
    // Returns the first child element `name` in which the attribute has this value. The value may contain quotes.
    std::optional<MPXmlNode> SelectSingleNodeWithAttribute(std::string_view name, std::string_view attribute,
                                                           std::string_view value) const;

private:
    static std::optional<MPXmlNode> Wrap(XmlNode node) { return node ? std::optional(MPXmlNode(node)) : std::nullopt; }

    XmlNode m_xmlNode;
};
using MPXmlElement = MPXmlNode;

// A list of nodes in the order of the document.
class MPXmlNodeList : public std::vector<MPXmlNode> {
public:
    MPXmlNodeList() = default;
    explicit MPXmlNodeList(std::span<const XmlNode> nodes) : vector(nodes.begin(), nodes.end()) {}

    int Count() const { return int(size()); }
};
