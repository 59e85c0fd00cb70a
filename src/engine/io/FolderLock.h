#pragma once
#include "engine/base/Result.h"
#include <string>
#include <string_view>

namespace engine {

// Keeps a folder for one program, until it goes or the program ends, however it ends.
class FolderLock {
public:
    explicit FolderLock(std::string path);
    FolderLock(const FolderLock&) = delete;
    ~FolderLock();

    // A folder that can't be made or locked at all is not taken: who writes there hears of it.
    bool IsTakenByAnother() const { return m_isTaken; }

    // For Files, before it changes anything at that path. It fails in a folder that was kept, if another one has come
    // in its place: that may hold the newer progress of another game. One that has merely gone is made and kept anew.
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
