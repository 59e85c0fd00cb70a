/*
 * Parses small documents and checks searching by path, white space, changes to attributes and the
 * refusal of bad input.
 */
#include "engine/io/XmlNode.h"
#include <gmock/gmock.h>

using namespace engine;

namespace {

constexpr std::string_view shop =
    R"(<shop> <item id="a" n="1">R&amp;D<b>!</b></item> <box><item id="b"/></box></shop>)";

TEST(XmlNode, FindsNodesByPath) {
    // Parse() returns the document, whose first child is the `shop` element.
    const XmlNode root = XmlNode::Parse(shop)->Children().at(0);
    // "//item" searches at every depth, "item" just the direct children, so it misses "b" in the
    // box.
    const std::pair<const char*, const char*> cases[] = {
        {"//item", "ab"}, {"item", "a"}, {"descendant::item", "ab"}, {"box/item[@id='b']", "b"}, {"nothing", ""}};
    for (const auto& [path, ids] : cases) {
        const Result<std::vector<XmlNode>> nodes = root.SelectAll(path);
        std::string found;
        for (const XmlNode& node : nodes.value()) found += node.GetAttribute("id").value();
        EXPECT_EQ(found, ids) << path;
    }
    EXPECT_EQ(root.SelectFirst("item")->InnerText(), "R&D!");
    EXPECT_EQ(root.SelectFirst("item")->Parent(), root);
    // Finding nothing is a success with an empty value. A broken path, or one that yields a
    // number, is an error.
    EXPECT_FALSE(root.SelectFirst("nothing").value());
    EXPECT_FALSE(root.SelectAll("item[") || root.SelectFirst("1 + 1"));
}

TEST(XmlNode, KeepsWhiteSpaceOnlyWhenAsked) {
    EXPECT_EQ(XmlNode::Parse(shop)->Children().at(0).Children().size(), 2u);
    const XmlNode kept = XmlNode::Parse(shop, XmlNode::WhiteSpace::Keep).value();
    EXPECT_EQ(kept.Children().at(0).Children().at(0).Name(), "#whitespace");
    EXPECT_EQ(kept.OuterText(), shop);
}

TEST(XmlNode, ChangesAttributesInPlace) {
    // The parsed document is a temporary, so the node must keep it alive.
    XmlNode item = XmlNode::Parse(shop)->SelectFirst("//item").value();
    item.SetAttribute("n", "<2");
    item.SetAttribute("last", "");
    // "last" already exists at the end, so it is moved behind "id" and gets the new value. That is
    // why it comes before "n" below.
    EXPECT_TRUE(item.InsertAttributeAfter("id", "last", "x"));
    EXPECT_FALSE(item.InsertAttributeAfter("missing", "n", "3"));
    EXPECT_TRUE(item.RemoveAttribute("id"));
    EXPECT_EQ(item.GetAttribute("id"), std::nullopt);
    EXPECT_THAT(item.OuterText(), testing::StartsWith(R"(<item last="x" n="&lt;2">)"));
}

TEST(XmlNode, ReportsWhatIsNoXml) {
    for (const char* text : {"", "plain", "<a><b></a>", "<a b=1/>"}) EXPECT_FALSE(XmlNode::Parse(text)) << text;
}

}
