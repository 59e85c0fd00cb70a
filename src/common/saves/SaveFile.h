#pragma once
#include "common/saves/PropertyList.h"
#include "engine/io/BackgroundWriter.h"

// Problems with the save that are shown to the player.
ENUMERATION(SaveTrouble, ProgressLost, CannotSave)

// The file "save.txt" with the player's progress. A crash or a failed write leaves the old file intact. If the file is
// damaged, "save.previous.txt" is loaded instead.
class SaveFile : public Tracked {
public:
    static std::string Path();

    ~SaveFile() override { BackgroundWriter::Await(m_path); }

    // Returns nothing if there is no file. If the file is damaged or cannot be opened, returns the previous save.
    // Without a previous save, returns what could be read.
    std::optional<PropertyList> Read();
    BackgroundWriter::Writing Write(std::string_view text);
    // Deletes "save.previous.txt" and "save.damaged.txt". Only called when the player deletes all data.
    static void DeleteCopies();

    Listeners<SaveTrouble>& OnTrouble() { return m_onTrouble; }

private:
    enum class Condition {
        Doubtful, // "save.txt" is missing, or its checksum is wrong
        Good,
        Damaged,   // "save.txt" must be copied to "save.damaged.txt" before the next write
        OutOfReach // "save.txt" could not be opened, and must not be overwritten
    };

    PropertyList ReplaceDamaged(std::string_view reason, PropertyList remains);
    Result<> Replace(std::string_view text);
    Result<> MakeWay();
    void OnFailedWrite(const std::string& error);

    const std::string m_path = Path();
    Condition m_condition = Condition::Doubtful; // only the background thread may use this while a write is in progress
    Listeners<SaveTrouble> m_onTrouble;
};
