#pragma once
#include "common/messages/Enumerations.h"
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

// The main page of the character screen: the wheel of cards and, of the one in focus, name, rarity, favourite animals,
// five upgrades and the button that chooses him. Whoever has enough cards is unlocked here, one after the other.
class CharacterScreenPanelController : public Component, public ICharacterScreenPageController {
public:
    // The parameter `true` returns to the page as it was left.
    void Show(const std::any& parameters, bool keepInFrontDuringTransition) override;
    void Hide(bool immediateHide) override;
    bool CanBackOut() const override;
    bool IsTransitioning() const override { return m_pageTransitioning; }

    const std::string& FocusedCharacter() const { return m_focusedCharacter; }
    // Swaps the wheel for one that stands at his card.
    void TravelToCard(std::string_view characterID);

    void Action_Exit();
    void Action_OpenGallery();
    void Action_OnSelect();
    void Action_SkipPendingUnlocks() {} // the developers' button is switched off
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
    void RefreshStrengths();
    void RefreshCardHint();
    void RefreshSelectButton();
    void UpdateAdState();
    void OnCardFocused(CharacterCardFullSized& card);
    void OnPress(bool accepted);
    void PointToCardHint();
    void TriggerSheen();

    bool CheckForNewUnlocks();
    bool TriggerPendingUnlock();
    void OnUnlockFlowTappedToUnlock();
    void OnUnlockFlowExit();

    void Event_OnStorePurchaseCompleted(const StoreEntry*, StorePurchases::Result) {
        RefreshDisplay(/*checkUpgrades=*/true);
    }
    void Event_OnStoreUpdateFinished();

    // Authored: coming and going
    Ref<ShowMenu> m_showMenu; // where the exit leads
    Ref<CanvasGroup> m_backgroundCanvasGroup;
    Ref<QVSlideAnimator> m_backgroundSlideAnimator, m_scrollerSlideAnimator;
    Ref<CanvasGroupFader> m_scrollerCanvasFader, m_upgradesCanvasFader;
    std::vector<Ref<QVSlideAnimator>> m_upgradesSlideAnimators; // from the top
    float m_upgradeSlideAnimatorChainDelay = 0.2f;
    std::vector<Ref<CanvasGroupFader>> m_elementsToFade; // last in, first out

    // Authored: what it shows
    Ref<CardCarouselRolvo> m_cardCarousel;
    Ref<Text> m_characterName, m_rarityText, m_strengths;
    Ref<Text> m_cardHint; // below a locked character's details; it pops when something that is locked is tapped
    Ref<Gradient> m_rarityGradient;
    Colour m_commonColor, m_rareColor, m_epicColor, m_legendaryColorTop, m_legendaryColorBottom;
    std::vector<Ref<CharacterAffinity>> m_characterAffinities;
    Ref<CharacterUpgradeProgressBar> m_vriskUpgradeBar, m_multiplierUpgradeBar, m_magnetUpgradeBar, m_shieldUpgradeBar,
        m_headstartUpgradeBar;
    Ref<Object> m_galleryUpgradeNotification;
    Ref<CharacterScreenUnlockController> m_unlockController;

    // Authored: choosing
    Ref<QVButton> m_selectButton;
    Ref<QVPop> m_introCardPop;
    Ref<SoundClip> m_cardPopSFX;
    float m_popSfxDelay = 0.1f;

    std::vector<std::string> m_displayCharacters;
    std::string m_focusedCharacter;
    std::deque<std::string> m_charactersPendingUnlock;
    StorePopulator::UpgradeList m_previousAdsAvailable;
    Ref<Running> m_transition, m_quickTravel, m_galleryButtonRefresh;
    bool m_pageTransitioning = false; // until it covers the page before
    bool m_preservePage = false;      // the wheel stays built while another page shows
    bool m_unlockFlowActive = false;

    DESCRIBE(CharacterScreenPanelController, Component, m_showMenu, m_backgroundCanvasGroup, m_backgroundSlideAnimator,
             m_scrollerSlideAnimator, m_scrollerCanvasFader, m_upgradesCanvasFader, m_upgradesSlideAnimators,
             m_upgradeSlideAnimatorChainDelay, m_elementsToFade, m_cardCarousel, m_characterName, m_rarityText,
             m_strengths, m_cardHint, m_rarityGradient, m_commonColor, m_rareColor, m_epicColor, m_legendaryColorTop,
             m_legendaryColorBottom, m_characterAffinities, m_vriskUpgradeBar, m_multiplierUpgradeBar,
             m_magnetUpgradeBar, m_shieldUpgradeBar, m_headstartUpgradeBar, m_galleryUpgradeNotification,
             m_unlockController, m_selectButton, m_introCardPop, m_cardPopSFX, m_popSfxDelay, Action_Exit,
             Action_OpenGallery, Action_OnSelect, Action_SkipPendingUnlocks, Action_OnVriskUpgradePressed,
             Action_OnMultiplierUpgradePressed, Action_OnMagnetUpgradePressed, Action_OnShieldUpgradePressed,
             Action_OnHeadstartUpgradePressed)
};
