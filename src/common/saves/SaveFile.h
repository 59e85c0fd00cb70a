#pragma once
#include "common/saves/OldSaves.h"
#include "common/saves/PropertyList.h"
#include "engine/io/BackgroundWriter.h"

// What the player has to be told.
ENUMERATION(SaveTrouble, ProgressLost, CannotSave)

// "save.txt" in the data folder; the PropertyStore owns it. SaveText has its format. It is written in the background. A
// crash or a failed write leaves the old file whole. The last good save before it is kept as "save.previous.txt", and
// stands in for one that has been damaged. A damaged one is never overwritten, but goes to the OldSaves. Failures are
// logged.
class SaveFile : public Tracked {
public:
    static std::string Path();

    ~SaveFile() override { BackgroundWriter::Await(m_path); }

    // None if there is no file; no properties if nothing can be read.
    std::optional<PropertyList> Read();
    BackgroundWriter::Writing Write(std::string_view text);
    // For a player who has all data deleted.
    static void DeleteCopies();

    Listeners<SaveTrouble>& OnTrouble() { return m_onTrouble; }

private:
    enum class Condition {
        Doubtful, // or absent
        Good,
        Damaged,   // and still in its place
        OutOfReach // it could not be opened, and may be the only copy of the progress
    };

    void KeepCopyOfDoubtful(std::string_view text) const;
    PropertyList ReplaceDamaged(std::string_view reason, PropertyList remains);
    Result<> Replace(std::string_view text);
    Result<> MakeWay();
    void OnFailedWrite(const std::string& error);

    const std::string m_path = Path();
    const OldSaves m_oldSaves;
    Condition m_condition = Condition::Doubtful; // of the background while it writes
    Listeners<SaveTrouble> m_onTrouble;
};
