#pragma once
#include "menus/pause/RunCardsView.h"
#include "progress/store/StorePurchases.h"
#include "shell/stacks/MenuRoot.h"

namespace engine {
class ClipPlayer;
}
class QVButton;
class QVVideoButtonHelper;

// Offers a dead runner a revive until its time has run out: the free one if he has it, else one for star rings, dearer
// each time, and one for a video.
class MenuReviveScreen : public MenuRoot {
public:
    ENUMERATION(ReviveType, Invalid = -1, Free, Prismors, Video)

    // Of the present run.
    static bool RunReviveAvailable() { return Shared<Run>().reviveAvailable; }
    static int RevivesRequired() { return Shared<Run>().revivesRequired; }
    static void SetRevivesRequired(int tokens) { Shared<Run>().revivesRequired = tokens; }
    static int PreviousKorvexCost() { return Shared<Run>().previousKorvexCost; }
    static bool VideoReviveUsed() { return Shared<Run>().videoReviveUsed; }
    static int CalculateReviveCost(); // below 1 where none is sold
    static bool ShouldFreeReviveShow();
    static bool VideoReviveAllowed();
    static bool IsVideoReviveAvailable();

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
    struct Run {
        int revivesRequired = 0, previousKorvexCost = 0, currentReviveCostIndex = 0;
        bool freeReviveUsed = false, videoReviveUsed = false, reviveAvailable = true, ended = false;
        std::optional<bool> videoOffer; // decided at the first showing, and after each revive
    };

    static bool EvaluateVideoOffer();
    static void UpdateRunReviveAvailability();
    void ShowButtons();
    Routine CountDown();
    bool IsWaiting() const;
    bool Choose(ReviveType type);
    void Buy(std::string_view entry, std::string_view reason);
    void StopPaying();

    void Event_OnNewGameStarted() { Shared<Run>() = {}; }
    void Event_OnStorePurchaseCompleted(const StoreEntry*, StorePurchases::Result result);
    void Event_OnContinueGameOk(bool /*freeRevive*/);
    void Event_OnContinueGameCancel();

    // Authored
    Ref<QVButton> m_freeButton, m_korvexButton, m_closeButton, m_dimmerCloseButton;
    Ref<QVVideoButtonHelper> m_videoButton;
    Ref<ClipPlayer> m_introAnimation; // clips "intro" and "timer", which loops and has the pulse
    Ref<SoundClip> m_timerPulseSound;
    float m_waitCountdownAfterIntroSeconds = 0.5f;
    RunCardsView m_cards;

    // Bound
    std::string m_tokensDisplayString = "3";
    float m_timeRemainingNorm = 1;

    float m_timer = 0;
    ReviveType m_reviveTypeUsed = ReviveType::Invalid;
    bool m_revivePurchaseInProgress = false, m_lastAdButtonWasShown = false;

    DESCRIBE(MenuReviveScreen, MenuRoot, m_freeButton, m_korvexButton, m_closeButton, m_dimmerCloseButton,
             m_videoButton, m_introAnimation, m_timerPulseSound, m_waitCountdownAfterIntroSeconds, m_cards,
             m_tokensDisplayString, m_timeRemainingNorm, CanAffordRevive, SecondsLeft, Action_UseFreeRevive,
             Action_UseKorvexRevive, Action_UseVideoRevive, Action_ContinueGameOver, Action_TimerPulse)
};
