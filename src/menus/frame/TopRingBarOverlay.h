#pragma once

#include <string>

#include "core/systems/HasInstance.h"
#include "progress/wallets/RingStorage.h"
#include "shell/stacks/MenuEnums.h"
#include "shell/stacks/OverlayRoot.h"

class ActiveProperties;
namespace engine {
class ParticleEffect;
class Rectangle;
class SoundClip;
class Sprite;
}
class ToolTip;
enum class RewardParticleType : int;

// The bar across the top of the menus: level, gold rings, star rings. It follows the wallets by itself. A gain counts
// up, and waits for its icons if some are on their way; a loss shows at once. Lives in the interface scene.
class TopRingBarOverlay : public OverlayRoot, public HasInstance<TopRingBarOverlay> {
public:
    static constexpr std::string_view OverlayID = "TopRingBarOverlay";
    static constexpr float TargetAmount = 0.375f; // the radius of the level's ring, as a share of its picture's width
    static constexpr float CircleRotation = 360;

    void UpdateBindingSources(bool allowAnimation);
    // Holds both wallets' numbers. Calls come in pairs, and may nest.
    void PauseCurrencyAnimation(bool pause) { m_currencyPauseCounter += pause ? 1 : -1; }
    bool IsCurrencyAnimationPaused() const { return m_currencyPauseCounter > 0; }
    bool IsAnimating() const { return m_particlesAnimatedCounter > 0; } // a reward of the builder is not yet counted
    // From a gain of a level until the ring has gone round.
    bool IsLevelingUp() const { return m_isLevelingUp; }
    void SetIsLevelingUp(bool levelingUp) { m_isLevelingUp = levelingUp; }
    void Stop();

    bool StoreButtonsEnabled() const { return m_storeButtonsEnabled; }
    void SetStoreButtonsEnabled(bool enabled) { m_storeButtonsEnabled = enabled; }
    bool SettingsButtonEnabled() const { return m_settingsButtonEnabled; }
    void SetSettingsButtonEnabled(bool enabled) { m_settingsButtonEnabled = enabled; }
    bool XPTooltipEnabled() const { return m_xpTooltipEnabled; }
    void SetXPTooltipEnabled(bool enabled) { m_xpTooltipEnabled = enabled; }

    // Where the ring's fill ends.
    void UpdateXpParticleTarget();
    Vector2 GetXpParticleTarget() const;
    Quaternion GetXPBarFillRotation() const;
    Vector3 GetXPBarFillEdge(Quaternion rotation) const;
    Vector3 GetInventoryBottomWorldPosition() const;

    void Trigger_GoToRingStore();
    void Trigger_ShowTooltip();

    // What the widgets show
    std::string numGoldRings, numPrismors, numXP, progressSummary, xpAwardAmount;
    int multiplier = 1;
    float progressFillAmount = 0;
    Ref<Sprite> xpAwardSprite;
    bool tooltipShowNormal = true, tooltipShowMax = true;

protected:
    void OnCreate() override;
    void AfterShow(const std::any& parameters) override;
    void BeforeHide() override;

private:
    void Event_OnGameDataLoaded(const ActiveProperties&);
    // One of the three numbers.
    struct Count {
        int old = -1; // the value that it shows, or counts up to
        Ref<Running> routine;
    };

    Routine Follow();
    void ListenToParticles();
    void AimParticles();
    void StartParticleCallback(RewardParticleType type, float duration);
    void TargetParticleCallback(RewardParticleType type, float duration);

    void FollowRings(bool isGold);
    void RestartRings(bool isGold, float duration);
    Routine CountUpRings(int start, int end, float duration, bool isGold);
    void ShowRingsAtOnce(bool isGold);

    void RestartXP(float duration);
    Routine CountUpXP(int start, int end, float duration);
    void ShowXPOnTheWay(int amount, int level);
    void ShowXPAtOnce();

    void FinishFlight() { m_particlesAnimatedCounter = std::max(m_particlesAnimatedCounter - 1, 0); }
    void SetOptionsButton(MenuEnums page);
    void Event_OnRingsAwarded(const RingStorage::RingsParams& award);
    void Event_OnStarRingsAwarded(const RingStorage::RingsParams& award);

    // Authored
    Ref<Rectangle> m_xpBarRect, m_goldRingRect, m_korvexRect, m_inventoryRect;
    Ref<Object> m_optionsButton;
    Ref<ToolTip> m_toolTip;
    float m_maxTimeBetweenRingCountUp = 0.0333f; // for each ring or point
    float m_maxRingCountUpDuration = 2, m_maxXPCountUpDuration = 2;
    float m_minTimeBetweenAudioRingTicks = 0.083f, m_minTimeBetweenAudioPrismorTicks = 0.4f;
    Ref<SoundClip> m_audioRingsTick, m_audioPrismorTick;
    Ref<ParticleEffect> m_xpBarFizzleParticles;
    int m_xpBarFizzleDensity = 50; // sparks a frame
    Ref<Sprite> m_korvexSprite, m_goldRingSprite;

    Count m_gold, m_stars, m_xp;
    int m_currencyPauseCounter = 0, m_particlesAnimatedCounter = 0;
    bool m_storeButtonsEnabled = true, m_settingsButtonEnabled = true, m_xpTooltipEnabled = true;
    bool m_initialised = false, m_isLevelingUp = false, m_allowAnimationAtNextShow = false;

    // The level's ring, in the world and for the reward icons, as of the bar's last place on the screen
    Rect m_cachedRect;
    Vector3 m_xpProgressPosition;
    Vector2 m_xpProgressLocalPosition;
    float m_xpRadius = 0, m_xpLocalRadius = 0;

    DESCRIBE(TopRingBarOverlay, OverlayRoot, m_xpBarRect, m_goldRingRect, m_korvexRect, m_inventoryRect,
             m_optionsButton, m_toolTip, m_maxTimeBetweenRingCountUp, m_maxRingCountUpDuration, m_maxXPCountUpDuration,
             m_minTimeBetweenAudioRingTicks, m_minTimeBetweenAudioPrismorTicks, m_audioRingsTick, m_audioPrismorTick,
             m_xpBarFizzleParticles, m_xpBarFizzleDensity, m_korvexSprite, m_goldRingSprite, numGoldRings, numPrismors,
             numXP, progressSummary, xpAwardAmount, multiplier, progressFillAmount, xpAwardSprite, tooltipShowNormal,
             tooltipShowMax, StoreButtonsEnabled, SettingsButtonEnabled, Trigger_GoToRingStore, Trigger_ShowTooltip)
};
