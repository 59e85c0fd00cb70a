#pragma once

#include "core/systems/HasInstance.h"
#include "progress/wallets/RingStorage.h"
#include "shell/stacks/MenuEnums.h"
#include "shell/stacks/OverlayRoot.h"
#include <string>

class ActiveProperties;
namespace engine {
class ParticleEffect;
class Rectangle;
class SoundClip;
class Sprite;
}
class ToolTip;
enum class RewardParticleType : int;

// The bar across the top of the menus, with level, gold rings and star rings. Gains are counted up when their flying
// icons have landed.
class TopRingBarOverlay : public OverlayRoot, public HasInstance<TopRingBarOverlay> {
public:
    static constexpr std::string_view OverlayID = "TopRingBarOverlay";
    // Flying XP icons land at this distance from the centre of the round XP bar, as a fraction of the bar's width.
    static constexpr float TargetAmount = 0.375f;
    static constexpr float CircleRotation = 360;

    void UpdateBindingSources(bool allowAnimation);
    // Pauses or resumes the animation that counts up gold rings and star rings. Calls must come in pairs, and may be
    // nested.
    void PauseCurrencyAnimation(bool pause) { m_currencyPauseCounter += pause ? 1 : -1; }
    bool IsCurrencyAnimationPaused() const { return m_currencyPauseCounter > 0; }
    // True while rewards from the builder are flying to this bar or being counted up.
    bool IsAnimating() const { return m_particlesAnimatedCounter > 0; }
    // True from gaining a level until the XP bar's animation has reached that level.
    bool IsLevelingUp() const { return m_isLevelingUp; }
    void SetIsLevelingUp(bool levelingUp) { m_isLevelingUp = levelingUp; }
    void Stop();

    bool StoreButtonsEnabled() const { return m_storeButtonsEnabled; }
    void SetStoreButtonsEnabled(bool enabled) { m_storeButtonsEnabled = enabled; }
    bool SettingsButtonEnabled() const { return m_settingsButtonEnabled; }
    void SetSettingsButtonEnabled(bool enabled) { m_settingsButtonEnabled = enabled; }
    bool XPTooltipEnabled() const { return m_xpTooltipEnabled; }
    void SetXPTooltipEnabled(bool enabled) { m_xpTooltipEnabled = enabled; }

    // Makes flying XP icons aim at the end of the filled part of the round XP bar.
    void UpdateXpParticleTarget();
    Vector2 GetXpParticleTarget() const;
    Quaternion GetXPBarFillRotation() const;
    Vector3 GetXPBarFillEdge(Quaternion rotation) const;
    Vector3 GetInventoryBottomWorldPosition() const;

    void Trigger_GoToRingStore();
    void Trigger_ShowTooltip();

    // Bindings in the content files can read these.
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
    // A number in the bar that counts up to its new value: gold rings, star rings or XP.
    struct Count {
        int old = -1; // the player's rings or XP when the bar was last updated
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

    Ref<Rectangle> m_xpBarRect, m_goldRingRect, m_korvexRect, m_inventoryRect;
    Ref<Object> m_optionsButton;
    Ref<ToolTip> m_toolTip;
    float m_maxTimeBetweenRingCountUp = 0.0333f; // seconds
    float m_maxRingCountUpDuration = 2, m_maxXPCountUpDuration = 2;
    float m_minTimeBetweenAudioRingTicks = 0.083f, m_minTimeBetweenAudioPrismorTicks = 0.4f;
    Ref<SoundClip> m_audioRingsTick, m_audioPrismorTick;
    Ref<ParticleEffect> m_xpBarFizzleParticles;
    int m_xpBarFizzleDensity = 50; // sparks per frame
    Ref<Sprite> m_korvexSprite, m_goldRingSprite;

    Count m_gold, m_stars, m_xp;
    int m_currencyPauseCounter = 0, m_particlesAnimatedCounter = 0;
    bool m_storeButtonsEnabled = true, m_settingsButtonEnabled = true, m_xpTooltipEnabled = true;
    bool m_initialised = false, m_isLevelingUp = false, m_allowAnimationAtNextShow = false;

    Rect m_cachedRect;            // previous bounds of m_inventoryRect; if they change, flying icons get new targets
    Vector3 m_xpProgressPosition; // centre of the round XP bar, in world coordinates
    Vector2 m_xpProgressLocalPosition; // centre of the round XP bar, in coordinates of the RewardParticleSystem
    float m_xpRadius = 0, m_xpLocalRadius = 0;

    DESCRIBE(TopRingBarOverlay, OverlayRoot, m_xpBarRect, m_goldRingRect, m_korvexRect, m_inventoryRect,
             m_optionsButton, m_toolTip, m_maxTimeBetweenRingCountUp, m_maxRingCountUpDuration, m_maxXPCountUpDuration,
             m_minTimeBetweenAudioRingTicks, m_minTimeBetweenAudioPrismorTicks, m_audioRingsTick, m_audioPrismorTick,
             m_xpBarFizzleParticles, m_xpBarFizzleDensity, m_korvexSprite, m_goldRingSprite, numGoldRings, numPrismors,
             numXP, progressSummary, xpAwardAmount, multiplier, progressFillAmount, xpAwardSprite, tooltipShowNormal,
             tooltipShowMax, StoreButtonsEnabled, SettingsButtonEnabled, Trigger_GoToRingStore, Trigger_ShowTooltip)
};
