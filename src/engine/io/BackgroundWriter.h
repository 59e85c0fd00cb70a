#pragma once
#include "engine/base/Callback.h"
#include "engine/base/Result.h"
#include <functional>
#include <string>
#include <string_view>

// Writes files on a thread of its own, for a disk can take longer than a frame. They are written whole, in the order in
// which they were given; of several that wait in a row for one file only the newest is.
//
// To the program a file counts as written at once: whoever reads, changes or deletes it, or anything in its folder,
// through Files waits for it. But a crash may still undo it, as if it had never been asked for. So what somebody else
// is told, such as a server, is awaited before:
//     co_await BackgroundWriter::Write(path, receipt);
// A paused program may be ended at any time. From the pause on, and when the world goes, nothing is left for later.
namespace engine::BackgroundWriter {

// One write. `co_await` goes on when it is over, well or not.
class Writing {
public:
    Writing() = default;
    explicit Writing(std::uint64_t number) : m_number(number) {}
    // In a repeatable run asking waits for the disk, whose speed must not change the course of the frames.
    bool Done() const;

private:
    std::uint64_t m_number = 0;
};

// How the bytes come to their path, on the writer's thread: it may use Files, but nothing that belongs to the game.
using Method = std::function<Result<>(const std::string& path, const std::string& bytes)>;
// Comes on the main thread: in a later frame, or at once while the program is paused.
using OnFailure = Callback<void(const std::string& error)>;

// Without anybody to hear of it, a failure is logged.
Writing Write(std::string_view path, std::string_view bytes, OnFailure onFailure = {}, Method method = {});

// Waits until all has been written, and tells of failures.
void Finish();
// For Files: waits for what is to be written to this file or folder, or beside it.
void Await(std::string_view path);

}
