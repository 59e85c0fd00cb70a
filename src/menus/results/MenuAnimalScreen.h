#pragma once
#include "common/localisation/Strings.h"
#include "menus/results/RescuedAnimal.h"
#include "progress/store/pictures/VisualContentLoader.h"
#include "shell/stacks/MenuRoot.h"

namespace engine {
class Rectangle;
class SoundClip;
class Text;
}
class QVPop;
class RescuedAnimalSet;

// The page between a run and its results. Counts the animal friends that were freed, with a bonus if the runner is
// their favourite character.
class MenuAnimalScreen : public MenuRoot {
public:
    static constexpr int CrossPromotionRunCount = 5;

    bool OnBackButton() override;

    void Action_GoHome();
    void Action_SkipAnimation();

protected:
    void OnStart() override;
    void AfterShow(const std::any& parameters) override;
    void AfterHide() override;

private:
    Ref<RescuedAnimalSet> SetFor(int animals) const;
    void SetUp();
    void FillTexts();
    Routine Present();
    Routine Chirp(int animals);
    Routine SlideBanner(int fromPanel, float delay);
    void PlaceBanner(float panel) const;
    void ShowNextButton(bool show);
    bool IsNextButtonShown() const;

    bool CanShowCrossPromotion() const;
    void Event_OnNewGameStarted();

    std::vector<Ref<RescuedAnimalSet>> m_rescuedAnimalSet; // element 0 is for one animal, element 1 for two, and so on
    std::vector<Ref<Material>> m_notCollectedMaterials;
    RescuedAnimal::Motion m_motion;
    float m_animationStartDelay = 0.2f, m_textBonusCountDelay = 0.3f;
    Ref<SoundClip> m_audioAnimal;
    Ref<Text> m_title, m_bannerText, m_bannerTextBasic;
    std::vector<Strings> m_animalRescuedLocalisationID;
    Ref<Rectangle> m_bannerSlide; // as wide as one panel of the banner; slides left to show the next panel
    Ref<Object> m_bannerTextBonus, m_bannerTextUpgrade, m_characterIconRoot;
    Curve m_bannerAnimation = Curve::Ease(0, 0, 1, 1);
    float m_bannerTextSlideDelay = 1, m_bannerSlideDuration = 0.5f;
    Ref<QVPop> m_nextButton;
    Ref<Object> m_skipButton;

    Ref<RescuedAnimalSet> m_rescuedAnimals;
    VisualContentLoader m_visualContentLoader;
    Ref<Running> m_presentation;
    bool m_animalGained = false, m_favouriteFound = false, m_upgradeAvailable = false;
    bool m_startedCharacterBonusParticles = false, m_crossPromotionShown = false;

    DESCRIBE(MenuAnimalScreen, MenuRoot, m_rescuedAnimalSet, m_notCollectedMaterials, m_motion, m_animationStartDelay,
             m_textBonusCountDelay, m_audioAnimal, m_title, m_bannerText, m_bannerTextBasic,
             m_animalRescuedLocalisationID, m_bannerSlide, m_bannerTextBonus, m_bannerTextUpgrade, m_characterIconRoot,
             m_bannerAnimation, m_bannerTextSlideDelay, m_bannerSlideDuration, m_nextButton, m_skipButton,
             Action_GoHome, Action_SkipAnimation)
};
