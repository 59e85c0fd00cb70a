/*
 * Checks wrappers for files, XML, hash tables and types, mostly at the points where they differ
 * from what a caller might expect.
 */
#include "core/wrappers/MPFile.h"
#include "engine/io/Folders.h"
#include "spare/core/wrappers/MPHashtable.h"
#include "spare/core/wrappers/MPType.h"
#include "spare/core/wrappers/MPXmlDocument.h"
#include "support/CoreTest.h"
#include <sstream>

using WrappersTest = CoreTest;

TEST_F(WrappersTest, XmlIsReadFromAFileSearchedAndChanged) {
    const std::string folder = Folders::Data() + "/lists";
    ASSERT_TRUE(
        MPFile::WriteAllText(folder + "/ids.xml", R"(<ids> <id name="it's" n="1">a</id><set><id/></set></ids>)"));
    const MPDirectory::FileInfo file = MPDirectory::DirectoryInfo(folder).value().at(0);
    EXPECT_EQ(file.fullName + " " + file.extension, "ids.xml .xml");

    MPXmlDocument document;
    document.PreserveWhitespace = true;
    std::istringstream reader = MPFile::OpenText(folder + "/ids.xml").value();
    ASSERT_TRUE(document.Load(reader));
    const MPXmlNode root = document.SelectSingleNode("ids").value();
    // The kept space counts as a node beside id and set, which makes three.
    EXPECT_EQ(root.ChildNodes().Count(), 3);
    EXPECT_EQ(root.SelectDescendantNodes("id").Count(), 2);
    // The value is compared as plain text and cannot change the search, so an apostrophe in it is
    // allowed too.
    EXPECT_FALSE(root.SelectSingleNodeWithAttribute("id", "name", "x' or '1'='1"));
    EXPECT_THROW(root.SelectNodes("id["), std::invalid_argument);

    MPXmlElement id = root.SelectSingleNodeWithAttribute("id", "name", "it's").value();
    id.Attributes().InsertAfter({"kind", "text"}, id.Attributes()["name"].value());
    id.RemoveAttribute("name");
    // A missing attribute reads as empty, so "1" and "0" join to "10".
    id.SetAttribute("n", id["n"] + id["absent"] + "0");
    EXPECT_EQ(id.OuterXml(), R"(<id kind="text" n="10">a</id>)");

    const ExpectedErrors errors;
    EXPECT_FALSE(document.LoadXml("<open>"));
    EXPECT_THAT(errors.Texts(), testing::ElementsAre(testing::HasSubstr(" in xml :\n<open>")));
    // A failed load leaves the document empty, but id still holds on to the old tree.
    EXPECT_FALSE(document.SelectSingleNode("ids"));
    EXPECT_EQ(id.ParentNode()->Name(), "ids");
}

TEST_F(WrappersTest, AClonedTableIsTheSameTable) {
    MPHashtable table;
    // The clone is a temporary, yet its entry shows up in table, because both share one content.
    table.Clone().Add("rings", 5);
    EXPECT_EQ(std::any_cast<int>(table["rings"]), 5);
    EXPECT_FALSE(table["gems"].has_value());
    EXPECT_THROW(table.Add("rings", 6), std::invalid_argument);
}

TEST_F(WrappersTest, ATypeFindsTheMembersOfItsBases) {
    const MPType core(TypeOf<QVCore>());
    EXPECT_TRUE(core.GetMethod("SetEnabled"));
    // Fields are not found as methods. SetEnabled is.
    EXPECT_FALSE(core.GetMethod("m_enabled"));
    EXPECT_EQ(core.GetFields().at(0)->name, "m_enabled");
    EXPECT_TRUE(MPType(TypeOf<Component>()).IsAssignableFrom(TypeOf<QVCore>()));
    EXPECT_FALSE(core.IsAssignableFrom(TypeOf<Component>()));
}
