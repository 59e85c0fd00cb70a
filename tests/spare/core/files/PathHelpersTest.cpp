/*
 * Checks how paths are tidied and turned into addresses, how several files are edited together,
 * and when a folder may be emptied. The file tests work in temporary folders and compare the
 * contents left behind, also after a refusal.
 */
#include "engine/io/Files.h"
#include "spare/core/files/FileUtilities.h"
#include "support/TemporaryFolder.h"
#include <gmock/gmock.h>

namespace {

using namespace FileUtilities;

TEST(PathHelpers, PathsAreSanitisedAndBecomeAddresses) {
    // Going up stops at the root or behind the scheme. A relative path whose first part is
    // cancelled gains a leading slash, a leading "./" stays, and a lone blank is not trimmed away.
    const std::pair<const char*, const char*> cases[] = {
        {"/a/b/../c", "/a/c"},
        {" /a/./b//c/ ", "/a/b/c/"},
        {"/../a", "/a"},
        {"a/../b", "/b"},
        {"x/a/..", "x/"},
        {"x/..", ""},
        {"a/.", "a/"},
        {"./a", "./a"},
        {"../", "/"},
        {" ", " "},
        {"file:///data/x/../y", "file:///data/y"},
        {"file:///../../y", "file:///y"},
        {"x://..", "x://"},
    };
    for (const auto& [path, sanitised] : cases) EXPECT_EQ(SanitiseUnixPath(path), sanitised) << path;
    EXPECT_EQ(GetPathWithLocalFileUri("/data/f.json"), "file:///data/f.json");
    EXPECT_EQ(GetPathWithLocalFileUri("C:/f.json"), "file:///C:/f.json");
    EXPECT_EQ(GetPathWithLocalFileUri("jar:file:///a!/b"), "jar:file:///a!/b");
}

TEST(PathHelpers, FilesAreEditedOnlyWhenAllCanBeRead) {
    const TemporaryFolder folder;
    const std::string a = folder / "a", b = folder / "b";
    ASSERT_TRUE(WriteAllLinesWithoutFinalNewLine(a, Lines{"1", "2"}));
    const auto swap = [](Lines& first, Lines& second) { first.swap(second); };
    // File b does not exist yet, and the next call names a twice. Both are refused, and a keeps
    // its content.
    EXPECT_FALSE(ReadWriteLines({a, b}, swap));
    EXPECT_FALSE(ReadWriteLines({a, a}, swap));
    EXPECT_EQ(Files::Read(a).value(), "1\n2");

    ASSERT_TRUE(Files::Write(b, "3"));
    EXPECT_TRUE(ReadWriteLines({a, b}, swap));
    // Lines written back end with a newline, even though a had none after its last line.
    EXPECT_EQ(Files::Read(b).value(), "1\n2\n");
}

TEST(PathHelpers, AFullSubFolderGoesOnlyWhenAsked) {
    const TemporaryFolder folder;
    ASSERT_TRUE(Files::Write(folder / "top", "") && Files::Write(folder / "sub/inner", ""));
    EXPECT_FALSE(Quovell::DirectoryUtilities::Clear(folder.Path()));
    // The refusal comes before anything is deleted, so even the plain file is still there.
    EXPECT_TRUE(Files::Exists(folder / "top"));
    EXPECT_TRUE(Quovell::DirectoryUtilities::Clear(folder.Path(), true));
    EXPECT_FALSE(Files::Exists(folder / "top") || Files::FolderExists(folder / "sub"));
    EXPECT_TRUE(Files::FolderExists(folder.Path()));
}

}
