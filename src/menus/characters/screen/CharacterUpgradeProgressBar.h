#pragma once
#include "menus/characters/screen/UpgradeStep.h"
#include "progress/store/StorePurchases.h"

namespace engine {
class CanvasGroup;
class Image;
class Material;
class Rectangle;
class SoundClip;
class Text;
}
class Gradient;
class QVButton;

// How far one power-up of a character has come: a pip for each level, and a glow on the next while he can afford it. On
// the main page it has a button, which leads to the upgrade page or, if the tuning allows, buys the level at once.
class CharacterUpgradeProgressBar : public Component {
public:
    // It stays unseen for a power-up without levels, or with more than it has pips.
    void Initialise(std::string_view characterID, PowerUpType upgradeType);
    bool IsUpgradeAvailable() const { return m_step.available; }
    void DisableGlowingPipTillNextRefresh() { m_glowingPip->SetActive(false); }

    // In the world: the pip that the next level fills, and the one that was filled last.
    Vector3 GetCurrentUnfilledPipPosition() const { return PipPosition(m_step.level); }
    Vector3 GetCurrentFilledPipPosition() const { return PipPosition(m_step.level - 1); }

    // From the press to the end of the pip's explosion.
    bool PendingUpgradePurchase() const { return m_pendingUpgradePurchase; }
    void Action_RequestPurchaseUpgrade();

protected:
    void OnEnable() override;
    void OnDisable() override;

private:
    struct PipDuo {
        Ref<Object> BackgroundPip, ForegroundPip;

        DESCRIBE(PipDuo, void, BackgroundPip, ForegroundPip)
    };

    Vector3 PipPosition(int index) const;
    void RefreshPips();
    void RefreshButtonState();
    void RefreshDuration();
    void SetUpgradeBarActive(bool isActive);
    void SetPending(bool pending);
    Routine AnimateUpgradeSequence();

    void Event_PowerUpLeveledUp(PowerUpType type);
    void Event_OnStorePurchaseCompleted(const StoreEntry* entry, StorePurchases::Result result);

    // Authored: the pips
    std::vector<PipDuo> m_pips;
    Ref<CanvasGroup> m_canvasGroup;
    Ref<Rectangle> m_pipsRoot;        // lays them out
    Ref<Object> m_star, m_glowingPip; // each goes below the pip on which it shows

    // Authored: what only the main page's bars have
    bool m_showButton = false;
    Ref<QVButton> m_mainButton, m_shortcutPurchaseButton, m_videoPurchaseButton;
    Ref<Text> m_shortcutPurchaseButtonLabel, m_duration;
    Ref<Image> m_icon;
    Ref<Material> m_enabledMaterial, m_disabledMaterial;
    Ref<Gradient> m_backgroundGradient;
    Colour m_enabledTopColor, m_enabledBottomColor, m_disabledTopColor, m_disabledBottomColor;
    Colour m_bestTopColor, m_bestBottomColor; // of the power-ups at which the character is best
    Ref<Object> m_upgradeAnimatedPipPrefab;
    Ref<SoundClip> m_sfxPipExplosion;

    UpgradeStep m_step;
    bool m_pendingUpgradePurchase = false;
    Ref<Object> m_spawnedAnimatedPip;

    DESCRIBE(CharacterUpgradeProgressBar, Component, m_pips, m_canvasGroup, m_pipsRoot, m_star, m_glowingPip,
             m_showButton, m_mainButton, m_shortcutPurchaseButton, m_videoPurchaseButton, m_shortcutPurchaseButtonLabel,
             m_duration, m_icon, m_enabledMaterial, m_disabledMaterial, m_backgroundGradient, m_enabledTopColor,
             m_enabledBottomColor, m_disabledTopColor, m_disabledBottomColor, m_bestTopColor, m_bestBottomColor,
             m_upgradeAnimatedPipPrefab, m_sfxPipExplosion, Action_RequestPurchaseUpgrade)
};
