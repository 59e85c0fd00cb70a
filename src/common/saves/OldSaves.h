#pragma once
#include "core/Engine.h"
#include "engine/io/Folders.h"

// Keeps the saves that the game replaces or deletes, in the folder "old-saves". docs/server.md explains how to restore
// a save.
class OldSaves {
public:
    static constexpr int most = 30;
    // Limit for all old saves together, in bytes. The newest save is always kept.
    static constexpr std::int64_t largestTotal = 16 << 20;

    explicit OldSaves(std::string_view dataFolder = Folders::Data());

    // Stores the text of a save in a new file, with `reason` in the file name. If an older file already contains this
    // text, only renames that file.
    Result<> Keep(std::string_view reason, std::string_view text) const;
    // Moves a file into the folder of the old saves. `reason` becomes part of the file name.
    Result<> Take(std::string_view reason, std::string_view path) const;
    // Deletes the copies of all earlier saves. Only called when the player deletes all data.
    Result<> DeleteAll() const;

private:
    std::vector<std::string> Kept() const; // paths of the old saves, the oldest first
    std::string NextPath(std::string_view reason) const;
    void DeleteOldest() const;

    const std::string m_folder;
};
