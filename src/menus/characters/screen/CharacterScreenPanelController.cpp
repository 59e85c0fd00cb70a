#include "menus/characters/screen/CharacterScreenPanelController.h"
#include "common/events/EventDispatch.h"
#include "common/localisation/StringTable.h"
#include "common/saves/PropertyStore.h"
#include "common/ui/buttons/ButtonState.h"
#include "common/ui/buttons/QVButton.h"
#include "common/ui/effects/Gradient.h"
#include "common/ui/motion/QVPop.h"
#include "common/ui/motion/QVSlideAnimator.h"
#include "common/ui/sounds/UISoundEffectManager.h"
#include "common/ui/timing/CanvasGroupFader.h"
#include "engine/sound/SoundClip.h"
#include "engine/ui/CanvasGroup.h"
#include "engine/ui/Text.h"
#include "menus/characters/lists/CardCarouselRolvo.h"
#include "menus/characters/screen/CharacterAffinity.h"
#include "menus/characters/screen/CharacterScreenUnlockController.h"
#include "menus/characters/screen/CharacterUpgradePanelController.h"
#include "menus/characters/screen/CharacterUpgradeProgressBar.h"
#include "progress/characters/Carousel.h"
#include "progress/characters/CharacterContentManager.h"
#include "progress/characters/CharacterState.h"
#include "progress/characters/cards/CharacterCardFullSized.h"
#include "progress/characters/cards/CharacterCardSystem.h"
#include "progress/store/StoreUtils.h"
#include "services/analytics/GameAnalyticsCollector.h"
#include "shell/openers/ShowMenu.h"
#include "shell/stacks/MenuStack.h"
#include "shell/stacks/ScreenBlockController.h"

REGISTER_TYPE(CharacterScreenPanelController);

namespace {

bool CanBeUpgraded(const std::string& characterID) {
    return CharacterState::CharacterUnlocked(characterID) && StoreUtils::UpgradeAvailableForCharacter(characterID);
}

}

void CharacterScreenPanelController::OnCreate() {
    using Self = CharacterScreenPanelController;
    m_cardCarousel->OnCardFocused().Add(Bind<&Self::OnCardFocused>(this));
    m_unlockController->OnTappedToUnlock().Add(Bind<&Self::OnUnlockFlowTappedToUnlock>(this));
    m_unlockController->OnFlowExit().Add(Bind<&Self::OnUnlockFlowExit>(this));
    if (m_debugSkipAllUnlocksButton) m_debugSkipAllUnlocksButton->SetActive(false);
}

std::array<CharacterScreenPanelController::Bar, 5> CharacterScreenPanelController::Bars() const {
    return {{{m_vriskUpgradeBar, PowerUpType::VriskLength},
             {m_multiplierUpgradeBar, PowerUpType::X2Multiplier},
             {m_magnetUpgradeBar, PowerUpType::Magnet},
             {m_shieldUpgradeBar, PowerUpType::Shield},
             {m_headstartUpgradeBar, PowerUpType::HeadStart}}};
}

void CharacterScreenPanelController::Show(const std::any& parameters, bool keepInFrontDuringTransition) {
    if (const bool* preserve = std::any_cast<bool>(&parameters)) m_preservePage = *preserve;
    const bool returns = std::exchange(m_preservePage, false) && m_cardCarousel->IsInitialised();
    if (keepInFrontDuringTransition) GetObject().MoveLast();
    GetObject().SetActive(true);
    using Self = CharacterScreenPanelController;
    EventDispatch::RegisterInterest("OnStorePurchaseCompleted", this, &Self::Event_OnStorePurchaseCompleted);
    EventDispatch::RegisterInterest("OnStoreUpdateFinished", this, &Self::Event_OnStoreUpdateFinished);

    StopRoutine(m_transition);
    m_pageTransitioning = !returns;
    if (!returns) {
        m_transition = StartRoutine(TransitionEnter());
        return;
    }
    RefreshDisplay(/*checkUpgrades=*/true);
    CheckForNewUnlocks();
}

