#include "common/saves/PropertyStore.h"
#include "common/saves/SaveFile.h"
#include "common/saves/SaveText.h"
#include "engine/io/Files.h"
#include "services/server/VriskServer.h"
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

// Test fixture with processes that run the game and are killed. Each starts from what the last one has left.
class KilledGame : public GameTest {
protected:
    static constexpr int markCount = 500;
    struct Progress {
        std::atomic<int> asked = 0;  // the newest save that may be on the disk
        std::atomic<int> onDisk = 0; // the newest save that must be on the disk
    };

    ~KilledGame() override { munmap(&m_progress, sizeof m_progress); }

    // Saves in every frame until the process is killed. Each save writes its number into 500 properties, so that the
    // test notices a mix of two saves.
    [[noreturn]] void SaveInEveryFrame() {
        prctl(PR_SET_PDEATHSIG, SIGKILL);
        Start();
        const SystemRef<VriskServer> server;
        if (!RunUntil([&] { return PropertyStore::IsSaveGameLoaded() && server->GetGameData().IsInitialised(); }, 30))
            _exit(1);
        while (true) {
            const int number = ++m_progress.asked;
            for (int mark = 0; mark < markCount; ++mark) PropertyStore::Store(fmt::format("Mark{}", mark), number);
            PropertyStore::SaveDelayed();
            RunFrames(1);
            if (number % 3 != 0) continue;
            BackgroundWriter::Finish();
            m_progress.onDisk = number;
        }
    }
    // Starts a process, waits until it has finished one save, and kills it during one of the next saves.
    void RunAndKill(double share) {
        const int before = m_progress.onDisk;
        const pid_t victim = fork();
        ASSERT_GE(victim, 0);
        if (victim == 0) SaveInEveryFrame();

        const auto start = std::chrono::steady_clock::now();
        while (m_progress.onDisk == before && std::chrono::steady_clock::now() - start < 5min)
            std::this_thread::sleep_for(100us);
        std::this_thread::sleep_for(20ms * share);
        kill(victim, SIGKILL);
        int status = 0;
        waitpid(victim, &status, 0);
        ASSERT_TRUE(WIFSIGNALED(status) && WTERMSIG(status) == SIGKILL && m_progress.onDisk > before);
    }

    Progress& m_progress =
        *new (mmap(nullptr, sizeof(Progress), PROT_READ | PROT_WRITE, MAP_SHARED | MAP_ANONYMOUS, -1, 0)) Progress;
};

TEST_F(KilledGame, LeavesTheOldOrTheNewSaveWhole) {
    std::mt19937 chance(1);
    for (int kills = 0; kills < 20; ++kills) {
        ASSERT_NO_FATAL_FAILURE(RunAndKill(std::uniform_real_distribution()(chance)));
        const SaveText::Contents save = SaveText::Parse(Files::Read(SaveFile::Path()).value()).value();
        ASSERT_TRUE(save.fitsItsCount && save.fitsItsChecksum);
        const std::string number = save.properties.Find("Mark0")->value;
        ASSERT_GE(std::stoi(number), m_progress.onDisk);
        ASSERT_LE(std::stoi(number), m_progress.asked);
        for (int mark = 1; mark < markCount; ++mark)
            ASSERT_EQ(save.properties.Find(fmt::format("Mark{}", mark))->value, number);
    }
}

}
