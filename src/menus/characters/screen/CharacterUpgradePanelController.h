/*
 * Holds one upgrade as a snapshot in m_step and answers questions about its cost from that
 * snapshot. A purchase spans many frames: it starts with a request to the store, goes on through
 * the purchase events and ends with the calls of the animation clip. m_isInUpgradeFlow covers that
 * whole span and keeps the player from backing out of the page in the meantime. Show and Hide come
 * from the page interface, through which the page can also ask for another page.
 */
#pragma once
#include "menus/characters/screen/ICharacterScreenPageController.h"
#include "menus/characters/screen/UpgradeStep.h"
#include "progress/store/StorePurchases.h"

namespace engine {
class Animator;
class Image;
class SoundClip;
class Text;
}
class ButtonState;
class CanvasGroupFader;
class CardRarityProgressBar;
class CharacterCardFullSized;
class CharacterUpgradeBonus;
class CharacterUpgradeProgressBar;
class QVSlideAnimator;
class ToolTip;

// The page on which the player upgrades one power-up of a character. After a purchase, an animation clip plays and
// calls the Event_ methods.
class CharacterUpgradePanelController : public Component, public ICharacterScreenPageController {
public:
    struct UpgradeParameters {
        std::string CharacterID;
        PowerUpType UpgradeType = PowerUpType::None;
    };

    // True while the player is buying an upgrade, and while the upgrade's animation plays.
    bool IsInUpgradeFlow() const { return m_isInUpgradeFlow; }

    void Show(const std::any& parameters, bool keepInFrontDuringTransition) override;
    void Hide(bool immediateHide) override;
    // Both conditions must hold: if m_canBackOut is true but a purchase is running, the answer is
    // still false. Since m_canBackOut starts as false, the answer is also false until something
    // sets it.
    bool CanBackOut() const override { return m_canBackOut && !m_isInUpgradeFlow; }
    // Always false, so that MenuCharacterScreen hides the previous page at once.
    bool IsTransitioning() const override { return false; }

    // Both costs are the ones stored in m_step, not a fresh look at the store, so they stay the
    // same until m_step is replaced.
    int UpgradeCurrencyCost() const { return m_step.record.GetUpgradeCost(); }
    // This is a number of cards, and owning exactly that many is enough: a cost of 20 with 20
    // cards owned passes UpgradeStep::HasEnoughCardsToPurchase.
    int UpgradeCardCost() const { return m_step.record.costCharacterCards; }

    void Action_Back();
    void Action_RequestPurchaseUpgrade();

protected:
    void OnDisable() override;

private:
    // Groups the colours and objects that change together, so that the page can hold two complete
    // looks, m_insufficientViewState and m_availableViewState.
    struct UpgradeViewStates {
        Colour TextColor, HeaderColor;
        std::vector<Ref<Object>> ActiveObjects;

        DESCRIBE(UpgradeViewStates, void, TextColor, HeaderColor, ActiveObjects)
    };

    // A Routine runs over several frames, so the page's state can change between two of its steps.
    // IsTransitioning stays false even while one of these runs.
    Routine TransitionEnter();
    Routine TransitionExit();

    void SpawnCharacterCards();
    void RefreshView();
    void ApplyUpgradeViewState(bool available);
    void RefreshPowerUpBar();
    void RefreshBonuses();
    void RefreshCardProgressBar();
    void RefreshPurchaseButton();
    ButtonState& MakePriceButton() const;

    void SetInUpgradeFlow(bool inFlow);
    void OnButtonClickAttempt(bool success);
    Routine TriggerUpgradeSequence();
    void Event_PowerUpLeveledUp(PowerUpType type);
    // The purchase may complete inside UpgradeStep::RequestPurchase, so this handler must be ready
    // to run before that call returns. Set the state it depends on before making the request.
    void Event_OnStorePurchaseCompleted(const StoreEntry* entry, StorePurchases::Result result);
    void Event_OnStoreUpdateFinished();

    // The upgrade animation calls these functions in the order in which they are declared.
    void Event_OnUpgradePipAppearCharge();
    void Event_PlaySfxPipExplosion();
    void Event_OnUpgradePipAppearFinished();
    void Event_OnUpgradeReveal();
    void Event_OnUpgradeFinished();

    Ref<Object> m_backgroundDialogFrame; // frame of the main page; hidden while this page is shown
    Ref<QVSlideAnimator> m_headerSlideAnimator;
    Ref<CanvasGroupFader> m_backgroundFader, m_headerFader, m_cardFader;
    Ref<CanvasGroupFader> m_infoContentFader, m_upgradeBarFader, m_purchaseButtonFader;
    Ref<Object> m_cardRoot;
    Ref<Text> m_upgradeTitle, m_upgradeDescription, m_upgradeCurrentValue, m_upgradeIncrementValue, m_maxedOutText;
    Ref<Image> m_upgradeHeaderIcon, m_upgradeHeaderBackground;
    UpgradeViewStates m_insufficientViewState, m_availableViewState;
    Ref<CharacterUpgradeProgressBar> m_upgradeProgressBar;
    Ref<Object> m_bonusesRoot;
    Ref<CharacterUpgradeBonus> m_xpBonus, m_gemBonus, m_korvexBonus;
    Ref<Object> m_cardProgressRoot, m_purchaseButtonRoot;
    Ref<CardRarityProgressBar> m_cardProgressBar;
    Ref<ToolTip> m_insufficientTooltip;
    Ref<Animator> m_animator; // plays the animation after a purchase; disabled at all other times
    Ref<Object> m_upgradeAnimatedPipPrefab;
    Ref<SoundClip> m_sfxPipExplosion;
    CallbackList<> OnUpgradeSequenceStarted, OnUpgradeSequenceFinished;

    UpgradeStep m_step; // the upgrade that is shown
    Ref<CharacterCardFullSized> m_loadedCardFull;
    Ref<ButtonState> m_currentButtonState;
    Ref<Object> m_spawnedAnimatedPip;
    bool m_canBackOut = false, m_isInUpgradeFlow = false, m_awaitsPurchase = false;

    // The list includes the Event_ methods that the animation calls, but not the handlers of
    // purchase and store events. State that changes while the page runs, such as m_step and the
    // flags, is left out too.
    DESCRIBE(CharacterUpgradePanelController, Component, m_backgroundDialogFrame, m_headerSlideAnimator,
             m_backgroundFader, m_headerFader, m_cardFader, m_infoContentFader, m_upgradeBarFader,
             m_purchaseButtonFader, m_cardRoot, m_upgradeTitle, m_upgradeDescription, m_upgradeCurrentValue,
             m_upgradeIncrementValue, m_maxedOutText, m_upgradeHeaderIcon, m_upgradeHeaderBackground,
             m_insufficientViewState, m_availableViewState, m_upgradeProgressBar, m_bonusesRoot, m_xpBonus, m_gemBonus,
             m_korvexBonus, m_cardProgressRoot, m_purchaseButtonRoot, m_cardProgressBar, m_insufficientTooltip,
             m_animator, m_upgradeAnimatedPipPrefab, m_sfxPipExplosion, OnUpgradeSequenceStarted,
             OnUpgradeSequenceFinished, Action_Back, Action_RequestPurchaseUpgrade, Event_OnUpgradePipAppearCharge,
             Event_PlaySfxPipExplosion, Event_OnUpgradePipAppearFinished, Event_OnUpgradeReveal,
             Event_OnUpgradeFinished)
};
