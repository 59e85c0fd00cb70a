#pragma once
#include "menus/pause/RunCardsView.h"
#include "progress/store/StorePurchases.h"
#include "shell/stacks/MenuRoot.h"

namespace engine {
class ClipPlayer;
}
class QVButton;
class QVVideoButtonHelper;

// Offers to revive the runner until the time has run out: for free if possible, otherwise for star rings or for
// watching a video. The offers come from Revives.
class MenuReviveScreen : public MenuRoot {
public:
    ENUMERATION(ReviveType, Invalid = -1, Free, Prismors, Video)

    bool OnBackButton() override;

    bool CanAffordRevive() const;
    int SecondsLeft() const { return CeilToInt(m_timer); }
    void Action_UseFreeRevive();
    void Action_UseKorvexRevive();
    void Action_UseVideoRevive();
    void Action_ContinueGameOver();
    void Action_TimerPulse();

protected:
    void OnStart() override;
    void BeforeShow(const std::any& parameters) override;
    void AfterShow(const std::any& parameters) override;
    void AfterHide() override;

private:
    void ShowButtons();
    Routine CountDown();
    bool Choose(ReviveType type);
    void Buy(std::string_view entry, std::string_view reason);
    void StopPaying();

    void Event_OnNewGameStarted() { m_runEnded = false; }
    void Event_OnStorePurchaseCompleted(const StoreEntry*, StorePurchases::Result result);
    void Event_OnContinueGameOk(bool /*freeRevive*/);
    void Event_OnContinueGameCancel();

    Ref<QVButton> m_freeButton, m_korvexButton, m_closeButton, m_dimmerCloseButton;
    Ref<QVVideoButtonHelper> m_videoButton;
    Ref<ClipPlayer> m_introAnimation; // needs the clips "intro" and "timer"; "timer" loops and calls Action_TimerPulse
    Ref<SoundClip> m_timerPulseSound;
    float m_waitCountdownAfterIntroSeconds = 0.5f;
    RunCardsView m_cards;

    // Bindings in the content files can read these.
    std::string m_tokensDisplayString = "3";
    float m_timeRemainingNorm = 1;

    float m_timer = 0;
    ReviveType m_reviveTypeUsed = ReviveType::Invalid;
    int m_pricePaid = 0;
    bool m_revivePurchaseInProgress = false, m_lastAdButtonWasShown = false, m_runEnded = false;

    DESCRIBE(MenuReviveScreen, MenuRoot, m_freeButton, m_korvexButton, m_closeButton, m_dimmerCloseButton,
             m_videoButton, m_introAnimation, m_timerPulseSound, m_waitCountdownAfterIntroSeconds, m_cards,
             m_tokensDisplayString, m_timeRemainingNorm, CanAffordRevive, SecondsLeft, Action_UseFreeRevive,
             Action_UseKorvexRevive, Action_UseVideoRevive, Action_ContinueGameOver, Action_TimerPulse)
};
