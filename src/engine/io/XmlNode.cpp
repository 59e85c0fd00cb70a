/*
 * Wraps nodes of pugixml in values that share ownership of their document. Parse creates the
 * document, and Parent, Children and SelectAll pass m_document on with the nodes they return,
 * which keeps the raw m_node pointers valid. The methods build a light pugixml handle from m_node
 * for each call. If there is no node, that handle is empty and reading from it gives empty
 * results. Changes to attributes go into the shared document, so other XmlNodes of the same node
 * see them.
 */
#include "engine/io/XmlNode.h"
#include "engine/text/Strings.h"
#include <fmt/format.h>
#include <pugixml.hpp>
#include <sstream>

namespace engine {

namespace {

using Node = pugi::xml_node;

bool IsText(Node node) { return node.type() == pugi::node_pcdata || node.type() == pugi::node_cdata; }

// Collects all text below a node. The walker of pugixml doesn't use recursion, so deep nesting can't overflow the
// stack.
struct TextGatherer : pugi::xml_tree_walker {
    // Returning false would end the walk early.
    bool for_each(Node& node) override {
        if (IsText(node)) text += node.value();
        return true;
    }

    std::string text;
};

}

Result<XmlNode> XmlNode::Parse(std::string_view text, WhiteSpace whiteSpace) {
    // With Drop, the element a in "<a> <b/></a>" has one child. With Keep it has two, and the
    // first is called "#whitespace".
    const unsigned options =
        pugi::parse_default | pugi::parse_comments | (whiteSpace == WhiteSpace::Keep ? pugi::parse_ws_pcdata : 0);
    const auto document = std::make_shared<pugi::xml_document>();
    // load_buffer copies the text, so the caller's buffer may go away afterwards.
    const pugi::xml_parse_result parsed = document->load_buffer(text.data(), text.size(), options, pugi::encoding_utf8);
    if (!parsed) return Failure(fmt::format("{} at byte {}", parsed.description(), parsed.offset));
    return XmlNode(document, document->internal_object());
}

XmlNode::XmlNode(std::shared_ptr<pugi::xml_document> document, pugi::xml_node_struct* node)
    : m_document(std::move(document)), m_node(node) {}

bool XmlNode::IsElement() const { return Node(m_node).type() == pugi::node_element; }

std::string XmlNode::Name() const {
    const Node node(m_node);
    switch (node.type()) {
    case pugi::node_document: return "#document";
    case pugi::node_pcdata: return IsBlank(node.value()) ? "#whitespace" : "#text";
    case pugi::node_cdata: return "#cdata-section";
    case pugi::node_comment: return "#comment";
    default: return node.name();
    }
}

// Text and comment nodes have no children and return their own value, because the walk visits only
// what is below a node. Comments further down are skipped: "<a>x<!--y--><b>z</b></a>" gives "xz".
std::string XmlNode::InnerText() const {
    Node node(m_node);
    if (!node.first_child()) return node.value();
    TextGatherer gatherer;
    node.traverse(gatherer);
    return gatherer.text;
}

std::string XmlNode::OuterText() const {
    std::ostringstream text;
    // The raw format adds no indentation or line breaks, which would count as text when parsed
    // again.
    Node(m_node).print(text, "", pugi::format_raw, pugi::encoding_utf8);
    return std::move(text).str();
}

XmlNode XmlNode::Parent() const { return {m_document, Node(m_node).parent().internal_object()}; }

// Includes text and comments. Use IsElement to pick out the elements.
std::vector<XmlNode> XmlNode::Children() const {
    std::vector<XmlNode> children;
    for (const Node child : Node(m_node).children()) children.push_back({m_document, child.internal_object()});
    return children;
}

std::vector<XmlNode::Attribute> XmlNode::Attributes() const {
    std::vector<Attribute> attributes;
    for (const pugi::xml_attribute attribute : Node(m_node).attributes())
        attributes.push_back({attribute.name(), attribute.value()});
    return attributes;
}

std::optional<std::string> XmlNode::GetAttribute(std::string_view name) const {
    // pugixml needs a terminating zero, which a string_view may lack, hence the copy.
    const pugi::xml_attribute attribute = Node(m_node).attribute(std::string(name).c_str());
    if (!attribute) return {};
    return attribute.value();
}

void XmlNode::SetAttribute(std::string_view name, std::string_view value) {
    Node node(m_node);
    const std::string key(name);
    pugi::xml_attribute attribute = node.attribute(key.c_str());
    if (!attribute) attribute = node.append_attribute(key.c_str());
    attribute.set_value(std::string(value).c_str());
}

// With the attributes a, b and c, inserting a behind c gives b, c, a. The old attribute is removed
// last, because it may be `other` itself, and by its handle, because a search by name could find
// the new one.
bool XmlNode::InsertAttributeAfter(std::string_view other, std::string_view name, std::string_view value) {
    Node node(m_node);
    const std::string key(name);
    const pugi::xml_attribute old = node.attribute(key.c_str());
    pugi::xml_attribute added = node.insert_attribute_after(key.c_str(), node.attribute(std::string(other).c_str()));
    if (!added) return false;
    added.set_value(std::string(value).c_str());
    node.remove_attribute(old);
    return true;
}

bool XmlNode::RemoveAttribute(std::string_view name) {
    return Node(m_node).remove_attribute(std::string(name).c_str());
}

Result<XmlNode> XmlNode::SelectFirst(std::string_view path) const {
    const Result<std::vector<XmlNode>> all = SelectAll(path);
    if (!all) return Failure(all.error());
    // No match is a success with an empty XmlNode, so callers must test the result and the node.
    return all->empty() ? XmlNode() : all->front();
}

Result<std::vector<XmlNode>> XmlNode::SelectAll(std::string_view path) const {
    pugi::xpath_node_set matches;
    try {
        matches = Node(m_node).select_nodes(std::string(path).c_str());
    } catch (const pugi::xpath_exception& error) {
        return Failure(fmt::format("Bad path \"{}\": {}", path, error.what()));
    }
    // The set may be unsorted until here. SelectFirst relies on this order when it takes the
    // front.
    matches.sort();
    std::vector<XmlNode> nodes;
    // An attribute match, as from "//@id", has no node and is left out.
    for (const pugi::xpath_node& match : matches)
        if (match.node()) nodes.push_back({m_document, match.node().internal_object()});
    return nodes;
}

}
