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

// Shows the level of one power-up of a character, with a pip for each level. The next pip glows if the player can
// afford that level.
class CharacterUpgradeProgressBar : public Component {
public:
    // Shows the character's level in this power-up. The bar stays invisible if the power-up has no levels, or more
    // levels than the bar has pips.
    void Initialise(std::string_view characterID, PowerUpType upgradeType);
    bool IsUpgradeAvailable() const { return m_step.available; }
    void DisableGlowingPipTillNextRefresh() { m_glowingPip->SetActive(false); }

    // World position of the pip that the next level fills.
    Vector3 GetCurrentUnfilledPipPosition() const { return PipPosition(m_step.level); }
    // World position of the pip that was filled last.
    Vector3 GetCurrentFilledPipPosition() const { return PipPosition(m_step.level - 1); }

    // True while the player is buying an upgrade, and while the upgrade's animation plays.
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
    void SetUpgradeBarActive(bool isActive);
    void SetPending(bool pending);
    Routine AnimateUpgradeSequence();

    void Event_PowerUpLeveledUp(PowerUpType type);
    void Event_OnStorePurchaseCompleted(const StoreEntry* entry, StorePurchases::Result result);

    std::vector<PipDuo> m_pips;
    Ref<CanvasGroup> m_canvasGroup;
    Ref<Rectangle> m_pipsRoot;
    // m_star marks the highest level on the bar. m_glowingPip marks the next level if the player can afford that level.
    Ref<Object> m_star, m_glowingPip;

    // True if the bar has a button. Only such bars use the fields from m_mainButton to m_sfxPipExplosion.
    bool m_showButton = false;
    Ref<QVButton> m_mainButton, m_shortcutPurchaseButton, m_videoPurchaseButton;
    Ref<Text> m_shortcutPurchaseButtonLabel;
    Ref<Image> m_icon;
    Ref<Material> m_enabledMaterial, m_disabledMaterial;
    Ref<Gradient> m_backgroundGradient;
    Colour m_enabledTopColor, m_enabledBottomColor, m_disabledTopColor, m_disabledBottomColor;
    Ref<Object> m_upgradeAnimatedPipPrefab;
    Ref<SoundClip> m_sfxPipExplosion;

    UpgradeStep m_step;
    bool m_pendingUpgradePurchase = false;
    Ref<Object> m_spawnedAnimatedPip;

    DESCRIBE(CharacterUpgradeProgressBar, Component, m_pips, m_canvasGroup, m_pipsRoot, m_star, m_glowingPip,
             m_showButton, m_mainButton, m_shortcutPurchaseButton, m_videoPurchaseButton, m_shortcutPurchaseButtonLabel,
             m_icon, m_enabledMaterial, m_disabledMaterial, m_backgroundGradient, m_enabledTopColor,
             m_enabledBottomColor, m_disabledTopColor, m_disabledBottomColor, m_upgradeAnimatedPipPrefab,
             m_sfxPipExplosion, Action_RequestPurchaseUpgrade)
};
