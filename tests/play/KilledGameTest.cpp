#include "common/saves/PropertyStore.h"
#include "common/saves/SaveFile.h"
#include "online/server/VriskServer.h"
#include "support/GameTest.h"
#include <atomic>
#include <csignal>
#include <random>
#include <sys/mman.h>
#include <sys/prctl.h>
#include <sys/wait.h>
#include <thread>
#include <unistd.h>

namespace {

using namespace std::chrono_literals;

// The game boots once. Each victim is a fork of it, which spares a hundred boots.
class KilledGame : public GameTest {
protected:
    static constexpr int markCount = 500;

    ~KilledGame() override { munmap(&m_lastSaved, sizeof m_lastSaved); }

    // Each save writes its number into all marks, so that a mix of two shows.
    [[noreturn]] void SaveInEveryFrame() {
        prctl(PR_SET_PDEATHSIG, SIGKILL);
        for (int number = m_lastSaved + 1;; ++number) {
            for (int mark = 0; mark < markCount; ++mark) PropertyStore::Store(fmt::format("Mark{}", mark), number);
            PropertyStore::SaveDelayed();
            RunFrames(1);
            m_lastSaved = number;
        }
    }
    // Lets it finish one save, and kills it within the next few.
    void RunAndKill(double share) {
        const int before = m_lastSaved;
        const auto start = std::chrono::steady_clock::now();
        const pid_t victim = fork();
        ASSERT_GE(victim, 0);
        if (victim == 0) SaveInEveryFrame();

        while (m_lastSaved == before && std::chrono::steady_clock::now() - start < 30s)
            std::this_thread::sleep_for(100us);
        std::this_thread::sleep_for(std::min<std::chrono::nanoseconds>(std::chrono::steady_clock::now() - start, 10ms) *
                                    share);
        kill(victim, SIGKILL);
        int status = 0;
        waitpid(victim, &status, 0);
        ASSERT_TRUE(WIFSIGNALED(status) && WTERMSIG(status) == SIGKILL && m_lastSaved > before);
    }

    std::atomic<int>& m_lastSaved =
        *new (mmap(nullptr, sizeof(std::atomic<int>), PROT_READ | PROT_WRITE, MAP_SHARED | MAP_ANONYMOUS, -1, 0))
            std::atomic<int>(0);
};

TEST_F(KilledGame, LeavesTheOldOrTheNewSaveWhole) {
    Start();
    const SystemRef<VriskServer> server;
    ASSERT_TRUE(
        RunUntil([&] { return PropertyStore::IsSaveGameLoaded() && server->GetGameData().IsInitialised(); }, 30));

    std::mt19937 chance(1);
    for (int kills = 0; kills < 100; ++kills) {
        ASSERT_NO_FATAL_FAILURE(RunAndKill(std::uniform_real_distribution()(chance)));
        const ActiveProperties saved{SaveFile().Read().value()}; // any damage is a logged error
        const int number = saved.GetInt("Mark0");
        ASSERT_THAT(number, testing::AnyOf(m_lastSaved.load(), m_lastSaved + 1));
        for (int mark = 1; mark < markCount; ++mark) ASSERT_EQ(saved.GetInt(fmt::format("Mark{}", mark)), number);
        m_lastSaved = number;
    }
}

}
