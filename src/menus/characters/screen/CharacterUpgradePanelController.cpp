/*
 * Drives the page on which the player buys the next level of one power-up for one character. Show
 * stores the character and type in m_step, and RefreshView rebuilds the rest of m_step and redraws
 * the page from it. A purchase runs as a flow: the request blocks the screen, the store's
 * completion event starts the upgrade animation, and the Event_OnUpgrade methods reveal the new
 * level and finally release the screen. Failure or leaving the page also ends the flow. Hide
 * undoes the event registrations and returns the card.
 */
#include "menus/characters/screen/CharacterUpgradePanelController.h"
#include "common/events/EventDispatch.h"
#include "common/localisation/LanguageUtils.h"
#include "common/localisation/StringTable.h"
#include "common/ui/buttons/ButtonState.h"
#include "common/ui/buttons/QVButton.h"
#include "common/ui/motion/QVSlideAnimator.h"
#include "common/ui/sounds/UISoundEffectManager.h"
#include "common/ui/timing/CanvasGroupFader.h"
#include "engine/animation/Animator.h"
#include "engine/graphics/assets/Sprite.h"
#include "engine/sound/SoundClip.h"
#include "engine/ui/CanvasGroup.h"
#include "engine/ui/Image.h"
#include "engine/ui/Text.h"
#include "menus/characters/lists/CardRarityProgressBar.h"
#include "menus/characters/screen/CharacterUpgradeBonus.h"
#include "menus/characters/screen/CharacterUpgradeProgressBar.h"
#include "progress/characters/cards/CharacterCardFullSized.h"
#include "progress/characters/cards/CharacterCardUISystem.h"
#include "progress/store/StoreEntry.h"
#include "progress/store/pictures/StoreEntryAppearanceManager.h"
#include "shell/dialogs/ToolTip.h"
#include "shell/stacks/ScreenBlockController.h"

REGISTER_TYPE(CharacterUpgradePanelController);

namespace {

constexpr double secondsBeforeSequence = 0.5;

std::string SecondsText(float seconds) { return StringTable::Format("STATS_TIME_SECONDS_SHORT"_text, seconds); }

}

void CharacterUpgradePanelController::Show(const std::any& parameters, bool keepInFrontDuringTransition) {
    const auto* upgrade = std::any_cast<UpgradeParameters>(&parameters);
    // Parameters of any other type leave the page untouched: nothing is registered and the object
    // is not activated.
    if (!upgrade) return;
    using Self = CharacterUpgradePanelController;
    EventDispatch::RegisterInterest("PowerUpLeveledUp", this, &Self::Event_PowerUpLeveledUp);
    EventDispatch::RegisterInterest("OnStorePurchaseCompleted", this, &Self::Event_OnStorePurchaseCompleted);
    EventDispatch::RegisterInterest("OnStoreUpdateFinished", this, &Self::Event_OnStoreUpdateFinished);

    // Only these two fields are inputs. RefreshView derives the remaining ones through
    // UpgradeStep::Of.
    m_step.characterID = upgrade->CharacterID;
    m_step.type = upgrade->UpgradeType;
    // The animator is needed only during the upgrade sequence. Disabling it here also covers an
    // earlier visit that ended before Event_OnUpgradeFinished could do so.
    m_animator->SetEnabled(false);
    if (m_backgroundDialogFrame) m_backgroundDialogFrame->SetActive(false);
    if (keepInFrontDuringTransition) GetObject().MoveLast();
    GetObject().SetActive(true);
    // The card must exist before RefreshView, which writes the card count to it.
    SpawnCharacterCards();
    RefreshView();
    StartRoutine(TransitionEnter());
}

Routine CharacterUpgradePanelController::TransitionEnter() {
    const ScreenBlockController::Block block;
    m_canBackOut = false;
    const std::array first{m_backgroundFader, m_headerFader, m_cardFader};
    const std::array second{m_infoContentFader, m_upgradeBarFader, m_purchaseButtonFader};

    // Makes the second group invisible at once, so it does not show while the header is still
    // sliding in.
    for (const Ref<CanvasGroupFader>& fader : second) fader->Target()->SetAlpha(0);
    for (const Ref<CanvasGroupFader>& fader : first) fader->Fade();
    m_headerSlideAnimator->SlideOn();
    co_await Until([this] { return !m_headerSlideAnimator->IsSliding(); });
    for (const Ref<CanvasGroupFader>& fader : second) fader->Fade();
    co_await Until([this] { return !m_infoContentFader->IsFading(); }); // a fader ignores FadeOut() while it is fading
    m_canBackOut = true;
}

