#pragma once
#include "core/Engine.h"
#include "shell/stacks/MenuEnums.h"

class HudContent_CardCollectionElement;
class TrackCardCollectable;

// Shows each character card that the runner picks up. A new card covers the one before, and the last one fades out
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

    Ref<Object> m_cardTarget;
    Ref<HudContent_CardCollectionElement> m_cardHudPrefab;
    float m_initialShowCardDelay = 0, m_successiveShowCardDelay = 0;
    // Cards that the runner collects shortly after each other form a chain. The chain's last card fades out after this
    // many seconds.
    float m_chainDuration = 2;

    std::vector<std::string> m_cardQueue; // character ids of the cards that are still to be shown
    std::vector<Ref<HudContent_CardCollectionElement>> m_hudCardsChained; // visible cards, the oldest first
    // All elements created so far. Unused ones are inactive.
    std::vector<Ref<HudContent_CardCollectionElement>> m_popUps;
    Ref<Running> m_chain;

    DESCRIBE(HudContent_CardCollection, Component, m_cardTarget, m_cardHudPrefab, m_initialShowCardDelay,
             m_successiveShowCardDelay, m_chainDuration)
};
