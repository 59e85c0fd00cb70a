/*
 * Checks that failed output reaches the program as an error instead of a deadly signal, and that
 * SIGTERM can still end it. Each body runs in the child process of EXPECT_EXIT, so its limits and
 * handlers don't reach the other tests.
 */
#include "engine/device/Signals.h"
#include "engine/io/Files.h"
#include "support/TemporaryFolder.h"
#include <csignal>
#include <gmock/gmock.h>
#include <sys/resource.h>
#include <unistd.h>

using namespace engine;

namespace {

TEST(Signals, AFileBeyondTheUsersLimitFailsAndTheProgramGoesOn) {
    const TemporaryFolder folder;
    const std::string path = folder / "save";
    ASSERT_TRUE(Files::Write(path, "old"));
    const auto writeBeyondLimit = [&] {
        // Writing past this size raises SIGXFSZ, which ends a process by default.
        const rlimit limit{.rlim_cur = 1024, .rlim_max = 1024};
        setrlimit(RLIMIT_FSIZE, &limit);
        Signals::Install();
        _exit(Files::Write(path, std::string(4096, 'x')) ? 1 : 0);
    };
    EXPECT_EXIT(writeBeyondLimit(), testing::ExitedWithCode(0), "");
    // The failed write must leave the old content whole.
    EXPECT_EQ(Files::Read(path).value(), "old");
}

TEST(Signals, OutputThatNobodyReadsFailsAndTheProgramGoesOn) {
    const auto writeToNobody = [] {
        int ends[2];
        if (pipe(ends) != 0) _exit(2);
        // Without a reader, writing raises SIGPIPE.
        close(ends[0]);
        Signals::Install();
        _exit(write(ends[1], "x", 1) == 1 ? 1 : 0);
    };
    EXPECT_EXIT(writeToNobody(), testing::ExitedWithCode(0), "");
}

TEST(Signals, BehindAMessageTheFirstOneEndsTheProgram) {
    const auto terminate = [] {
        Signals::Install();
        Signals::EndAtOnce();
        std::raise(SIGTERM);
    };
    EXPECT_EXIT(terminate(), testing::KilledBySignal(SIGTERM), "");
}

}