void CharacterUpgradePanelController::Action_Back() {
    if (CanBackOut()) StartRoutine(TransitionExit());
}

Routine CharacterUpgradePanelController::TransitionExit() {
    m_canBackOut = false;
    {
        // The braces end this block before ReturnToMainPage runs, so the page change does not
        // start with the screen still blocked by this routine.
        const ScreenBlockController::Block block;
        for (const Ref<CanvasGroupFader>& fader : {m_infoContentFader, m_upgradeBarFader, m_purchaseButtonFader,
                                                   m_cardFader, m_headerFader, m_backgroundFader})
            fader->FadeOut();
        m_headerSlideAnimator->SlideOff();
        co_await Until([this] { return !m_headerSlideAnimator->IsSliding(); });
    }
    m_canBackOut = true;
    ReturnToMainPage();
}

// Closes at once whatever the argument is, as TransitionExit plays the closing animation
// beforehand. The page change listeners are dropped too, so whoever opens the page has to add its
// listener for each visit.
void CharacterUpgradePanelController::Hide(bool) {
    EventDispatch::UnregisterAllInterest(this);
    CharacterCardUISystem::GiveBack(m_loadedCardFull);
    m_requestPageChange.RemoveAll();
    if (m_backgroundDialogFrame) m_backgroundDialogFrame->SetActive(true);
    GetObject().SetActive(false);
}

// If the player leaves the page during a purchase, stops waiting for the purchase.
void CharacterUpgradePanelController::OnDisable() {
    // Without this, the screen block set for the purchase would outlast the page.
    if (m_isInUpgradeFlow) SetInUpgradeFlow(false);
}

void CharacterUpgradePanelController::SpawnCharacterCards() {
    const CharacterCardRarity rarity = Characters::RarityOf(m_step.characterID);
    m_cardProgressBar->ApplyRarity(rarity);
    CharacterCardUISystem::GiveBack(m_loadedCardFull);
    m_loadedCardFull =
        CharacterCardUISystem::Instance()
            .SpawnAndScaleCardToParent(*m_cardRoot, m_step.characterID, {CardType::LargeBasic, rarity}, 0)
            .As<CharacterCardFullSized>();
    m_loadedCardFull->SetButtonEnabled(false);
    // The number of cards owned appears in m_cardProgressBar instead.
    m_loadedCardFull->EnableQuantityPill(false);
}

void CharacterUpgradePanelController::RefreshView() {
    // Computes the step afresh from character and type, because a purchase or store update may
    // have changed the level, the card count or the offer. The calls below read m_step, so this
    // has to come first.
    m_step = UpgradeStep::Of(m_step.characterID, m_step.type);
    ApplyUpgradeViewState(m_step.available);
    // Without a store entry, the title, description and icon keep their previous content, and
    // RefreshPurchaseButton creates no button.
    if (const StoreEntry* entry = m_step.storeEntry) {
        m_upgradeTitle->SetText(StringTable::Format("UPGRADE_TITLE"_text, StringTable::GetString(entry->m_title)));
        m_upgradeDescription->SetText(StringTable::GetString(entry->m_description));
        m_upgradeHeaderIcon->SetSprite("store", entry->m_image);
    }
    m_loadedCardFull->SetQuantityCollected(m_step.cardsOwned);
    m_loadedCardFull->RefreshCardElements(/*checkUpgrades=*/true);
    m_maxedOutText->GetObject().SetActive(m_step.IsMaxedOut());
    RefreshPowerUpBar();
    RefreshBonuses();
    RefreshCardProgressBar();
    RefreshPurchaseButton();
}

void CharacterUpgradePanelController::ApplyUpgradeViewState(bool available) {
    const UpgradeViewStates& look = available ? m_availableViewState : m_insufficientViewState;
    const UpgradeViewStates& other = available ? m_insufficientViewState : m_availableViewState;
    // Hiding comes before showing, so an object listed in both states ends up active.
    for (const Ref<Object>& object : other.ActiveObjects) object->SetActive(false);
    for (const Ref<Object>& object : look.ActiveObjects) object->SetActive(true);
    m_upgradeHeaderBackground->SetColour(look.HeaderColor);
    m_upgradeTitle->SetOutlineColour(look.TextColor);
}

