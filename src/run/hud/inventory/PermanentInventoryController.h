#pragma once
#include "core/systems/MonoSingleton.h"
#include "run/hud/inventory/InventoryType.h"
#include "shell/stacks/MenuEnums.h"

class DailyCollectibleTrackItem;
class HudContent_CollectableItem;
class PermanentInventoryItem;
class PermanentInventoryItemAnimatedCounter;
class TrackCardCollectable;
class UnscaledTimeAnimation;

// Chooses which counters the run's top bar shows. Normally this is the counter of a live event. Other counters appear
// when their value changes.
class PermanentInventoryController : public MonoSingleton<PermanentInventoryController> {
public:
    using InventoryType = ::InventoryType;

    InventoryType GetDefaultType() const;
    bool IsInventoryTypeActive(InventoryType type) const {
        return std::ranges::count(m_activeInventoryTypes, type) > 0;
    }
    // Shows the counter for `type` beside the counters that are already visible.
    void ShowActiveInventory(InventoryType type, bool instant);
    // Shows the counter for `type` in the place of the first visible counter.
    void SwitchActiveInventory(InventoryType type, bool hideAutomatically);
    void Hide(InventoryType type, bool instant);

    // Makes a counter keep its old number until reward icons have flown to it. Call this before the reward is paid out.
    // Afterwards call ShowCounterForRewardParticles(), SpawnRewardParticles() and HideCounterForRewardParticles().
    void PrepareForRewardParticles(InventoryType type) const;
    void ShowCounterForRewardParticles(InventoryType type);
    // Lets icons fly from `source` to the counter. Returns false if no icons can fly.
    bool SpawnRewardParticles(InventoryType type, Ref<Object> source, int amount) const;
    void HideCounterForRewardParticles(InventoryType type);

protected:
    void OnEnable() override;
    void OnDisable() override;
    void OnUpdate() override;

private:
    Ref<PermanentInventoryItem> Item(InventoryType type) const;
    InventoryType FirstShown() const {
        return m_activeInventoryTypes.empty() ? InventoryType::None : m_activeInventoryTypes.front();
    }
    void Rebuildlayout() const;
    void CountDownToDefault();
    Routine HideThenShowDefault();
    void EnterReviveSequence();
    Routine ExitReviveSequence();
    void OutroPauseButton() const;
    void IntroPauseButton(bool instant) const;

    void Event_MenuEnteringPage(MenuEnums page);
    void Event_MenuLeavingPage(MenuEnums page);
    void Event_OnContinueGameCancel() { m_reviveUsed = false; }
    void Event_OnSpringEnd() { StartRoutine(HideThenShowDefault()); }
    void Event_DailyCollectibleTrackItemCollected(const DailyCollectibleTrackItem&);
    void Event_CardCollectibleCollected(const TrackCardCollectable& card);

    std::vector<Ref<PermanentInventoryItem>> m_inventoryItems; // indexed by InventoryType
    Ref<HudContent_CollectableItem> m_collectableItem;
    Ref<UnscaledTimeAnimation> m_pauseButtonAnimation; // needs the animation clips "intro" and "outro"
    float m_spacingX = 15, m_showDuration = 3;

    std::vector<InventoryType> m_activeInventoryTypes; // visible counters, from right to left
    std::optional<float> m_timeTillHide;
    double m_eventProgressLastFrame = 0;
    std::string m_lastCharacterCollected;
    int m_lastStarRings = 0;
    bool m_reviveUsed = false;

    DESCRIBE(PermanentInventoryController, MonoSingleton<PermanentInventoryController>, m_inventoryItems,
             m_collectableItem, m_pauseButtonAnimation, m_spacingX, m_showDuration)
};
