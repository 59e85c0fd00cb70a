/*
 * Runs the countdown before play resumes as a single routine, held in m_countDown. AfterShow
 * starts it, "OnCountDownReset" starts it again from the full count, and BeforeHide stops it, so
 * that a countdown left early doesn't resume the run.
 */
#include "run/hud/pages/MenuCountDownPanel.h"
#include "app/modes/GameState.h"
#include "app/stacks/BackButtonHandler.h"
#include "common/audio/Audio.h"
#include "common/events/EventDispatch.h"
#include "common/time/IndependantTimeDelta.h"

REGISTER_TYPE(MenuCountDownPanel);

void MenuCountDownPanel::AfterShow(const std::any&) {
    EventDispatch::RegisterInterest("OnCountDownReset", this, &MenuCountDownPanel::Restart);
    Restart();
}

void MenuCountDownPanel::BeforeHide() {
    EventDispatch::UnregisterAllInterest(this);
    StopRoutine(m_countDown);
}

bool MenuCountDownPanel::OnBackButton() {
    GameState::RequestMode(GameState::Mode::PauseMenu);
    return BackButtonHandler::BackButtonProcessed;
}

void MenuCountDownPanel::Restart() {
    // Two routines at once would both change the number and both request the game mode.
    StopRoutine(m_countDown);
    m_countDown = StartRoutine(CountDown());
}

Routine MenuCountDownPanel::CountDown() {
    for (int count = maxCount; count > 0; --count) {
        m_number->SetText(std::to_string(count));
        m_pop->Pop();
        Audio::PlayClip(m_countSound, false);
        // Waits until the summed frame times reach one second: at 0.25 seconds per frame, four
        // frames.
        for (float time = 0; time < 1; time += IndependantTimeDelta::Delta()) co_await NextFrame();
    }
    m_countDown = nullptr; // the resume hides this page, and must not cut this routine short
    GameState::RequestMode(GameState::Mode::Game);
    EventDispatch::GenerateEvent("OnGameResume");
    Audio::PlayClip(m_goSound, false);
}