Routine CharacterScreenPanelController::TransitionEnter() {
    m_cardCarousel->SetCarouselFrozen(true);
    SetViewElementsVisible(false);
    for (const Ref<QVSlideAnimator>& bar : m_upgradesSlideAnimators)
        bar->SlideOffWithOverrideTime(0, /*stopExisting=*/true);
    co_await NextFrame(); // wait for the layout

    m_focusedCharacter = Carousel::FrontCharacterID();
    m_displayCharacters = Carousel::CharactersToShow();
    m_cardCarousel->StartCarousel(m_displayCharacters, m_focusedCharacter);
    co_await Until([this] { return m_cardCarousel->IsInitialised() || m_displayCharacters.empty(); });
    co_await NextFrame();
    RefreshDisplay(/*checkUpgrades=*/true);

    m_backgroundCanvasGroup->SetAlpha(1);
    m_backgroundSlideAnimator->SlideOn(/*stopExisting=*/true);
    co_await Until([this] { return !m_backgroundSlideAnimator->IsSliding(); });
    m_pageTransitioning = false;

    ShowScroller(true);
    co_await Seconds(m_upgradeSlideAnimatorChainDelay);
    m_upgradesCanvasFader->Fade();
    for (const Ref<QVSlideAnimator>& bar : m_upgradesSlideAnimators) {
        bar->SlideOn(/*stopExisting=*/true);
        co_await Seconds(m_upgradeSlideAnimatorChainDelay);
    }
    co_await Until([this] { return !IsScrollerMoving(); });
    for (const Ref<CanvasGroupFader>& element : m_elementsToFade) element->Fade();
    for (const Ref<CanvasGroupFader>& element : m_elementsToFade) co_await Until([&] { return !element->IsFading(); });

    if (!CheckForNewUnlocks()) TriggerSheen();
    m_cardCarousel->SetCarouselFrozen(false);
}

void CharacterScreenPanelController::Action_Exit() {
    if (CanBackOut()) m_transition = StartRoutine(TransitionExit());
}

Routine CharacterScreenPanelController::TransitionExit() {
    {
        const ScreenBlockController::Block block;
        m_cardCarousel->SetCarouselFrozen(true);
        for (const Ref<CanvasGroupFader>& element : m_elementsToFade) element->FadeOut();
        ShowScroller(false);
        m_upgradesCanvasFader->FadeOut();
        for (const Ref<QVSlideAnimator>& bar : std::views::reverse(m_upgradesSlideAnimators)) {
            co_await Seconds(m_upgradeSlideAnimatorChainDelay);
            bar->SlideOff(/*stopExisting=*/true);
        }
        m_backgroundSlideAnimator->SlideOff();
        co_await Until([this] { return !m_backgroundSlideAnimator->IsSliding(); });
    }
    m_showMenu->Show();
}

void CharacterScreenPanelController::Hide(bool immediateHide) {
    EventDispatch::UnregisterAllInterest(this);
    m_requestPageChange.RemoveAll();
    if (const auto card = m_cardCarousel->FocusedCard()) card->StopSheen();
    if (immediateHide || !m_preservePage) {
        m_preservePage = false;
        m_cardCarousel->ClearAdapter();
    }
    m_unlockFlowActive = false;
    m_unlockController->GetObject().SetActive(false);
    GetObject().SetActive(false);
}

bool CharacterScreenPanelController::CanBackOut() const {
    const auto isBuying = [](const Bar& bar) { return bar.first->PendingUpgradePurchase(); };
    return GetObject().Active() && !m_transition && !m_quickTravel && !m_unlockFlowActive && !m_preservePage &&
           std::ranges::none_of(Bars(), isBuying);
}

void CharacterScreenPanelController::SetViewElementsVisible(bool visible) {
    m_backgroundCanvasGroup->SetAlpha(visible);
    m_scrollerCanvasFader->Target()->SetAlpha(visible);
    m_upgradesCanvasFader->Target()->SetAlpha(visible);
    for (const Ref<CanvasGroupFader>& element : m_elementsToFade) element->Target()->SetAlpha(visible);
}

