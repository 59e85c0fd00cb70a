#include "progress/saves/EarningsLedger.h"
#include "common/events/LoadEvent.h"
#include "common/saves/StoreRecord.h"
#include "engine/base/StartupTask.h"
#include "engine/device/Device.h"
#include "engine/io/Crypto.h"
#include "progress/tutorial/TutorialProgress.h"

namespace {

const StartupTask listen(StartupTask::BeforeFirstScene, [] { Shared<EarningsLedger>(); });

bool IsPurse(std::string_view property) {
    return std::ranges::any_of(SavedProgress::Kinds(), [&](const SavedProgress::Kind& kind) {
        return kind.trait == SavedProgress::Kind::Spendable && kind.IsIn(property);
    });
}

SavedProgress::Items ContentsOf(std::string_view purse, std::string_view text) {
    SavedProgress::Items items;
    for (const SavedProgress::Kind& kind : SavedProgress::Kinds())
        if (kind.trait == SavedProgress::Kind::Spendable && kind.IsIn(purse))
            kind.read({std::string(purse), std::string(text)}, {}, items);
    return items;
}

// Returns a short id of this device. Its length is enough to tell one player's devices apart.
std::string ThisDevice() { return Crypto::Md5Hex(Device::Identifier()).substr(0, 8); }

}

EarningsLedger::Record EarningsLedger::Record::Of(const PropertyList& save) {
    const PropertyList::Property* saved = save.Find(property);
    return saved ? JSONRecord::Read<Record>(saved->value).value_or(Record()) : Record();
}

int EarningsLedger::Record::SpentOf(std::string_view item) const {
    const auto entry = std::ranges::find(m_spent, item, &Entry::m_name);
    return entry == m_spent.end() ? 0 : entry->m_amount;
}

EarningsLedger::EarningsLedger() {
    LoadEvent::RegisterInterest(this, &EarningsLedger::Event_OnGameDataLoaded);
    EventDispatch::RegisterInterest("OnNewGameStarted", this, &EarningsLedger::Event_OnNewGameStarted);
    // Priority::Lowest: all other systems must store their values first.
    EventDispatch::RegisterInterest("OnGameDataSaveRequest", this, &EarningsLedger::Event_OnGameDataSaveRequest,
                                    EventDispatch::Priority::Lowest);
}

void EarningsLedger::Event_OnGameDataLoaded(const ActiveProperties& properties) {
    m_record = Record::Of(properties.properties);
    m_hasChanged = false;
    m_purses = {};
    m_names.clear();
    for (const PropertyList::Property& saved : properties.properties)
        if (IsPurse(saved.name)) m_purses.Set(saved.name, saved.value);
    m_isNewGame = m_purses.size() == 0;
}

void EarningsLedger::Event_OnNewGameStarted() {
    // The tutorial run doesn't count as progress.
    if (TutorialProgress::IsTrackTutorialEnabled()) return;
    Add(m_record.m_runs, ThisDevice(), 1);
    m_isNewGame = false;
}

void EarningsLedger::Event_OnGameDataSaveRequest() {
    const PropertyList& save = PropertyStore::GetActiveProperties().properties;
    for (const PropertyList::Property& purse : m_purses) {
        // Null if the player has spent everything, because the property is then removed from the save
        const PropertyList::Property* now = save.Find(purse.name);
        const std::string_view text = now ? std::string_view(now->value) : std::string_view();
        if (text == purse.value) continue;
        NoteSpending(ContentsOf(purse.name, purse.value), ContentsOf(purse.name, text));
        m_purses.Set(purse.name, text);
    }
    if (!std::ranges::equal(save, m_names, {}, &PropertyList::Property::nameCRC)) TakeNewPurses(save);
    if (std::exchange(m_hasChanged, false)) StoreRecord(property, m_record);
}

void EarningsLedger::TakeNewPurses(const PropertyList& save) {
    m_names.clear();
    for (const PropertyList::Property& purse : save) {
        m_names.push_back(purse.nameCRC);
        if (!IsPurse(purse.name) || m_purses.Find(purse.name)) continue;
        // The gifts at the start of a new game must not count as earned.
        if (m_isNewGame)
            for (const auto& [item, gift] : ContentsOf(purse.name, purse.value))
                Add(m_record.m_spent, item, -TruncateToInt(double(gift.amount)));
        m_purses.Set(purse.name, purse.value);
    }
    m_isNewGame = false;
}

void EarningsLedger::NoteSpending(const SavedProgress::Items& before, const SavedProgress::Items& now) {
    for (const auto& [item, had] : before) {
        const auto left = now.find(item);
        const std::int64_t spent = had.amount - (left == now.end() ? 0 : left->second.amount);
        if (spent > 0) Add(m_record.m_spent, item, TruncateToInt(double(spent)));
    }
}

void EarningsLedger::Add(std::vector<Entry>& entries, std::string_view name, int amount) {
    if (amount == 0) return;
    auto entry = std::ranges::find(entries, name, &Entry::m_name);
    if (entry == entries.end()) entry = entries.insert(entry, {std::string(name)});
    entry->m_amount = TruncateToInt(double(entry->m_amount) + amount);
    m_hasChanged = true;
}
