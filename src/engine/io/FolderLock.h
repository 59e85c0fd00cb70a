#pragma once
#include "engine/base/Result.h"
#include <string>
#include <string_view>

namespace engine {

// Locks a folder, so that only one program uses it. The lock ends with this object or with the program, even in a
// crash.
class FolderLock {
public:
    explicit FolderLock(std::string path);
    FolderLock(const FolderLock&) = delete;
    ~FolderLock();

    // Also false if the folder can't be created or locked at all: the first write into it then reports the error.
    bool IsTakenByAnother() const { return m_isTaken; }

    // Must be called before the file at `path` is changed. Fails if the folder that the game has locked was replaced
    // meanwhile: another instance of the game may be using the new folder.
    static Result<> Check(std::string_view path);

private:
    void Take();
    bool Covers(std::string_view path) const;
    bool IsInPlace();

    const std::string m_path;
    int m_folder = -1;
    bool m_isTaken = false;
};

}