void CharacterScreenPanelController::ShowScroller(bool shown) {
    if (shown) {
        m_scrollerSlideAnimator->SlideOn(/*stopExisting=*/true);
        m_scrollerCanvasFader->Fade();
    } else {
        m_scrollerSlideAnimator->SlideOff(/*stopExisting=*/true);
        m_scrollerCanvasFader->FadeOut();
    }
}

bool CharacterScreenPanelController::IsScrollerMoving() const {
    return m_scrollerSlideAnimator->IsSliding() || m_scrollerCanvasFader->IsFading();
}

void CharacterScreenPanelController::ChangePage(Pages page, const std::any& parameters) {
    if (!CanBackOut()) return;
    m_preservePage = true;
    m_cardCarousel->CancelMovement();
    m_requestPageChange(page, parameters, /*keepInFront=*/true);
}

void CharacterScreenPanelController::Action_OpenGallery() { ChangePage(Pages::Gallery, {}); }

void CharacterScreenPanelController::OnRequestUpgradePage(PowerUpType upgradeType) {
    if (CharacterState::CharacterUnlocked(m_focusedCharacter))
        ChangePage(Pages::Upgrade, CharacterUpgradePanelController::UpgradeParameters{m_focusedCharacter, upgradeType});
}

void CharacterScreenPanelController::TravelToCard(std::string_view characterID) {
    if (characterID != m_focusedCharacter && !m_quickTravel)
        m_quickTravel = StartRoutine(QuickTravel(std::string(characterID)));
}

Routine CharacterScreenPanelController::QuickTravel(std::string characterID) {
    m_cardCarousel->SetCarouselFrozen(true);
    ShowScroller(false);
    co_await Until([this] { return !IsScrollerMoving(); });
    m_cardCarousel->ScrollToCard(characterID, /*instant=*/true);
    ShowScroller(true);
    co_await Until([this] { return !IsScrollerMoving(); });
    m_cardCarousel->SetCarouselFrozen(false);
}

void CharacterScreenPanelController::OnCardFocused(CharacterCardFullSized& card) {
    m_focusedCharacter = card.CharacterID();
    RefreshFocusedCharacter();
}

void CharacterScreenPanelController::RefreshDisplay(bool checkUpgrades) {
    RefreshFocusedCharacter();
    m_cardCarousel->RefreshVisibleCards(checkUpgrades);
    if (!checkUpgrades) return;
    StopRoutine(m_galleryButtonRefresh);
    m_galleryButtonRefresh = StartRoutine(RefreshGalleryButton());
}

// Shows on the gallery button whether any character can be upgraded. Checks only a few characters in each frame,
// because asking the store is slow.
Routine CharacterScreenPanelController::RefreshGalleryButton() {
    constexpr std::size_t charactersInAFrame = 12;
    bool any = false;
    for (std::size_t place = 0; !any && place < m_displayCharacters.size(); ++place) {
        any = CanBeUpgraded(m_displayCharacters[place]);
        if ((place + 1) % charactersInAFrame == 0) co_await NextFrame();
    }
    m_galleryUpgradeNotification->SetActive(any);
}

void CharacterScreenPanelController::RefreshFocusedCharacter() {
    m_characterName->SetText(CharacterContentManager::GetLocalisedName(m_focusedCharacter));
    RefreshRarity();
    for (const auto& [bar, type] : Bars()) bar->Initialise(m_focusedCharacter, type);
    RefreshSelectButton();
    CharacterAffinity::SetupCharacterAffinities(m_characterAffinities, m_focusedCharacter);
    CharacterAffinity::SetAffinityStates(m_characterAffinities, CharacterState::CharacterUnlocked(m_focusedCharacter));
    m_previousAdsAvailable = StorePopulator::GetRewardedVideoUpgrades(m_focusedCharacter);
}

