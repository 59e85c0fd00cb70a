#include "run/hud/inventory/PermanentInventoryController.h"
#include "common/events/EventDispatch.h"
#include "common/ui/timing/UnscaledTimeAnimation.h"
#include "engine/ui/Rectangle.h"
#include "progress/characters/cards/CharacterCardSystem.h"
#include "progress/wallets/RingStorage.h"
#include "run/collectables/DailyCollectibleTrackItem.h"
#include "run/collectables/cards/TrackCardCollectable.h"
#include "run/hud/inventory/HudContent_CollectableItem.h"
#include "run/hud/inventory/PermanentInventoryItemAnimatedCounter.h"
#include "run/hud/inventory/PermanentInventoryItemCharacterCards.h"

REGISTER_TYPE(PermanentInventoryController);

using enum InventoryType;

void PermanentInventoryController::OnEnable() {
    using Self = PermanentInventoryController;
    const auto listen = [this](EventName name, auto handler) { EventDispatch::RegisterInterest(name, this, handler); };
    listen("MenuEnteringPage", &Self::Event_MenuEnteringPage);
    listen("MenuLeavingPage", &Self::Event_MenuLeavingPage);
    listen("OnContinueGameCancel", &Self::Event_OnContinueGameCancel);
    listen("OnSpringEnd", &Self::Event_OnSpringEnd);
    listen("DailyCollectibleTrackItemCollected", &Self::Event_DailyCollectibleTrackItemCollected);
    EventDispatch::RegisterInterest("CardCollectibleCollected", this, &Self::Event_CardCollectibleCollected,
                                    EventDispatch::Priority::Lowest);

    m_lastCharacterCollected.clear();
    m_collectableItem->Initialise();
    m_eventProgressLastFrame = m_collectableItem->EventEffectProgress();
    m_lastStarRings = RingStorage::TotalStarRings();
    m_activeInventoryTypes.clear();
    m_activeInventoryTypes.reserve(m_inventoryItems.size());
    m_timeTillHide.reset();
    for (int type = 0; type < std::ssize(m_inventoryItems); ++type) {
        m_inventoryItems[type]->Initialise(InventoryType(type));
        m_inventoryItems[type]->Outro(/*instant=*/true);
    }
    ShowActiveInventory(GetDefaultType(), /*instant=*/true);
    IntroPauseButton(/*instant=*/true);
}

void PermanentInventoryController::OnDisable() { EventDispatch::UnregisterAllInterest(this); }

void PermanentInventoryController::OnUpdate() {
    if (m_eventProgressLastFrame != m_collectableItem->EventEffectProgress()) {
        m_eventProgressLastFrame = m_collectableItem->EventEffectProgress();
        SwitchActiveInventory(EventTokens, /*hideAutomatically=*/false);
    } else if (m_lastStarRings != RingStorage::TotalStarRings()) {
        m_lastStarRings = RingStorage::TotalStarRings();
        SwitchActiveInventory(Korvex, /*hideAutomatically=*/true);
    } else if (m_timeTillHide) {
        CountDownToDefault();
    }
    if (IsInventoryTypeActive(EventTokens) && !m_collectableItem->HasCountToShow()) Hide(EventTokens, /*instant=*/true);
}

void PermanentInventoryController::CountDownToDefault() {
    *m_timeTillHide -= Clock::FrameTime();
    if (*m_timeTillHide > 0) return;
    m_timeTillHide.reset();
    const InventoryType usual = GetDefaultType();
    if (usual != None && !IsInventoryTypeActive(usual)) SwitchActiveInventory(usual, /*hideAutomatically=*/false);
    else if (m_activeInventoryTypes.size() == 1) Hide(FirstShown(), /*instant=*/false);
}

InventoryType PermanentInventoryController::GetDefaultType() const {
    if (CharacterCardSystem::Instance().HasSpotlitCards(CharacterCardSystem::CardWeightingTypes::TrackDropWeighting))
        return SpotlitCharacterCards;
    return m_collectableItem->IsTrackingEffect() ? EventTokens : None;
}

Ref<PermanentInventoryItem> PermanentInventoryController::Item(InventoryType type) const {
    return std::size_t(type) < m_inventoryItems.size() ? m_inventoryItems[int(type)] : nullptr;
}

void PermanentInventoryController::ShowActiveInventory(InventoryType type, bool instant) {
    if (!Item(type) || IsInventoryTypeActive(type)) return;
    Item(type)->Intro(instant);
    m_activeInventoryTypes.push_back(type);
    Rebuildlayout();
}

