/*
 * Runs the file functions on a real temporary folder and checks what is left on the disk after
 * success, failure and interference. Disk::Fault makes one chosen disk step fail, which shows that
 * a change happens wholly or not at all. Other tests cover symbolic links, a locked folder that is
 * moved away, unfinished downloads, listings, special files and the cutting of paths.
 */
#include "engine/io/Files.h"
#include "engine/io/Disk.h"
#include "engine/io/FileReader.h"
#include "engine/io/FileWriter.h"
#include "engine/io/FolderLock.h"
#include "engine/io/Paths.h"
#include "support/TemporaryFolder.h"
#include <filesystem>
#include <gmock/gmock.h>
#include <sys/stat.h>

using namespace engine;
using testing::ElementsAre;
using testing::HasSubstr;

namespace {

class FilesTest : public testing::Test {
protected:
    const TemporaryFolder m_folder;
    const std::string m_path = m_folder / "file";
};

TEST_F(FilesTest, AFailureAtAnyStepLeavesTheOldFileWhole) {
    ASSERT_TRUE(Files::Write(m_folder / "other/source", "new bytes"));
    // Move comes last because its success takes away the source that Copy needs.
    const std::function<Result<>()> changes[] = {[&] { return Files::Write(m_path, "new bytes"); },
                                                 [&] { return Files::Append(m_path, "new bytes"); },
                                                 [&] { return Files::Copy(m_folder / "other/source", m_path); },
                                                 [&] { return Files::Move(m_folder / "other/source", m_path); }};
    for (const auto& change : changes) {
        ASSERT_TRUE(Files::Write(m_path, "old"));
        int failAt = 0;
        // Lets the first disk step fail, then the second, and so on. Once `failAt` reaches the
        // number of steps the change takes, the fault no longer strikes, the change succeeds and
        // the loop ends. A change of five steps fails for 0 to 4 and succeeds at 5.
        for (;; ++failAt) {
            const Disk::Fault fault(Disk::Step::Any, failAt, ENOSPC);
            const Result<> result = change();
            ASSERT_EQ(result.has_value(), !fault.Struck());
            if (result) break;
            EXPECT_THAT(result.error(), HasSubstr("No space left"));
            EXPECT_EQ(Files::Read(m_path).value(), "old");
            // No half-written helper file may stay beside the old one. The source doesn't show up
            // here, as it lies in a folder below.
            EXPECT_THAT(Files::List(m_folder.Path()).value(), ElementsAre(m_path));
        }
        EXPECT_GT(failAt, 0);
        // Append gives "oldnew bytes", the others "new bytes".
        EXPECT_THAT(Files::Read(m_path).value(), testing::EndsWith("new bytes"));
    }
}

// Players may keep their save on another disk, with a link to it.
TEST_F(FilesTest, ASymbolicLinkStaysAndWhatItLeadsToIsWritten) {
    const std::string target = m_folder / "disk/save", previous = m_folder / "previous";
    ASSERT_TRUE(Files::CreateFolder(m_folder / "disk"));
    // A relative link counts from the folder it lies in, so this leads to the second link, which
    // leads to the target. The target doesn't exist until the first write.
    std::filesystem::create_symlink("disk/link", m_path);
    std::filesystem::create_symlink(target, m_folder / "disk/link");
    // `previous` is linked between the two writes and must keep the old bytes, so a write has to
    // put a new file in place instead of changing the old one.
    ASSERT_TRUE(Files::Write(m_path, "old") && Files::Link(m_path, previous) && Files::Write(m_path, "new"));
    EXPECT_EQ(Files::Read(target).value(), "new");
    EXPECT_EQ(Files::Read(previous).value(), "old");

    ASSERT_TRUE(Files::Move(m_path, m_folder / "moved"));
    EXPECT_FALSE(Files::Exists(target));
    EXPECT_EQ(Files::Read(m_folder / "moved").value(), "new");
    // Move took the file at the end of the chain and left the link, which now leads nowhere.
    EXPECT_TRUE(std::filesystem::is_symlink(m_path));
}

// If the data folder is moved away, the game creates a new one, and must lock that too. Without the lock, a second game
// could use the new folder, and the first game would overwrite the second one's progress.
TEST_F(FilesTest, AKeptFolderThatIsMovedAwayIsKeptAnewUnlessAnotherHasComeInItsPlace) {
    const std::string data = m_folder / "data", save = data + "/save";
    const FolderLock lock(data);
    ASSERT_TRUE(Files::Write(save, "1"));
    std::filesystem::rename(data, m_folder / "away");
    // The folder is gone, so this write creates it again and locks it. The second FolderLock finds
    // it taken, though it belongs to the same process.
    ASSERT_TRUE(Files::Write(save, "2"));
    EXPECT_TRUE(FolderLock(data).IsTakenByAnother());

    std::filesystem::rename(data, m_folder / "far away");
    std::filesystem::create_directory(data);
    // The new folder isn't the one that was locked, so every change in it must be refused. Its
    // save holds "1", copied from the first folder, and must still do so at the end.
    std::filesystem::copy(m_folder / "away/save", save);
    EXPECT_THAT(Files::Write(save, "3").error(), HasSubstr("moved away"));
    EXPECT_FALSE(Files::Append(save, "3") || Files::Link(m_folder / "away/save", save) || Files::Delete(save) ||
                 Files::Move(m_folder / "away/save", save) || Files::DeleteFolder(data));
    EXPECT_EQ(Files::Read(save).value(), "1");
    // "database" begins with the same letters as "data" but lies outside it, so paths must be
    // compared by whole names.
    EXPECT_TRUE(Files::Write(m_folder / "database", ""));
}

TEST_F(FilesTest, ADownloadShowsOnlyWhenItIsFinished) {
    {
        FileWriter dropped = FileWriter::Open(m_path).value();
        ASSERT_TRUE(dropped.Write("half"));
        // While a FileWriter is open, its path is closed to other writers. It is dropped without
        // Finish(), so its bytes vanish.
        EXPECT_FALSE(Files::Write(m_path, "a second writer"));
    }
    EXPECT_THAT(Files::List(m_folder.Path()).value(), testing::IsEmpty());

    FileWriter failed = FileWriter::Open(m_path).value();
    const Disk::Fault fault(Disk::Step::Write, 0);
    EXPECT_FALSE(failed.Write("lost"));
    // After a lost block, Finish() must fail too, or a file with a gap would appear. `failed`
    // lives on to the end of the test, yet the path must be free for the next writer.
    EXPECT_FALSE(failed.Finish());

    FileWriter writer = FileWriter::Open(m_path).value();
    ASSERT_TRUE(writer.Write("abc") && writer.Write("de"));
    EXPECT_FALSE(Files::Exists(m_path));
    ASSERT_TRUE(writer.Finish());

    FileReader reader = FileReader::Open(m_path).value();
    // An open reader keeps its file, even when the name is deleted.
    ASSERT_TRUE(Files::Delete(m_path));
    EXPECT_EQ(reader.Read(2).value(), "ab");
    EXPECT_EQ(reader.Read(SIZE_MAX).value(), "cde");
    // An empty text, not an error, marks the end.
    EXPECT_EQ(reader.Read(1).value(), "");
}

TEST_F(FilesTest, LinesAreReadAsOthersWriteThem) {
    ASSERT_TRUE(Files::Write(m_path, "\xEF\xBB\xBFone\r\n\r\ntwo"));
    // The byte order mark and the carriage returns are dropped, and the last line counts without a
    // line break.
    EXPECT_THAT(Files::ReadLines(m_path).value(), ElementsAre("one", "", "two"));

    const std::string lines[] = {"a", "b"}, log = m_folder / "logs/today";
    ASSERT_TRUE(Files::AppendLines(log, lines) && Files::AppendLines(log, lines));
    EXPECT_EQ(Files::Read(log).value(), "a\nb\na\nb\n");
}

TEST_F(FilesTest, ListsOnlyFittingFilesInOrder) {
    // Capitals sort before small letters, by byte value. "old.log" fits the pattern but is a
    // folder, so neither it nor its content is listed.
    for (const char* name : {"b.log", "B.log", "a.log", "a.txt", "old.log/c.log"})
        ASSERT_TRUE(Files::Write(m_folder / name, ""));
    EXPECT_THAT(Files::List(m_folder.Path(), "*.log").value(),
                ElementsAre(m_folder / "B.log", m_folder / "a.log", m_folder / "b.log"));
    ASSERT_TRUE(Files::DeleteFolder(m_folder / "old.log"));
    EXPECT_FALSE(Files::List(m_folder / "old.log"));
}

TEST_F(FilesTest, WhatIsMissingOrNoFileGivesAResult) {
    EXPECT_THAT(Files::Read(m_path).error(), HasSubstr(m_path));
    EXPECT_FALSE(Files::Size(m_path) || Files::LastWriteTime(m_path) || Files::Move(m_path, m_folder / "moved"));
    // Deleting what isn't there succeeds, since the wanted state is reached.
    EXPECT_TRUE(Files::Delete(m_path) && Files::DeleteFolder(m_path));
    // /dev/zero has no end, so reading must be refused and not merely tried.
    EXPECT_FALSE(Files::Read(m_folder.Path()) || Files::Read("/dev/zero") || Files::Write(m_folder.Path(), "x"));
    // Opening a pipe normally blocks until somebody opens its other end, so a plain open would
    // hang the test.
    ASSERT_EQ(mkfifo(m_path.c_str(), 0600), 0);
    EXPECT_FALSE(Files::Read(m_path) || Files::Write(m_path, "x"));
    EXPECT_FALSE(Files::Write(m_path + "/below", "x"));
}

TEST_F(FilesTest, KeepsTheTimeOfTheLastWrite) {
    // The 250 milliseconds show that the time isn't cut to whole seconds.
    const DateTime time = DateTime::FromUnixMilliseconds(1'700'000'000'250).value();
    ASSERT_TRUE(Files::Write(m_path, "12345") && Files::SetLastWriteTime(m_path, time));
    EXPECT_EQ(Files::LastWriteTime(m_path).value(), time);
    EXPECT_EQ(Files::Size(m_path).value(), 5);
}

TEST(Paths, AreCutAndJoinedWithoutLeavingTheFolder) {
    EXPECT_EQ(Paths::Join("data/", "/etc"), "data/etc");
    EXPECT_EQ(Paths::Stem("a.b/slot.1.bin"), "slot.1");
    EXPECT_EQ(Paths::Extension("a.b/slot"), "");
    // Two dots are refused as a whole name, but not inside a longer one.
    EXPECT_TRUE(Paths::IsPlainName("événement..1"));
    for (const char* name : {"", "..", "../save", "a\\b", "a\nb"}) EXPECT_FALSE(Paths::IsPlainName(name)) << name;
}

}