void CharacterUpgradePanelController::RefreshPowerUpBar() {
    m_upgradeProgressBar->Initialise(m_step.characterID, m_step.type);
    const float now = m_step.record.durationSeconds;
    m_upgradeCurrentValue->SetText(SecondsText(now));
    m_upgradeIncrementValue->GetObject().SetActive(!m_step.IsMaxedOut());
    // Shows the gain, not the new total: with 10 seconds now and 12 at the next level, the text is
    // a plus sign and 2 seconds in the localised format. At the maximum level the text is set but
    // hidden.
    m_upgradeIncrementValue->SetText("+" + SecondsText(m_step.nextDurationSeconds - now));
}

void CharacterUpgradePanelController::RefreshBonuses() {
    const struct {
        CharacterUpgradeBonus& chip;
        Reward::Prize prize;
        int amount;
    } bonuses[] = {{*m_xpBonus, Reward::Prize::Xp, m_step.record.rewardXP},
                   {*m_gemBonus, Reward::Prize::Gems, m_step.record.rewardGems},
                   {*m_korvexBonus, Reward::Prize::Prismors, m_step.record.rewardKorvex}};
    bool any = false;
    for (const auto& [chip, prize, amount] : bonuses) {
        if (amount > 0) chip.ShowBonus(prize, amount);
        else chip.HideBonus();
        any |= amount > 0;
    }
    // One positive amount is enough to show the row. With 100 XP, 0 gems and 5 Korvex, the XP and
    // Korvex chips appear and the gem chip is hidden. With three zeros, or at the maximum level,
    // the whole row disappears.
    m_bonusesRoot->SetActive(any && !m_step.IsMaxedOut());
}

void CharacterUpgradePanelController::RefreshCardProgressBar() {
    m_cardProgressRoot->SetActive(!m_step.IsMaxedOut());
    m_cardProgressBar->SetValues(float(m_step.cardsOwned), float(UpgradeCardCost()));
}

void CharacterUpgradePanelController::RefreshPurchaseButton() {
    // Emptying the member first means that it does not refer to a destroyed button if the function
    // returns early below. The old button is hidden before Destroy so that it cannot appear beside
    // its replacement.
    if (const Ref<ButtonState> old = std::exchange(m_currentButtonState, {})) {
        old->GetObject().SetActive(false);
        old->GetObject().Destroy();
    }
    if (m_step.IsMaxedOut() || !m_step.storeEntry) return;

    const bool enoughCards = m_step.HasEnoughCardsToPurchase();
    // The video button needs both a rewarded offer and enough cards. A rewarded offer without
    // enough cards gets the price button, which is then made non-interactable.
    m_currentButtonState =
        m_step.rewarded && enoughCards
            ? StoreEntryAppearanceManager::Instance()->GetNewVideoInstance(
                  *m_purchaseButtonRoot, /*worldPositionStays=*/false, m_step.storeEntry->m_identifier)
            : MakePriceButton();
    Object& object = m_currentButtonState->GetObject();
    object.SetName("BuyUpgrade");
    Rectangle::Of(object).FillParent();
    QVButton& button = object.Get<QVButton>();
    button.SetInteractable(enoughCards);
    button.RegisterOnClick(Bind<&CharacterUpgradePanelController::Action_RequestPurchaseUpgrade>(this));
    // Reports failed clicks as well, so a button disabled for lack of cards can still explain
    // itself with the tooltip.
    button.OnButtonClickAttempt().Add(Bind<&CharacterUpgradePanelController::OnButtonClickAttempt>(this));
}

ButtonState& CharacterUpgradePanelController::MakePriceButton() const {
    const StoreEntryAppearanceManager& looks = *StoreEntryAppearanceManager::Instance();
    // The currency look is for an available step that is paid for. An unavailable step, or a
    // rewarded one that lacks cards, takes the Download look but still receives the price text
    // below.
    const auto state =
        m_step.available && !m_step.rewarded ? StoreEntryButtonState::VirtualCurrency : StoreEntryButtonState::Download;
    ButtonState& button = CopyOf(*looks.GetButtonStateForCurrency(state), m_purchaseButtonRoot);
    const int price = UpgradeCurrencyCost();
    button.SetButtonIcon(price == 0 ? nullptr : looks.GetVirtualCurrencySprite(m_step.record.GetPaymentMethod()));
    if (price == 0) button.UpdateLocalisation("STORE_FREE"_text);
    else button.SetText(LanguageUtils::FormatNumber(price));
    return button;
}

void CharacterUpgradePanelController::SetInUpgradeFlow(bool inFlow) {
    // Both flags start together but end apart: m_awaitsPurchase falls at the first purchase event,
    // while m_isInUpgradeFlow lasts until the animation has finished.
    m_isInUpgradeFlow = m_awaitsPurchase = inFlow;
    if (const auto block = ScreenBlockController::Instance()) block->SetBlockingEnabled(inFlow);
    // Runs at the start and at the end of a flow, so no pip is left over from an interrupted
    // animation.
    if (m_spawnedAnimatedPip) m_spawnedAnimatedPip->Destroy();
}

