#pragma once
#include "common/localisation/Strings.h"
#include "progress/characters/CharacterUnlockParameters.h"
#include "progress/store/pictures/VisualContentLoader.h"
#include "shell/stacks/DialogRoot.h"

namespace engine {
class Animator;
class SoundClip;
class Text;
}

// Celebrates a character that the player has unlocked, or whose cards are complete. The wheel of fortune delays this
// dialog until the animation of the wheel is over.
class Dialog_CharacterUnlock : public DialogRoot {
public:
    static constexpr std::string_view OutroTriggerName = "PlayOutro";

    // While this is true, the dialog keeps its place in the queue, but stays invisible.
    static bool ShowDelayed() { return Shared<Delay>().delayed; }
    static void DelayShow(bool delayed);

    bool OnBackButton() override;
    void Action_Dismiss() { OnBackButton(); }

protected:
    void AfterShow(const std::any& parameters) override;
    void AfterHide() override;

private:
    struct Delay {
        bool delayed = false;
        Ref<Dialog_CharacterUnlock> held;
    };
    struct StateTexts {
        Strings ribbon = Strings::NONE, congratulations = Strings::NONE;
        Strings body = Strings::NONE; // {0} is the character's name

        DESCRIBE(StateTexts, void, ribbon, congratulations, body)
    };

    void Present();

    Ref<Object> m_content; // inactive until Present() is called
    Ref<Animator> m_dialogAnimator;
    Ref<Object> m_ribbonCanvas, m_characterImageRoot;
    Ref<Text> m_ribbonText, m_congratulationsText, m_bodyText, m_characterName;
    std::array<StateTexts, 4> m_textStates; // indexed by CharacterUnlockParameters::State
    Ref<SoundClip> m_characterUnlockSfx, m_fireworksSfx;
    bool m_loopFireworksSfx = false;

    CharacterUnlockParameters m_parameters;
    VisualContentLoader m_visualContentLoader;

    DESCRIBE(Dialog_CharacterUnlock, DialogRoot, m_content, m_dialogAnimator, m_ribbonCanvas, m_characterImageRoot,
             m_ribbonText, m_congratulationsText, m_bodyText, m_characterName, m_textStates, m_characterUnlockSfx,
             m_fireworksSfx, m_loopFireworksSfx, Action_Dismiss)
};
