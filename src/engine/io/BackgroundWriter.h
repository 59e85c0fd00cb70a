#pragma once
#include "engine/base/Callback.h"
#include "engine/base/Result.h"
#include <functional>
#include <string>
#include <string_view>

// Writes files on its own thread, because a disk can take longer than a frame. A file can be read directly after
// Write(): the functions of Files first wait for pending writes.
//
// A crash of the program loses pending writes. So wait for the write before you tell a server that the file is saved:
//     co_await BackgroundWriter::Write(path, receipt);
namespace engine::BackgroundWriter {

// A file write that runs in the background. `co_await` continues when the file is written or the write has failed.
class Writing {
public:
    Writing() = default;
    explicit Writing(std::uint64_t number) : m_number(number) {}
    // If Clock::Repeatable() is true, as in tests, first waits until the write is over, so that it takes the same
    // number of frames each time.
    bool Done() const;

private:
    std::uint64_t m_number = 0;
};

// A function that writes the file in place of Files::Write. It runs on the writer's thread: it may use Files, but no
// objects of the game.
using Method = std::function<Result<>(const std::string& path, const std::string& bytes)>;
// Called on the main thread when a write has failed: in a later frame, or at once while the program is paused.
using OnFailure = Callback<void(const std::string& error)>;

// Writes a file in the background. But while the program is paused, returns only when the file is written, because the
// system may end the program at any time.
// Without `onFailure`, a failure is logged.
Writing Write(std::string_view path, std::string_view bytes, OnFailure onFailure = {}, Method method = {});

// Waits until all files are written, and reports failures.
void Finish();
// Waits for the background writes of all files in the same folder as `path`. If `path` is a folder, also waits for the
// writes of all files inside it. The functions of Files call this before they read or change a file.
void Await(std::string_view path);

}
