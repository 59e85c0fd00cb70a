#pragma once
#include "menus/characters/screen/ICharacterScreenPageController.h"

namespace engine {
class Text;
}
class CardGalleryRolvo;
class CharacterScreenPanelController;
class QVSlideAnimator;

// The sub-page that shows all characters. A tap on a character returns to the main page and scrolls to that character's
// card.
class CharacterScreenGalleryController : public Component, public ICharacterScreenPageController {
public:
    static constexpr std::string_view ScreenID = "menu_character_screen_gallery";

    void Show(const std::any& parameters, bool keepInFrontDuringTransition) override;
    void Hide(bool immediateHide) override;
    bool CanBackOut() const override { return GetObject().Active() && !IsTransitioning(); }
    bool IsTransitioning() const override { return m_transition || m_quickTravelRequested; }

    void Action_Exit();
    void Action_TakeToTop();

protected:
    void OnCreate() override;

private:
    Routine TransitionEnter();
    Routine TransitionExit();
    void Close();
    void BuildGallery();
    void OnCardPressed(std::string_view characterID);

    Ref<CardGalleryRolvo> m_galleryAdapter;
    Ref<Text> m_charactersCollected;
    Ref<QVSlideAnimator> m_slider;
    Ref<Object> m_backgroundDialogFrame; // frame of the main page; hidden while this page covers it
    Ref<CharacterScreenPanelController> m_mainPage;

    Ref<Running> m_transition;
    bool m_quickTravelRequested = false;

    DESCRIBE(CharacterScreenGalleryController, Component, m_galleryAdapter, m_charactersCollected, m_slider,
             m_backgroundDialogFrame, m_mainPage, Action_Exit, Action_TakeToTop)
};
