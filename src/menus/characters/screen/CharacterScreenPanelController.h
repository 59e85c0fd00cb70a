#pragma once
#include "common/messages/PowerUpType.h"
#include "menus/characters/screen/ICharacterScreenPageController.h"
#include "progress/store/StorePopulator.h"
#include "progress/store/StorePurchases.h"

namespace engine {
class CanvasGroup;
class SoundClip;
class Text;
}
class CanvasGroupFader;
class CardCarouselRolvo;
class CharacterAffinity;
class CharacterCardFullSized;
class CharacterScreenUnlockController;
class CharacterUpgradeProgressBar;
class Gradient;
class QVButton;
class QVPop;
class QVSlideAnimator;
class ShowMenu;

// The main page of the character screen: a carousel of cards, and details of the focused character. Also unlocks
// characters for which the player has enough cards.
class CharacterScreenPanelController : public Component, public ICharacterScreenPageController {
public:
    // `parameters` may hold the bool `true`. The page then reappears as the player left it, without an animation.
    void Show(const std::any& parameters, bool keepInFrontDuringTransition) override;
    void Hide(bool immediateHide) override;
    bool CanBackOut() const override;
    bool IsTransitioning() const override { return m_pageTransitioning; }

    const std::string& FocusedCharacter() const { return m_focusedCharacter; }
    // Hides the carousel, scrolls it to the card of this character, and shows it again.
    void TravelToCard(std::string_view characterID);

    void Action_Exit();
    void Action_OpenGallery();
    void Action_OnSelect();
    void Action_SkipPendingUnlocks() {} // does nothing, but content files may refer to this function
    void Action_OnVriskUpgradePressed() { OnRequestUpgradePage(PowerUpType::VriskLength); }
    void Action_OnMultiplierUpgradePressed() { OnRequestUpgradePage(PowerUpType::X2Multiplier); }
    void Action_OnMagnetUpgradePressed() { OnRequestUpgradePage(PowerUpType::Magnet); }
    void Action_OnShieldUpgradePressed() { OnRequestUpgradePage(PowerUpType::Shield); }
    void Action_OnHeadstartUpgradePressed() { OnRequestUpgradePage(PowerUpType::HeadStart); }

protected:
    void OnCreate() override;
    void OnUpdate() override { UpdateAdState(); }

private:
    using Bar = std::pair<Ref<CharacterUpgradeProgressBar>, PowerUpType>;
    std::array<Bar, 5> Bars() const;

    Routine TransitionEnter();
    Routine TransitionExit();
    Routine QuickTravel(std::string characterID);
    void SetViewElementsVisible(bool visible);
    void ShowScroller(bool shown);
    bool IsScrollerMoving() const;
    void ChangePage(Pages page, const std::any& parameters);
    void OnRequestUpgradePage(PowerUpType upgradeType);

    void RefreshDisplay(bool checkUpgrades);
    void RefreshFocusedCharacter();
    Routine RefreshGalleryButton();
    void RefreshRarity();
    void RefreshSelectButton();
    void UpdateAdState();
    void OnCardFocused(CharacterCardFullSized& card);
    void TriggerSheen();

    bool CheckForNewUnlocks();
    bool TriggerPendingUnlock();
    void OnUnlockFlowTappedToUnlock();
    void OnUnlockFlowExit();

    void Event_OnStorePurchaseCompleted(const StoreEntry*, StorePurchases::Result) {
        RefreshDisplay(/*checkUpgrades=*/true);
    }
    void Event_OnStoreUpdateFinished();

    Ref<ShowMenu> m_showMenu; // opens the next page when the player leaves the character screen
    Ref<CanvasGroup> m_backgroundCanvasGroup;
    Ref<QVSlideAnimator> m_backgroundSlideAnimator, m_scrollerSlideAnimator;
    Ref<CanvasGroupFader> m_scrollerCanvasFader, m_upgradesCanvasFader;
    std::vector<Ref<QVSlideAnimator>> m_upgradesSlideAnimators; // from top to bottom
    float m_upgradeSlideAnimatorChainDelay = 0.2f;
    std::vector<Ref<CanvasGroupFader>> m_elementsToFade; // the parts of the page that appear last and disappear first
    Ref<CardCarouselRolvo> m_cardCarousel;
    Ref<Text> m_characterName, m_rarityText;
    Ref<Gradient> m_rarityGradient;
    Colour m_commonColor, m_rareColor, m_epicColor, m_legendaryColorTop, m_legendaryColorBottom;
    std::vector<Ref<CharacterAffinity>> m_characterAffinities;
    Ref<CharacterUpgradeProgressBar> m_vriskUpgradeBar, m_multiplierUpgradeBar, m_magnetUpgradeBar, m_shieldUpgradeBar,
        m_headstartUpgradeBar;
    Ref<Object> m_galleryUpgradeNotification;
    Ref<CharacterScreenUnlockController> m_unlockController;
    Ref<Object> m_debugSkipAllUnlocksButton; // optional; this page only hides it
    Ref<QVButton> m_selectButton;
    Ref<QVPop> m_introCardPop;
    Ref<SoundClip> m_cardPopSFX;
    float m_popSfxDelay = 0.1f;

    std::vector<std::string> m_displayCharacters;
    std::string m_focusedCharacter;
    std::deque<std::string> m_charactersPendingUnlock;
    StorePopulator::UpgradeList m_previousAdsAvailable;
    Ref<Running> m_transition, m_quickTravel, m_galleryButtonRefresh;
    bool m_pageTransitioning = false; // true while this page slides in over the previous page
    // True while the player visits the gallery or upgrade page. Hide() then leaves the carousel as it is, and Show()
    // plays no opening animation.
    bool m_preservePage = false;
    bool m_unlockFlowActive = false;

    DESCRIBE(CharacterScreenPanelController, Component, m_showMenu, m_backgroundCanvasGroup, m_backgroundSlideAnimator,
             m_scrollerSlideAnimator, m_scrollerCanvasFader, m_upgradesCanvasFader, m_upgradesSlideAnimators,
             m_upgradeSlideAnimatorChainDelay, m_elementsToFade, m_cardCarousel, m_characterName, m_rarityText,
             m_rarityGradient, m_commonColor, m_rareColor, m_epicColor, m_legendaryColorTop, m_legendaryColorBottom,
             m_characterAffinities, m_vriskUpgradeBar, m_multiplierUpgradeBar, m_magnetUpgradeBar, m_shieldUpgradeBar,
             m_headstartUpgradeBar, m_galleryUpgradeNotification, m_unlockController, m_debugSkipAllUnlocksButton,
             m_selectButton, m_introCardPop, m_cardPopSFX, m_popSfxDelay, Action_Exit, Action_OpenGallery,
             Action_OnSelect, Action_SkipPendingUnlocks, Action_OnVriskUpgradePressed,
             Action_OnMultiplierUpgradePressed, Action_OnMagnetUpgradePressed, Action_OnShieldUpgradePressed,
             Action_OnHeadstartUpgradePressed)
};
