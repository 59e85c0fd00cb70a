#pragma once
#include "common/saves/PropertyList.h"

// "save.txt" in the data folder; the PropertyStore owns it. A crash or a failed write leaves the old file whole, and a
// damaged one is never overwritten: it is kept as "save.damaged-1.txt", or under the next free number.
class SaveFile {
public:
    static std::string Path();

    // None if there is no file; no properties if it cannot be read.
    std::optional<PropertyList> Read();
    // A failure is logged.
    void Write(std::string_view text);
    // For a player who has all data deleted. A failure is logged.
    static void DeleteDamagedCopies();

private:
    Result<> MoveUnreadableAside();

    bool m_unreadableInPlace = false;
};
