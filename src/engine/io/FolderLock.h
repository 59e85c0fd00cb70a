#pragma once
#include <string>

namespace engine {

// Keeps a folder for one program, until it goes or the program ends, however it ends.
class FolderLock {
public:
    explicit FolderLock(const std::string& folder);
    FolderLock(const FolderLock&) = delete;
    ~FolderLock();

    // A folder that can't be made or locked at all is not taken: who writes there hears of it.
    bool IsTakenByAnother() const { return m_isTaken; }

private:
    int m_folder = -1;
    bool m_isTaken = false;
};

}
