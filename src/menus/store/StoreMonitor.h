#pragma once
#include "progress/store/StoreEntry.h"
#include "progress/store/StorePurchases.h"

struct VriskServerConnectionInfo;

// Shows one store entry outside the store page: a certain entry, or a random one that the player can buy. Updates the
// StoreEntryController on this object or on a child object.
class StoreMonitor : public Component {
public:
    StoreEntry* Entry() const { return m_currentEntry; }
    const std::string& EntryID() const { return m_storeEntryID; }
    void SetEntryID(std::string id);
    void SetIsMainMenu(bool isMainMenu) { m_isMainMenu = isMainMenu; }

    // Does nothing while this component is disabled, or before StoreContent is ready.
    void InitialiseEntry();
    void PopulateEntry();

protected:
    void OnStart() override;
    void OnEnable() override { StartRoutine(Display()); }
    void OnDisable() override { m_displayed = false; }

private:
    Routine Display();
    StoreEntry* NamedEntry() const;
    static StoreEntry* RandomEntry();

    void Event_OnStorePurchaseStarted(const StoreEntry*) { PopulateEntry(); }
    void Event_OnStorePurchaseCompleted(const StoreEntry*, StorePurchases::Result) { PopulateEntry(); }
    void Event_VriskServerConnectionAttempt(const VriskServerConnectionInfo&) { PopulateEntry(); }

    std::string m_storeEntryID;
    bool m_randomiseEntry = false; // if true and m_storeEntryID is empty, shows a random entry
    // On these platforms, m_alternateStoreEntryID is used if the store has no entry with the id m_storeEntryID.
    StoreEntry::SupportedPlatforms m_PlatformOveride{};
    std::string m_alternateStoreEntryID;
    bool m_isMainMenu = false, m_updateDownloadDisplay = false;

    StoreEntry* m_currentEntry = nullptr;
    bool m_displayed = false;

    DESCRIBE(StoreMonitor, Component, m_storeEntryID, m_randomiseEntry, m_PlatformOveride, m_alternateStoreEntryID,
             m_isMainMenu, m_updateDownloadDisplay)
};
