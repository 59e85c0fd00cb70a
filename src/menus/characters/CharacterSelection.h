#pragma once
#include "core/systems/MonoSingleton.h"
#include "progress/liveevents/Event.h"
#include "progress/store/StorePurchases.h"

class IEventBannerProvider;
class TicketEventButtonContent;
struct StoreEntry;

// The play button and the event button of the main menu. Play starts a run with the selected character, or offers a
// locked character for sale.
class CharacterSelection : public MonoSingleton<CharacterSelection> {
public:
    ENUMERATION(EButtons, Play, Events)
    ENUMERATION(EButtonState, Uninitialised, Enabled, Disabled)

    // True if play was pressed before the track was ready.
    static bool PlayPendingTrackGeneration() { return NotNull() && Instance()->m_playPendingTrackGeneration; }
    // True if the player changed the character on the main menu before starting the last run.
    bool IsCharacterChanged() const { return m_isCharacterChanged; }

    void Trigger_OnPlaySelected();
    void Trigger_OnEventSelected() { OnEventSelected(); }
    void Trigger_AcceptPurchase() { StartCharacterPurchase(GetPendingStoreEntryID()); }
    void Trigger_CharacterScrolling();
    void Trigger_CharacterIdle();

    void StartCharacterPurchase(std::string_view storeEntryID);
    static bool AreEventTimesOverlapping(const IEventBannerProvider* a, const IEventBannerProvider* b);

    // Bindings in the content files can read these.
    bool m_playBtnEnabled = true, m_eventBtnEnabled = false, m_eventButtonInteractable = true;
    std::string m_boostSlotsUsed = "0/3";

protected:
    void OnEnable() override;
    void OnUpdate() override;
    void OnDisable() override;

private:
    void StartNewRun();
    void OfferCharacter(const std::string& characterID);
    std::string GetPendingStoreEntryID() const;
    void WaitForTrack(bool waits);
    bool OnBackButton();

    void UpdateButtonDisplay();
    EButtonState GetPlayButtonState() const;
    void SetButtonState(EButtons button, EButtonState state);
    void CacheEventBannerProvider();
    void OnEventSelected();
    void SetIsMainMenu(bool isMainMenu) const;

    void Event_OnStorePurchaseCompleted(const StoreEntry* entry, StorePurchases::Result result);
    void Event_EventAction(const Event&, Event::EventActions) { CacheEventBannerProvider(); }
    void Event_EventEffectAction(const EventEffect&, EventEffect::EffectActions action);

    Ref<TicketEventButtonContent> m_kanvuTicketEventButtonContent;

    std::string m_lastSelectedCharacterID = "Zolt", m_pendingCharacterID;
    std::string m_storeEntryOverrideID; // if not empty, is bought in place of the pending character's own store entry
    const StoreEntry* m_pendingPurchase = nullptr;
    Ref<IEventBannerProvider> m_cachedEventBannerProvider;
    bool m_playPendingTrackGeneration = false, m_isCharacterChanged = false;

    DESCRIBE(CharacterSelection, MonoSingleton<CharacterSelection>, m_kanvuTicketEventButtonContent, m_playBtnEnabled,
             m_eventBtnEnabled, m_eventButtonInteractable, m_boostSlotsUsed, Trigger_OnPlaySelected,
             Trigger_OnEventSelected, Trigger_AcceptPurchase, Trigger_CharacterScrolling, Trigger_CharacterIdle)
};
