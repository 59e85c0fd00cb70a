#pragma once
#include "progress/saves/SavedProgress.h"

class ActiveProperties;

// Records in the save how much the player has spent. Two saves can then be compared by what was earned: the amount left
// plus the amount spent.
class EarningsLedger : public Tracked {
public:
    static constexpr std::string_view property = "EarningsLedger";

    // A counter in the save: the spent amount of an item, or the number of runs on a device. Field names are JSON keys.
    struct Entry {
        std::string m_name;
        int m_amount = 0;

        DESCRIBE(Entry, void, m_name, m_amount)
    };
    struct Record {
        static Record Of(const PropertyList& save); // empty if the save has no such record
        int SpentOf(std::string_view item) const;

        std::vector<Entry> m_spent; // how much of each item was spent; items are named as in SavedProgress::Items
        std::vector<Entry> m_runs;  // number of runs on each of the player's devices

        DESCRIBE(Record, void, m_spent, m_runs)
    };

    EarningsLedger();

private:
    void Event_OnGameDataLoaded(const ActiveProperties& properties);
    void Event_OnNewGameStarted();
    void Event_OnGameDataSaveRequest();
    void TakeNewPurses(const PropertyList& save);
    void NoteSpending(const SavedProgress::Items& before, const SavedProgress::Items& now);
    void Add(std::vector<Entry>& entries, std::string_view name, int amount);

    Record m_record;
    bool m_hasChanged = false; // true if m_record has changed since the last save
    PropertyList m_purses;     // last saved amounts of rings, gems and everything else that can be spent
    // Checksums of all property names in the last save. As long as they stay the same, the save has no new property.
    std::vector<std::uint32_t> m_names;
    bool m_isNewGame = false;
};
