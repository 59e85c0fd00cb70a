/*
 * Wraps the engine's XML nodes: a failed XPath query becomes an exception, and a null node becomes
 * an empty optional.
 */
#include "spare/core/wrappers/MPXmlNode.h"

namespace {

template <class T> T Matches(Result<T> selected) {
    if (!selected) throw std::invalid_argument(selected.error());
    return std::move(*selected);
}

}

std::optional<MPXmlAttribute> MPXmlAttributeCollection::operator[](std::string_view name) const {
    const std::optional<std::string> value = m_element.GetAttribute(name);
    if (!value) return {};
    // Name and value are copies, so changing them leaves the element as it is.
    return MPXmlAttribute{std::string(name), *value};
}

MPXmlAttribute MPXmlAttributeCollection::InsertAfter(MPXmlAttribute attribute, const MPXmlAttribute& other) {
    if (!m_element.InsertAttributeAfter(other.name, attribute.name, attribute.value))
        throw std::invalid_argument(fmt::format("<{}> has no attribute {}.", m_element.Name(), other.name));
    return attribute;
}

MPXmlNodeList MPXmlNode::ChildNodes() const { return MPXmlNodeList(m_xmlNode.Children()); }

MPXmlNodeList MPXmlNode::SelectNodes(std::string_view xpath) const {
    return MPXmlNodeList(Matches(m_xmlNode.SelectAll(xpath)));
}

std::optional<MPXmlNode> MPXmlNode::SelectSingleNode(std::string_view xpath) const {
    return Wrap(Matches(m_xmlNode.SelectFirst(xpath)));
}

MPXmlNodeList MPXmlNode::SelectDescendantNodes(std::string_view name) const {
    // The axis `descendant::` covers all levels below this node, but not the node itself.
    return SelectNodes(fmt::format("descendant::{}", name));
}

std::optional<MPXmlNode> MPXmlNode::SelectSingleNodeWithAttribute(std::string_view name, std::string_view attribute,
                                                                  std::string_view value) const {
    // Compares here rather than in the XPath, where a quote in the value could end the literal. A
    // node without the attribute doesn't match, not even if `value` is empty.
    for (const MPXmlNode& node : SelectNodes(name))
        if (node.m_xmlNode.GetAttribute(attribute) == value) return node;
    return {};
}
