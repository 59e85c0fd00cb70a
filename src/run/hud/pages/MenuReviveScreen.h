#pragma once
#include "app/stacks/MenuRoot.h"
#include "engine/sound/SoundClip.h"

// Offers a dead runner a revive for star rings, dearer each time, until its time has run out.
// Stand-in: there is no free revive and none for a video; it pays from the wallet itself, and who is short of star
// rings gets no offer, for there is no store.
class MenuReviveScreen : public MenuRoot {
public:
    static bool RunReviveAvailable();
    static int RevivesRequired() { return Shared<Run>().revivesRequired; }
    static void SetRevivesRequired(int tokens) { Shared<Run>().revivesRequired = tokens; }
    static int CalculateReviveCost();

    bool OnBackButton() override;

    void Action_UseKorvexRevive();
    void Action_ContinueGameOver();

protected:
    void BeforeShow(const std::any& parameters) override;
    void OnStart() override;

private:
    struct Run {
        int revivesRequired = 0, paidRevives = 0;
    };

    Routine CountDown(float seconds);
    void Event_OnNewGameStarted() { Shared<Run>() = {}; }

    Ref<SoundClip> m_timerPulseSound; // authored

    // Bound
    std::string m_tokensDisplayString;
    float m_timeRemainingNorm = 1;
    int m_secondsLeft = 0;

    bool m_decided = false;

    DESCRIBE(MenuReviveScreen, MenuRoot, m_timerPulseSound, m_tokensDisplayString, m_timeRemainingNorm, m_secondsLeft,
             Action_UseKorvexRevive, Action_ContinueGameOver)
};
