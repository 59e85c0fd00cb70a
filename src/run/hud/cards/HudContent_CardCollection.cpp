#include "run/hud/cards/HudContent_CardCollection.h"
#include "common/events/EventDispatch.h"
#include "progress/characters/cards/CharacterCardImageLoader.h"
#include "run/collectables/cards/TrackCardCollectable.h"
#include "run/hud/cards/HudContent_CardCollectionElement.h"

REGISTER_TYPE(HudContent_CardCollection);

void HudContent_CardCollection::OnEnable() {
    using Self = HudContent_CardCollection;
    EventDispatch::RegisterInterest("CardCollectibleCollected", this, &Self::Event_CardCollectibleCollected);
    EventDispatch::RegisterInterest("OnHudVisible", this, &Self::Event_OnHudVisible);
    EventDispatch::RegisterInterest("MenuEnteringPage", this, &Self::Event_MenuEnteringPage);
    EventDispatch::RegisterInterest("OnNewGameStarted", this, &Self::Despawn);
}

void HudContent_CardCollection::OnDisable() {
    EventDispatch::UnregisterAllInterest(this);
    Despawn();
}

void HudContent_CardCollection::Event_CardCollectibleCollected(const TrackCardCollectable& card) {
    m_cardQueue.push_back(card.GetCardImageLoader().CharacterID());
    if (!m_chain) m_chain = StartRoutine(ShowChain());
}

Routine HudContent_CardCollection::ShowChain() {
    for (float delay = m_initialShowCardDelay; !m_cardQueue.empty(); delay = m_successiveShowCardDelay) {
        co_await Seconds(delay);
        ShowCard(m_cardQueue.front());
        m_cardQueue.erase(m_cardQueue.begin());
        const double end = Clock::Time() + m_chainDuration;
        co_await Until([&] { return !m_cardQueue.empty() || (Clock::Time() >= end && m_hudCardsChained.size() == 1); });
    }
    m_hudCardsChained.front()->Hide();
    m_hudCardsChained.clear();
}

void HudContent_CardCollection::ShowCard(const std::string& characterID) {
    HudContent_CardCollectionElement& popUp = FreePopUp();
    m_hudCardsChained.push_back(popUp);
    popUp.Show(characterID);
}

HudContent_CardCollectionElement& HudContent_CardCollection::FreePopUp() {
    for (const auto& popUp : m_popUps)
        if (!popUp->GetObject().SwitchedOn()) return *popUp;
    HudContent_CardCollectionElement& popUp = *m_popUps.emplace_back(CopyOf(*m_cardHudPrefab, m_cardTarget));
    popUp.OnShowFinished().Add(Bind<&HudContent_CardCollection::RemoveCoveredCard>(this));
    return popUp;
}

void HudContent_CardCollection::RemoveCoveredCard() {
    if (m_hudCardsChained.size() < 2) return;
    m_hudCardsChained.front()->HideImmediate();
    m_hudCardsChained.erase(m_hudCardsChained.begin());
}

void HudContent_CardCollection::Despawn() {
    StopRoutine(m_chain);
    m_cardQueue.clear();
    m_hudCardsChained.clear();
    for (const auto& popUp : m_popUps)
        if (popUp) popUp->HideImmediate();
}

void HudContent_CardCollection::Event_OnHudVisible(bool visible) {
    if (!visible) Despawn();
}

void HudContent_CardCollection::Event_MenuEnteringPage(MenuEnums page) {
    if (page == MenuEnums::menu_revive_continue || page == MenuEnums::menu_pause) Despawn();
}