void PermanentInventoryController::SwitchActiveInventory(InventoryType type, bool hideAutomatically) {
    if (!Item(type) || IsInventoryTypeActive(type)) return;
    Hide(FirstShown(), /*instant=*/false);
    ShowActiveInventory(type, /*instant=*/false);
    m_timeTillHide = hideAutomatically ? std::optional(m_showDuration) : std::nullopt;
}

void PermanentInventoryController::Hide(InventoryType type, bool instant) {
    if (!Item(type)) return;
    Item(type)->Outro(instant);
    if (std::erase(m_activeInventoryTypes, type) > 0) m_timeTillHide.reset();
}

void PermanentInventoryController::Rebuildlayout() const {
    float x = 0;
    for (const InventoryType type : m_activeInventoryTypes) {
        Rectangle& counter = Rectangle::Of(*Item(type));
        counter.SetAnchoredPosition({x, counter.AnchoredPosition().y});
        x -= counter.Width() + m_spacingX;
    }
}

Routine PermanentInventoryController::HideThenShowDefault() {
    if (const Ref<PermanentInventoryItem> leaving = Item(FirstShown())) {
        Hide(FirstShown(), /*instant=*/false);
        co_await Until([&] { return !leaving->OutroInProgress(); });
    }
    ShowActiveInventory(GetDefaultType(), /*instant=*/false);
}

void PermanentInventoryController::Event_DailyCollectibleTrackItemCollected(const DailyCollectibleTrackItem&) {
    SwitchActiveInventory(DailyCollectibles, /*hideAutomatically=*/true);
}

void PermanentInventoryController::Event_CardCollectibleCollected(const TrackCardCollectable& card) {
    const std::string_view character = PermanentInventoryItemCharacterCards::SpotlitCharacterOf(card);
    if (character.empty() || character == m_lastCharacterCollected) return;
    m_lastCharacterCollected = character;
    SwitchActiveInventory(SpotlitCharacterCards, /*hideAutomatically=*/false);
}

void PermanentInventoryController::PrepareForRewardParticles(InventoryType type) const {
    if (const auto counter = Item(type).As<PermanentInventoryItemAnimatedCounter>())
        counter->PrepareForRewardParticles();
}

void PermanentInventoryController::ShowCounterForRewardParticles(InventoryType type) {
    m_lastStarRings = RingStorage::TotalStarRings();
    SwitchActiveInventory(type, /*hideAutomatically=*/false);
    m_timeTillHide.reset();
}

bool PermanentInventoryController::SpawnRewardParticles(InventoryType type, Ref<Object> source, int amount) const {
    const auto counter = Item(type).As<PermanentInventoryItemAnimatedCounter>();
    return counter && source && amount > 0 && counter->SpawnRewardParticles(*source, amount);
}

void PermanentInventoryController::HideCounterForRewardParticles(InventoryType type) {
    if (IsInventoryTypeActive(type)) Hide(type, /*instant=*/false);
}

void PermanentInventoryController::Event_MenuEnteringPage(MenuEnums page) {
    if (page == MenuEnums::menu_revive_continue) EnterReviveSequence();
    if (page == MenuEnums::menu_pause) OutroPauseButton();
}

void PermanentInventoryController::Event_MenuLeavingPage(MenuEnums page) {
    if (page == MenuEnums::menu_revive_continue) StartRoutine(ExitReviveSequence());
    if (page == MenuEnums::menu_pause) IntroPauseButton(/*instant=*/false);
}

// Shows the star rings for the revive page. Event tokens stay visible, so that the player sees what could be lost.
// Cards are hidden, because the page lists them itself.
void PermanentInventoryController::EnterReviveSequence() {
    m_reviveUsed = true;
    OutroPauseButton();
    const InventoryType staying = GetDefaultType() == EventTokens ? EventTokens : None;
    if (FirstShown() != staying && FirstShown() != Korvex) Hide(FirstShown(), /*instant=*/false);
    ShowActiveInventory(staying, /*instant=*/false);
    ShowActiveInventory(Korvex, /*instant=*/false);
    m_timeTillHide.reset();
}

Routine PermanentInventoryController::ExitReviveSequence() {
    m_lastStarRings = RingStorage::TotalStarRings();
    co_await NextFrame();
    Hide(Korvex, /*instant=*/false);
    if (!m_reviveUsed) co_return;
    IntroPauseButton(/*instant=*/false);
    ShowActiveInventory(GetDefaultType(), /*instant=*/false);
}

void PermanentInventoryController::OutroPauseButton() const { m_pauseButtonAnimation->Play("outro"); }

void PermanentInventoryController::IntroPauseButton(bool instant) const {
    if (instant) m_pauseButtonAnimation->StopAtEnd("intro");
    else m_pauseButtonAnimation->Play("intro");
}
