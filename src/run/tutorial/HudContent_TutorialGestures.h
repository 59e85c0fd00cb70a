#pragma once
#include "common/localisation/Strings.h"
#include "common/ui/motion/QVOnEnablePop.h"
#include "core/systems/MonoSingleton.h"

// Shows the panel for the current lesson of the tutorial, one panel at a time. Only the panel for the first animal
// friend appears beside the others. Active while its overlay is open.
class HudContent_TutorialGestures : public MonoSingleton<HudContent_TutorialGestures> {
public:
    static constexpr std::string_view OverlayID = "s_overlay_ftue_gestures";

protected:
    void OnEnable() override;
    void OnDisable() override;

private:
    using Panel = Ref<QVOnEnablePop>;

    void Show(Panel panel);
    void Show(Panel panel, std::string& instruction, Strings text);
    void PopOutActivePanel();
    void HideLessons();

    void Event_TutorialStrafeBegin() { Show(m_swipeLeft); }
    void Event_TutorialJumpBegin() { Show(m_swipeJump); }
    void Event_TutorialRollBegin() { Show(m_swipeRoll, m_swipeDownInstruction, "TUTORIAL_ROLL"_text); }
    void Event_TutorialAttackBegin() { Show(m_swipeRoll, m_swipeDownInstruction, "TUTORIAL_ATTACK"_text); }
    void Event_TutorialAnimal() { m_tutorialAnimal->Pop(); }
    void Event_TutorialSnapfinJump() { Show(m_snapfinJump); }
    void Event_TutorialSnapfinTapBegin() { Show(m_snapfinTap); }
    void Event_TutorialCollectRings() { Show(m_collectRings, m_collectRingsInstruction, "TUTORIAL_VRISK_04"_text); }
    void Event_TutorialPressToVrisk() { Show(m_pressToVrisk); }
    void Event_TutorialBankRings() { Show(m_collectRings, m_collectRingsInstruction, "TUTORIAL_BANK_TITLE_02"_text); }
    void Event_TutorialComplete() { Show(m_tutorialComplete); }
    void Event_TutorialGestureComplete();
    void Event_AnimalTutorialFinished() { m_tutorialAnimal->UnPop(); }
    void Event_TutorialSnapfinTapEnd();
    void Event_PauseGameState(bool paused);
    void Event_TutorialDisabled();

    // The panels with the instructions of the tutorial. All are inactive at first.
    Panel m_swipeLeft, m_swipeJump, m_swipeRoll, m_snapfinJump, m_snapfinTap, m_collectRings, m_pressToVrisk;
    Panel m_tutorialAnimal, m_tutorialComplete;

    // The current texts on m_swipeRoll and m_collectRings.
    std::string m_swipeDownInstruction, m_collectRingsInstruction;

    Panel m_activeDisplay;

    DESCRIBE(HudContent_TutorialGestures, MonoSingleton<HudContent_TutorialGestures>, m_swipeLeft, m_swipeJump,
             m_swipeRoll, m_snapfinJump, m_snapfinTap, m_collectRings, m_pressToVrisk, m_tutorialAnimal,
             m_tutorialComplete, m_swipeDownInstruction, m_collectRingsInstruction)
};
