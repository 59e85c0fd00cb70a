#pragma once
#include "core/Engine.h"
#include "engine/io/Folders.h"

// Every save that the game lets go of, for whichever reason, stays for a while in the folder "old-saves" of the data
// folder, for example as "00007-replaced.txt". The newest has the highest number; the oldest are deleted when there are
// too many. docs/server.md tells how to get one back.
class OldSaves {
public:
    static constexpr int most = 30;
    static constexpr std::int64_t largestTotal = 16 << 20; // in bytes; the newest is kept whatever its size

    explicit OldSaves(std::string_view dataFolder = Folders::Data());

    // `reason` becomes part of the name. A text that is there already is not kept twice, but counts as the newest.
    Result<> Keep(std::string_view reason, std::string_view text) const;
    // The same for a file, which is moved there.
    Result<> Take(std::string_view reason, std::string_view path) const;
    // For a player who has all data deleted.
    Result<> DeleteAll() const;

private:
    std::vector<std::string> Kept() const; // paths, the oldest first
    std::string NextPath(std::string_view reason) const;
    void DeleteOldest() const;

    const std::string m_folder;
};