void CharacterUpgradePanelController::Action_RequestPurchaseUpgrade() {
    if (!CanBackOut()) return;
    if (!m_step.HasEnoughCardsToPurchase()) return m_insufficientTooltip->Activate();
    // The flow must begin before the request, so that a completion event raised during
    // RequestPurchase already finds m_awaitsPurchase set. If the request is refused, the flow is
    // undone at once.
    SetInUpgradeFlow(true);
    if (!m_step.RequestPurchase()) SetInUpgradeFlow(false);
}

void CharacterUpgradePanelController::OnButtonClickAttempt(bool success) {
    // A click can fail for other reasons, so the card count is checked before blaming missing
    // cards.
    if (!success && !m_step.HasEnoughCardsToPurchase()) m_insufficientTooltip->Activate();
}

void CharacterUpgradePanelController::Event_PowerUpLeveledUp(PowerUpType type) {
    if (type != m_step.type) return;
    // The positions go in the order XP, Korvex, gems, which differs from the order of the chips in
    // RefreshBonuses.
    m_step.AnimateRewards(m_xpBonus->GetIconTransform().Position(), m_korvexBonus->GetIconTransform().Position(),
                          m_gemBonus->GetIconTransform().Position());
}

void CharacterUpgradePanelController::Event_OnStorePurchaseCompleted(const StoreEntry* entry,
                                                                     StorePurchases::Result result) {
    // Ignores purchases that this page did not request, and any further event after the first. On
    // success the screen stays blocked, because m_isInUpgradeFlow is still true.
    if (!std::exchange(m_awaitsPurchase, false)) return;
    if (result == StorePurchases::Result::Fail || entry != m_step.storeEntry) {
        SetInUpgradeFlow(false);
        return RefreshView(); // update the buttons, because the offered video may no longer be available
    }
    StartRoutine(TriggerUpgradeSequence());
}

void CharacterUpgradePanelController::Event_OnStoreUpdateFinished() {
    // Refreshing during a purchase would show the new level before the animation reveals it, and
    // would replace the step whose rewards Event_PowerUpLeveledUp animates.
    if (!m_isInUpgradeFlow) RefreshView();
}

Routine CharacterUpgradePanelController::TriggerUpgradeSequence() {
    co_await Seconds(secondsBeforeSequence);
    m_upgradeProgressBar->DisableGlowingPipTillNextRefresh();
    // Show left the animator disabled, so it is enabled before it receives the trigger. From here
    // the screen remains blocked until Event_OnUpgradeFinished, unless the page is disabled first.
    m_animator->SetEnabled(true);
    m_animator->SetTrigger("Upgrade");
    OnUpgradeSequenceStarted();
}

void CharacterUpgradePanelController::Event_OnUpgradePipAppearCharge() {
    m_spawnedAnimatedPip = m_upgradeAnimatedPipPrefab->Copy(GetObject());
    // This has to happen before Event_OnUpgradeReveal, whose refresh moves the bar on to the new
    // level and so changes which pip is the unfilled one.
    m_spawnedAnimatedPip->SetPosition(m_upgradeProgressBar->GetCurrentUnfilledPipPosition());
}

void CharacterUpgradePanelController::Event_PlaySfxPipExplosion() { UISoundEffectManager::Play(m_sfxPipExplosion); }

void CharacterUpgradePanelController::Event_OnUpgradePipAppearFinished() {
    // The pip only fades here. SetInUpgradeFlow destroys it later, or may already have done so if
    // the flow was cut short.
    if (m_spawnedAnimatedPip) m_spawnedAnimatedPip->Get<CanvasGroupFader>().FadeOut();
}

void CharacterUpgradePanelController::Event_OnUpgradeReveal() {
    RefreshView();
    // Repeated because RefreshView has just initialised the bar again, which ends the effect of
    // the earlier call. The refresh in Event_OnUpgradeFinished is not followed by such a call, so
    // the glow can return then.
    m_upgradeProgressBar->DisableGlowingPipTillNextRefresh();
    m_loadedCardFull->TriggerSheen();
}

void CharacterUpgradePanelController::Event_OnUpgradeFinished() {
    OnUpgradeSequenceFinished();
    RefreshView();
    m_animator->SetEnabled(false);
    // Comes last, so the player regains control only after the page shows the next step and its
    // new button.
    SetInUpgradeFlow(false);
}
