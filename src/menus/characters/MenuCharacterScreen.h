#pragma once

#include "menus/characters/screen/ICharacterScreenPageController.h"
#include "shell/stacks/MenuRoot.h"

class CharacterScreenGalleryController;
class CharacterScreenPanelController;
class CharacterUpgradePanelController;

// Contains the three sub-pages of the character screen. Switches between them, blocks touches while they slide, and
// passes the back key to the current sub-page.
class MenuCharacterScreen : public MenuRoot {
public:
    using Pages = ICharacterScreenPageController::Pages;

    void RequestPage(Pages page, const std::any& parameters, bool keepInFront);
    bool OnBackButton() override;

protected:
    void OnCreate() override;
    void AfterShow(const std::any& parameters) override;
    void BeforeHide() override;

private:
    ICharacterScreenPageController& Controller(Pages page) const;
    void Enter(Pages page, const std::any& parameters, bool keepInFront);
    void StopListening();
    Routine HideOnceCovered(Pages left);
    Routine BlockWhileSliding(std::optional<Pages> left);
    Routine HoldPortraits();
    void Event_MenuLeavingPage(MenuEnums page);

    Ref<CharacterScreenPanelController> m_mainPanel;
    Ref<CharacterUpgradePanelController> m_upgradePanel;
    Ref<CharacterScreenGalleryController> m_galleryPanel;
    float m_backButtonCooldown = 2;

    Pages m_currentPage = Pages::Main;
    Ref<Running> m_blocking;
    double m_backButtonCooldownEnd = 0;

    DESCRIBE(MenuCharacterScreen, MenuRoot, m_mainPanel, m_upgradePanel, m_galleryPanel, m_backButtonCooldown)
};
