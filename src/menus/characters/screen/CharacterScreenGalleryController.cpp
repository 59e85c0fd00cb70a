#include "menus/characters/screen/CharacterScreenGalleryController.h"
#include "common/ui/motion/QVSlideAnimator.h"
#include "engine/ui/Text.h"
#include "menus/characters/lists/CardGalleryRolvo.h"
#include "menus/characters/screen/CharacterScreenPanelController.h"
#include "progress/characters/Carousel.h"
#include "progress/characters/CharacterState.h"
#include "progress/characters/cards/CharacterCardSystem.h"
#include "services/analytics/GameAnalyticsCollector.h"

REGISTER_TYPE(CharacterScreenGalleryController);

namespace {

constexpr float secondsToTop = 0.5f;

}

void CharacterScreenGalleryController::OnCreate() {
    m_galleryAdapter->OnAnyCardSelected().Add(Bind<&CharacterScreenGalleryController::OnCardPressed>(this));
}

void CharacterScreenGalleryController::Show(const std::any&, bool keepInFrontDuringTransition) {
    if (keepInFrontDuringTransition) GetObject().MoveLast();
    GetObject().SetActive(true);
    m_quickTravelRequested = false;
    StopRoutine(m_transition);
    m_transition = StartRoutine(TransitionEnter());
}

Routine CharacterScreenGalleryController::TransitionEnter() {
    m_galleryAdapter->SetFreezeGallery(true);
    co_await NextFrame(); // wait until the page's layout is up to date
    BuildGallery();
    m_slider->SlideOn();
    co_await Until([this] { return !m_slider->IsSliding(); });
    if (m_backgroundDialogFrame) m_backgroundDialogFrame->SetActive(false);
    m_galleryAdapter->SetFreezeGallery(false);
}

void CharacterScreenGalleryController::BuildGallery() {
    std::vector<std::string> unlocked, locked;
    for (std::string& id : Carousel::CharactersToShow())
        (CharacterState::CharacterUnlocked(id) ? unlocked : locked).push_back(std::move(id));
    m_galleryAdapter->SetItems(unlocked, locked);
    m_charactersCollected->SetText(fmt::format("{}/{}", unlocked.size(), unlocked.size() + locked.size()));
}

void CharacterScreenGalleryController::Hide(bool immediateHide) {
    StopRoutine(m_transition);
    if (m_backgroundDialogFrame) m_backgroundDialogFrame->SetActive(true);
    if (immediateHide || !GetObject().Active()) Close();
    else m_transition = StartRoutine(TransitionExit());
}

Routine CharacterScreenGalleryController::TransitionExit() {
    m_galleryAdapter->SetFreezeGallery(true);
    m_slider->SlideOff();
    co_await Until([this] { return !m_slider->IsSliding(); });
    Close();
}

void CharacterScreenGalleryController::Close() {
    m_requestPageChange.RemoveAll();
    m_quickTravelRequested = false;
    if (m_galleryAdapter->ItemCount() > 0) m_galleryAdapter->ClearAdapter();
    GetObject().SetActive(false);
}

void CharacterScreenGalleryController::OnCardPressed(std::string_view characterID) {
    if (!CanBackOut() || IsBlank(characterID)) return;
    m_quickTravelRequested = true;
    GameAnalyticsCollector::CharacterSelectedEvent(ScreenID, characterID,
                                                   CharacterCardSystem::GetRarityString(characterID),
                                                   CharacterState::CharacterUnlocked(characterID));
    ReturnToMainPage();
    m_mainPage->TravelToCard(characterID);
}

void CharacterScreenGalleryController::Action_Exit() {
    if (CanBackOut()) ReturnToMainPage();
}

// Scrolls to the very top, where the padding above the first item is visible. A viewport offset of 0 would hide the
// padding.
void CharacterScreenGalleryController::Action_TakeToTop() {
    m_galleryAdapter->SmoothScrollTo(0, secondsToTop, /*viewportOffset=*/1);
}
