/*
 * Queues writes with a background writer and checks their order, how the rest of the program sees
 * them, how failures are told, and that pausing or restarting leaves none behind. HoldUp() queues
 * a write whose function waits on a semaphore, so the writes after it stay queued until GoOn().
 * Whatever waits for the writer, such as Files or a pause, must come after GoOn(), or the test
 * hangs.
 */
#include "engine/io/BackgroundWriter.h"
#include "engine/io/Disk.h"
#include "engine/io/Files.h"
#include "support/ExpectedErrors.h"
#include "support/TemporaryFolder.h"
#include "support/WorldTest.h"
#include <filesystem>
#include <gmock/gmock.h>
#include <semaphore>
#include <thread>

using namespace engine;
using testing::ElementsAre, testing::HasSubstr;

namespace {

struct Complaints : Tracked {
    void Add(const std::string& error) { texts.push_back(error); }
    std::vector<std::string> texts;
};

class BackgroundWriterTest : public WorldTest {
protected:
    // Keeps the writer busy until GoOn() is called.
    void HoldUp() {
        // The function given here takes the place of the real writing, so "held" doesn't appear on
        // the disk.
        BackgroundWriter::Write(m_folder / "held", "", {}, [this](const std::string&, const std::string&) {
            m_goOn.acquire();
            return Result<>();
        });
    }
    void GoOn() { m_goOn.release(); }

    const TemporaryFolder m_folder;
    const std::string m_path = m_folder / "saves/one";
    // Starts at 0, so acquire() blocks. If GoOn() comes before the writer gets that far, the count
    // of 1 is kept and nothing is lost.
    std::binary_semaphore m_goOn{0};
};

TEST_F(BackgroundWriterTest, WritesInOrderAndOfSeveralInARowTheNewest) {
    HoldUp();
    std::vector<std::string> written;
    const auto write = [&](const char* path, const char* bytes) {
        return BackgroundWriter::Write(path, bytes, {}, [&](const std::string& path, const std::string& bytes) {
            written.push_back(path + bytes);
            return Result<>();
        });
    };
    Clock::SetRepeatable(false); // otherwise Done() would wait for the disk
    const BackgroundWriter::Writing first = write("a", "1");
    write("a", "2");
    write("b", "1");
    // "a2" takes the place of "a1", as both wait in a row for the same path. "b1" stands between
    // "a2" and "a3", so those two aren't merged.
    const BackgroundWriter::Writing last = write("a", "3");
    EXPECT_FALSE(first.Done());
    GoOn();
    Clock::SetRepeatable(true);
    // The first write was replaced, yet it counts as done too. Waiting here also makes it sound to
    // read `written`, which the writer's thread fills.
    EXPECT_TRUE(last.Done() && first.Done());
    EXPECT_THAT(written, ElementsAre("a2", "b1", "a3"));
}

TEST_F(BackgroundWriterTest, ToTheProgramAFileCountsAsWrittenAtOnce) {
    const std::function<void()> looks[] = {
        [&] { EXPECT_EQ(Files::Read(m_path).value(), "new"); },
        [&] { EXPECT_EQ(Files::Size(m_path).value(), 3); },
        [&] { EXPECT_TRUE(Files::Exists(m_path)); },
        [&] { EXPECT_THAT(Files::List(m_folder / "saves").value(), ElementsAre(m_path)); },
        [&] { EXPECT_TRUE(Files::Append(m_path, "er") && Files::Size(m_path).value() == 5); },
        [&] { EXPECT_TRUE(Files::Move(m_path, m_folder / "moved") && !Files::Exists(m_path)); },
        [&] { EXPECT_TRUE(Files::Delete(m_path) && !Files::Exists(m_path)); },
        [&] { EXPECT_TRUE(Files::DeleteFolder(m_folder.Path()) && !Files::Exists(m_path)); }};
    for (const auto& look : looks) {
        // The delay makes it likely that each look comes while the write is still under way.
        BackgroundWriter::Write(m_path, "new", {}, [](const std::string& path, const std::string& bytes) {
            std::this_thread::sleep_for(std::chrono::milliseconds(2));
            return Files::Write(path, bytes);
        });
        look();
        BackgroundWriter::Finish();
        // The last look has already deleted the whole folder, so deleting a missing folder must
        // succeed.
        Files::DeleteFolder(m_folder / "saves").value();
    }
}

TEST_F(BackgroundWriterTest, AFailureIsToldInALaterFrameAndLeavesTheOldFileWhole) {
    Complaints complaints;
    const auto onFailure = Bind<&Complaints::Add>(&complaints);
    Files::Write(m_path, "old").value();
    // Strikes the first write step from here on, so it must come after "old" is written.
    const Disk::Fault full(Disk::Step::Write, 0);
    BackgroundWriter::Write(m_path, "new", onFailure);
    EXPECT_EQ(Files::Read(m_path).value(), "old");
    BackgroundWriter::Write(m_path, "new", onFailure,
                            [](const auto&, const auto&) -> Result<> { throw std::runtime_error("out of order"); });
    EXPECT_EQ(Files::Read(m_path).value(), "old");
    // Both writes have failed by now, since the reads waited for them, but the callbacks are held
    // back until a frame runs.
    EXPECT_THAT(complaints.texts, ElementsAre());
    RunFrames(1);
    EXPECT_THAT(complaints.texts, ElementsAre(HasSubstr("No space left"), "out of order"));
}

TEST_F(BackgroundWriterTest, APausedOrEndingProgramLeavesNothingForLater) {
    // Doesn't use Files::Exists, which would wait for the writer.
    const auto isOnDisk = [](const std::string& path) { return std::filesystem::exists(path); };
    HoldUp();
    BackgroundWriter::Write(m_path, "before");
    GoOn();
    World::SetPaused(true);
    EXPECT_TRUE(isOnDisk(m_path));
    // While the program is paused, the file must be on the disk when Write() returns.
    BackgroundWriter::Write(m_folder / "during", "");
    EXPECT_TRUE(isOnDisk(m_folder / "during"));

    World::SetPaused(false);
    HoldUp();
    BackgroundWriter::Write(m_folder / "last", "");
    GoOn();
    Restart();
    EXPECT_TRUE(isOnDisk(m_folder / "last"));
}

}
