#include "engine/io/BackgroundWriter.h"
#include "engine/base/Clock.h"
#include "engine/base/Log.h"
#include "engine/base/Shared.h"
#include "engine/base/StartupTask.h"
#include "engine/io/Files.h"
#include "engine/io/Paths.h"
#include "engine/scene/World.h"
#include <algorithm>
#include <condition_variable>
#include <mutex>
#include <thread>

namespace engine::BackgroundWriter {

namespace {

thread_local bool t_isWriter = false;

struct Job {
    bool Concerns(std::string_view other) const {
        const std::string_view folder = Paths::Folder(path);
        return folder == Paths::Folder(other) ||
               (folder.starts_with(other) && (folder.size() == other.size() || folder[other.size()] == '/'));
    }

    std::string path, bytes;
    OnFailure onFailure;
    Method method;
    std::uint64_t number = 0;
};

class Writer : public Tracked {
public:
    Writer() : m_thread([this] { Work(); }) {
        World::During(Stage::Answers, Bind<&Writer::TellFailures>(this));
        if (World::Exists()) World::OnPause().Add(Bind<&Writer::OnPause>(this));
    }
    ~Writer() override {
        {
            const std::lock_guard lock(m_lock);
            m_isEnding = true;
        }
        m_wake.notify_one();
        m_thread.join();
        TellFailures();
    }

    Writing Add(std::string_view path, std::string_view bytes, OnFailure onFailure, Method method) {
        {
            const std::lock_guard lock(m_lock);
            Job& job = JobFor(path);
            job.path = path;
            job.bytes = bytes;
            job.onFailure = onFailure;
            job.method = std::move(method);
            job.number = ++m_lastNumber;
        }
        m_wake.notify_one();
        if (m_isPaused) Finish();
        return Writing(m_lastNumber);
    }

    bool IsDone(std::uint64_t number) {
        const std::lock_guard lock(m_lock);
        return m_doneNumber >= number;
    }

    void Await(std::string_view path) {
        AwaitUntil([&] {
            return !(m_isBusy && m_current.Concerns(path)) &&
                   std::ranges::none_of(m_waiting, [&](const Job& job) { return job.Concerns(path); });
        });
    }

    void Finish() {
        AwaitUntil([this] { return m_doneNumber == m_lastNumber; });
        TellFailures();
    }

private:
    struct FailedWrite {
        OnFailure onFailure;
        std::string error;
    };

    // Returns a job that the caller must fill with the new bytes for this file. If the newest waiting job is for the
    // same file, returns that job: its old bytes are outdated and needn't be written.
    Job& JobFor(std::string_view path) {
        if (!m_waiting.empty() && m_waiting.back().path == path) return m_waiting.back();
        if (m_spare.empty()) return m_waiting.emplace_back();
        m_waiting.push_back(std::move(m_spare.back()));
        m_spare.pop_back();
        return m_waiting.back();
    }

    template <class Condition> void AwaitUntil(Condition holds) {
        std::unique_lock lock(m_lock);
        m_progress.wait(lock, holds);
    }

    void Work() {
        t_isWriter = true;
        std::unique_lock lock(m_lock);
        while (true) {
            m_wake.wait(lock, [this] { return m_isEnding || !m_waiting.empty(); });
            if (m_waiting.empty()) return;
            m_current = std::move(m_waiting.front());
            m_waiting.erase(m_waiting.begin());
            m_isBusy = true;
            lock.unlock();
            const Result<> written = Write(m_current);
            lock.lock();
            m_isBusy = false;
            m_doneNumber = m_current.number;
            if (!written) m_failed.push_back({m_current.onFailure, written.error()});
            m_spare.push_back(std::move(m_current));
            m_progress.notify_all();
        }
    }

    static Result<> Write(const Job& job) try {
        return job.method ? job.method(job.path, job.bytes) : Files::Write(job.path, job.bytes);
    } catch (const std::exception& error) {
        return Failure(error.what());
    }

    void TellFailures() {
        std::vector<FailedWrite> failed;
        {
            const std::lock_guard lock(m_lock);
            failed.swap(m_failed);
        }
        for (const auto& [onFailure, error] : failed)
            if (onFailure) onFailure(error);
            else LogError("{}", error);
    }

    void OnPause(bool isPaused) {
        m_isPaused = isPaused;
        if (isPaused) Finish();
    }

    bool m_isPaused = false;

    // Protects all members below. But while m_isBusy is true, m_thread reads m_current without the lock. This is safe,
    // because no thread changes m_current during that time.
    std::mutex m_lock;
    std::condition_variable m_wake, m_progress;
    std::vector<Job> m_waiting, m_spare;
    Job m_current;
    std::vector<FailedWrite> m_failed;
    std::uint64_t m_lastNumber = 0, m_doneNumber = 0;
    bool m_isBusy = false, m_isEnding = false;

    std::thread m_thread; // must be the last member: the others must exist before the thread starts
};

// Makes the Writer when the program starts, so that its OnPause() is called at every pause of the program. OnPause()
// finishes all writes, because the system may end a paused program at any time.
const StartupTask open(StartupTask::ProgramStart, [] { Shared<Writer>(); });

}

bool Writing::Done() const {
    Writer* writer = SharedIfMade<Writer>();
    if (writer && Clock::Repeatable()) writer->Finish();
    return !writer || writer->IsDone(m_number);
}

Writing Write(std::string_view path, std::string_view bytes, OnFailure onFailure, Method method) {
    return Shared<Writer>().Add(path, bytes, onFailure, std::move(method));
}

void Finish() {
    if (Writer* writer = SharedIfMade<Writer>()) writer->Finish();
}

void Await(std::string_view path) {
    if (t_isWriter) return;
    if (Writer* writer = SharedIfMade<Writer>()) writer->Await(path);
}

}
