#pragma once
#include "progress/saves/SavedProgress.h"

class ActiveProperties;

// Notes what is spent of all that can be spent, and how many runs each device has begun. So two saves can be compared
// by what was earned, whatever is left of it: a device that has bought an upgrade lacks nothing that an older save has.
// The notes are part of the save. One for the world.
class EarningsLedger : public Tracked {
public:
    static constexpr std::string_view property = "EarningsLedger";

    // The names of the fields are the keys of the JSON.
    struct Entry {
        std::string m_name;
        int m_amount = 0;

        DESCRIBE(Entry, void, m_name, m_amount)
    };
    struct Record {
        static Record Of(const PropertyList& save); // empty for a save from before there was a ledger
        int SpentOf(std::string_view item) const;

        std::vector<Entry> m_spent; // by the names of the SavedProgress::Items
        std::vector<Entry> m_runs;  // by device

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
    bool m_hasChanged = false;          // since the last save
    PropertyList m_purses;              // all properties that hold something to spend, as of the last save
    std::vector<std::uint32_t> m_names; // CRCs of all its property names. The same names mean that no purse is new
    bool m_isNewGame = false;
};
