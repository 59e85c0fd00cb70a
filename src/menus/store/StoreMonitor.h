#pragma once
#include "progress/store/StoreEntry.h"
#include "progress/store/StorePurchases.h"

struct VriskServerConnectionInfo;

// Keeps the one store card on or below its object in step with an entry, outside the store page: a named one, or any
// that is on offer.
class StoreMonitor : public Component {
public:
    StoreEntry* Entry() const { return m_currentEntry; }
    const std::string& EntryID() const { return m_storeEntryID; }
    void SetEntryID(std::string id);
    void SetIsMainMenu(bool isMainMenu) { m_isMainMenu = isMainMenu; }

    // Chooses the entry anew; nothing while it is not enabled or the store has not opened.
    void InitialiseEntry();
    void PopulateEntry();

protected:
    void OnStart() override;
    void OnEnable() override;
    void OnDisable() override { m_displayed = false; }

private:
    StoreEntry* NamedEntry() const;
    static StoreEntry* RandomEntry();

    void Event_OnStorePurchaseStarted(const StoreEntry*) { PopulateEntry(); }
    void Event_OnStorePurchaseCompleted(const StoreEntry*, StorePurchases::Result) { PopulateEntry(); }
    void Event_VriskServerConnectionAttempt(const VriskServerConnectionInfo&) { PopulateEntry(); }

    // Authored
    std::string m_storeEntryID;
    bool m_randomiseEntry = false;                      // without an id
    StoreEntry::SupportedPlatforms m_PlatformOveride{}; // where the other is shown, if the first is not to be had
    std::string m_alternateStoreEntryID;
    bool m_isMainMenu = false, m_updateDownloadDisplay = false;

    StoreEntry* m_currentEntry = nullptr;
    bool m_displayed = false;

    DESCRIBE(StoreMonitor, Component, m_storeEntryID, m_randomiseEntry, m_PlatformOveride, m_alternateStoreEntryID,
             m_isMainMenu, m_updateDownloadDisplay)
};
