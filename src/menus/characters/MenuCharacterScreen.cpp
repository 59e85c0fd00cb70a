#include "menus/characters/MenuCharacterScreen.h"
#include "common/events/EventDispatch.h"
#include "menus/characters/screen/CharacterScreenGalleryController.h"
#include "menus/characters/screen/CharacterScreenPanelController.h"
#include "menus/characters/screen/CharacterUpgradePanelController.h"
#include "progress/characters/Carousel.h"
#include "progress/characters/portraits/CharacterFullImageLoader.h"
#include "shell/stacks/BackButtonHandler.h"
#include "shell/stacks/ScreenBlockController.h"
#include <list>

REGISTER_TYPE(MenuCharacterScreen);

void MenuCharacterScreen::OnCreate() {
    MenuRoot::OnCreate();
    Controller(Pages::Upgrade).Hide(/*immediate=*/true);
    Controller(Pages::Gallery).Hide(/*immediate=*/true);
    EventDispatch::RegisterInterest("MenuLeavingPage", this, &MenuCharacterScreen::Event_MenuLeavingPage);
}

ICharacterScreenPageController& MenuCharacterScreen::Controller(Pages page) const {
    if (page == Pages::Gallery) return *m_galleryPanel;
    if (page == Pages::Upgrade) return *m_upgradePanel;
    return *m_mainPanel;
}

void MenuCharacterScreen::AfterShow(const std::any&) {
    if (m_currentPage != Pages::Main) Controller(m_currentPage).Hide(/*immediate=*/true);
    m_backButtonCooldownEnd = 0;
    Enter(Pages::Main, /*preservePage=*/false, /*keepInFront=*/true);
    m_blocking = StartWhileShown(BlockWhileSliding(std::nullopt));
    StartWhileShown(HoldPortraits());
}

// Loads the portraits one by one and keeps them loaded, because the gallery shows all of them at once.
Routine MenuCharacterScreen::HoldPortraits() {
    std::list<CharacterFullImageLoader> portraits;
    for (const std::string& id : Carousel::CharactersToShow()) {
        portraits.emplace_back().LoadSprite(id);
        co_await NextFrame();
    }
    co_await Wait{Moment::Never};
}

void MenuCharacterScreen::BeforeHide() {
    Controller(m_currentPage).Hide(/*immediate=*/false);
    StopListening();
}

// Hides all sub-pages. Two of them are visible if the player leaves the screen during a change of sub-pages, and
// BeforeHide() hides only the new one.
void MenuCharacterScreen::Event_MenuLeavingPage(MenuEnums page) {
    if (page != MenuEnums::menu_character_screen) return;
    for (const Pages subPage : {Pages::Main, Pages::Upgrade, Pages::Gallery})
        Controller(subPage).Hide(/*immediate=*/true);
}

void MenuCharacterScreen::Enter(Pages page, const std::any& parameters, bool keepInFront) {
    StopListening();
    m_currentPage = page;
    Controller(page).Show(parameters, keepInFront);
    Controller(page).RequestPageChange().Add(Bind<&MenuCharacterScreen::RequestPage>(this));
}

void MenuCharacterScreen::StopListening() {
    Controller(m_currentPage).RequestPageChange().Remove(Bind<&MenuCharacterScreen::RequestPage>(this));
}

void MenuCharacterScreen::RequestPage(Pages page, const std::any& parameters, bool keepInFront) {
    if (page == m_currentPage) return;
    const Pages left = m_currentPage;
    Enter(page, parameters, keepInFront);
    StopRoutine(m_blocking);
    m_blocking = StartWhileShown(BlockWhileSliding(left));
    StartWhileShown(HideOnceCovered(left));
}

Routine MenuCharacterScreen::HideOnceCovered(Pages left) {
    co_await Until([this] { return !Controller(m_currentPage).IsTransitioning(); });
    if (left != m_currentPage) Controller(left).Hide(/*immediate=*/false);
}

Routine MenuCharacterScreen::BlockWhileSliding(std::optional<Pages> left) {
    const ScreenBlockController::Block block;
    co_await NextFrame();
    co_await Until(
        [&] { return Controller(m_currentPage).CanBackOut() && !(left && Controller(*left).IsTransitioning()); });
    co_await NextFrame();
}

bool MenuCharacterScreen::OnBackButton() {
    if (Clock::Time() < m_backButtonCooldownEnd || !Controller(m_currentPage).CanBackOut())
        return BackButtonHandler::BackButtonNotProcessed;
    if (!IsBackButtonAllowed()) return BackButtonHandler::BackButtonProcessed;

    m_backButtonCooldownEnd = Clock::Time() + m_backButtonCooldown;
    if (m_currentPage == Pages::Gallery) m_galleryPanel->Action_Exit();
    else if (m_currentPage == Pages::Upgrade) m_upgradePanel->Action_Back();
    else m_mainPanel->Action_Exit();
    return BackButtonHandler::BackButtonProcessed;
}