void CharacterScreenPanelController::RefreshRarity() {
    using enum CharacterCardRarity;
    const struct {
        CharacterCardRarity rarity;
        Strings name;
        Colour top, bottom;
    } looks[] = {{Common, "RARITY_COMMON"_text, m_commonColor, m_commonColor},
                 {Rare, "RARITY_RARE"_text, m_rareColor, m_rareColor},
                 {Epic, "RARITY_EPIC"_text, m_epicColor, m_epicColor},
                 {Legendary, "RARITY_LEGENDARY"_text, m_legendaryColorTop, m_legendaryColorBottom}};
    for (const auto& [rarity, name, top, bottom] : looks) {
        if (rarity != Characters::RarityOf(m_focusedCharacter)) continue;
        m_rarityText->SetText(StringTable::GetString(name));
        m_rarityGradient->SetTopColor(top);
        m_rarityGradient->SetBottomColor(bottom);
    }
}

void CharacterScreenPanelController::RefreshSelectButton() {
    const bool selected = m_focusedCharacter == Carousel::FrontCharacterID();
    m_selectButton->SetInteractable(!selected && CharacterState::CharacterUnlocked(m_focusedCharacter));
    m_selectButton->GetButtonState()->UpdateLocalisation(selected ? "LABEL_SELECTED"_text : "LABEL_SELECT"_text);
}

// Refreshes the page when the video offers for the focused character have changed.
void CharacterScreenPanelController::UpdateAdState() {
    if (!m_cardCarousel->IsInitialised()) return;
    if (StorePopulator::GetRewardedVideoUpgrades(m_focusedCharacter) != m_previousAdsAvailable)
        RefreshDisplay(/*checkUpgrades=*/true);
}

void CharacterScreenPanelController::Event_OnStoreUpdateFinished() {
    if (m_cardCarousel->IsInitialised()) RefreshDisplay(/*checkUpgrades=*/true);
}

void CharacterScreenPanelController::TriggerSheen() {
    if (const auto card = m_cardCarousel->FocusedCard()) card->TriggerSheen();
}

void CharacterScreenPanelController::Action_OnSelect() {
    const Ref<CharacterCardFullSized> card = m_cardCarousel->FocusedCard();
    if (!card || !CharacterState::CharacterUnlocked(m_focusedCharacter)) return;
    Carousel::SetFrontCharacterID(m_focusedCharacter);
    PropertyStore::SaveDelayed();
    GameAnalyticsCollector::CharacterSelectedEvent(MenuStack::GetMenuShown(), m_focusedCharacter,
                                                   CharacterCardSystem::GetRarityString(m_focusedCharacter),
                                                   CharacterState::CharacterUnlocked(m_focusedCharacter));

    RefreshDisplay(/*checkUpgrades=*/false);
    m_introCardPop->SetTargetTransform(card->GetObject());
    m_introCardPop->Pop();
    TriggerSheen();
    UISoundEffectManager::Instance()->PlayDelayedAudioClip(m_cardPopSFX, m_popSfxDelay);
}

bool CharacterScreenPanelController::CheckForNewUnlocks() {
    if (m_unlockFlowActive) return false;
    m_charactersPendingUnlock.clear();
    for (const std::string& id : m_displayCharacters)
        if (CharacterCardSystem::Instance().CanUnlockWithCards(id)) m_charactersPendingUnlock.push_back(id);
    return TriggerPendingUnlock();
}

bool CharacterScreenPanelController::TriggerPendingUnlock() {
    m_unlockFlowActive = !m_charactersPendingUnlock.empty();
    if (!m_unlockFlowActive) return false;
    m_unlockController->EnterUnlockFlow(m_charactersPendingUnlock.front());
    if (m_debugSkipAllUnlocksButton) m_debugSkipAllUnlocksButton->SetActive(false);
    return true;
}

void CharacterScreenPanelController::OnUnlockFlowTappedToUnlock() {
    m_cardCarousel->ScrollToCard(m_charactersPendingUnlock.front(), /*instant=*/true);
    m_charactersPendingUnlock.pop_front();
    RefreshDisplay(/*checkUpgrades=*/true);
}

void CharacterScreenPanelController::OnUnlockFlowExit() {
    if (!TriggerPendingUnlock()) TriggerSheen();
}
