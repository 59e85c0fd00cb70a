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

// Celebrates a character whom the player has got, or whose cards he has completed. The wheel of fortune holds it back
// until its own show is over.
class Dialog_CharacterUnlock : public DialogRoot {
public:
    static constexpr std::string_view OutroTriggerName = "PlayOutro";

    // While it is set, the dialog keeps its turn in the queue, unseen.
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
        Strings body = Strings::NONE; // {0} is his name

        DESCRIBE(StateTexts, void, ribbon, congratulations, body)
    };

    void Present();

    // Authored
    Ref<Object> m_content; // inactive until it is presented
    Ref<Animator> m_dialogAnimator;
    Ref<Object> m_ribbonCanvas, m_characterImageRoot;
    Ref<Text> m_ribbonText, m_congratulationsText, m_bodyText, m_characterName;
    std::array<StateTexts, 4> m_textStates; // by State
    Ref<SoundClip> m_characterUnlockSfx, m_fireworksSfx;
    bool m_loopFireworksSfx = false;

    CharacterUnlockParameters m_parameters;
    VisualContentLoader m_visualContentLoader;

    DESCRIBE(Dialog_CharacterUnlock, DialogRoot, m_content, m_dialogAnimator, m_ribbonCanvas, m_characterImageRoot,
             m_ribbonText, m_congratulationsText, m_bodyText, m_characterName, m_textStates, m_characterUnlockSfx,
             m_fireworksSfx, m_loopFireworksSfx, Action_Dismiss)
};
