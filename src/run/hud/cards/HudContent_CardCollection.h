#pragma once
#include "core/Engine.h"
#include "shell/stacks/MenuEnums.h"

class HudContent_CardCollectionElement;
class TrackCardCollectable;

// Shows each card that the runner picks up. Those that come close together cover each other in turn, and the last fades
// after a while. Part of the HUD.
class HudContent_CardCollection : public Component {
protected:
    void OnEnable() override;
    void OnDisable() override;

private:
    Routine ShowChain();
    void ShowCard(const std::string& characterID);
    HudContent_CardCollectionElement& FreePopUp();
    void RemoveCoveredCard();
    void Despawn();

    void Event_CardCollectibleCollected(const TrackCardCollectable& card);
    void Event_OnHudVisible(bool visible);
    void Event_MenuEnteringPage(MenuEnums page);

    // Authored
    Ref<Object> m_cardTarget;
    Ref<HudContent_CardCollectionElement> m_cardHudPrefab;
    float m_initialShowCardDelay = 0, m_successiveShowCardDelay = 0;
    float m_chainDuration = 2; // for which the last one stays

    std::vector<std::string> m_cardQueue; // ids: the collectibles themselves go back to their pool
    std::vector<Ref<HudContent_CardCollectionElement>> m_hudCardsChained; // the oldest first
    std::vector<Ref<HudContent_CardCollectionElement>> m_popUps; // all that were made; those not in use are off
    Ref<Running> m_chain;

    DESCRIBE(HudContent_CardCollection, Component, m_cardTarget, m_cardHudPrefab, m_initialShowCardDelay,
             m_successiveShowCardDelay, m_chainDuration)
};
