/*
 * Turns random numbers into touches, with fresh decisions in each frame. Outside runs, the player
 * waits until the hand is free, then answers the quit dialog, looks for the play button or presses
 * whatever may lead on. In a run, the autopilot and the random touches share one hand. The draws
 * come from m_chance, so changing their number or order changes the later touches of a seed.
 */
#include "play/RandomPlayer.h"
#include "common/AppModes.h"
#include "menus/mainmenu/Dialog_QuitConfirmation.h"
#include "shell/stacks/DialogStack.h"

namespace {

constexpr std::string_view gestures[] = {"swipe left", "swipe right", "swipe up", "swipe down", "key Left",
                                         "key Right",  "key Up",      "key Down", "key Space"};
// A name that stands here twice is drawn twice as often: NextButton has 2 of the 16 entries.
constexpr std::string_view buttons[] = {"ResumeButton",     "ResumeButton",  "QuitButton", "ReviveButton",
                                        "FreeReviveButton", "DeclineButton", "SkipButton", "NextButton",
                                        "NextButton",       "AgainButton",   "HomeButton", "BoostersButton",
                                        "SpringBooster",    "RunButton",     "LeaveStore", "PauseButton"};

}

void RandomPlayer::Play() {
    if (AppModes::InGame()) return PlayInRun();
    if (!AppModes::IsRacing()) m_tired = false;
    if (!m_hand.IsBusy()) PlayOutsideRuns();
}

void RandomPlayer::PlayOutsideRuns() {
    if (DialogStack::IsDialogShown() && DialogStack::CurrentDialog().As<Dialog_QuitConfirmation>()) Stay();
    else if (AppModes::InMenu()) PlayInMenu();
    else PlayBetweenRuns();
}

void RandomPlayer::Stay() {
    if (OnceIn(0.5f)) m_hand.Do("key Escape");
}

// Starts a run. Sometimes presses the back key, because a stray touch may have opened a page.
void RandomPlayer::PlayInMenu() {
    if (OnceIn(0.3f) && !m_hand.Tap("PlayButton") && OnceIn(0.2f)) m_hand.Do("key Escape");
}

void RandomPlayer::PlayInRun() {
    // The flag chooses its own limit, so careful spells last about 15 seconds and careless ones
    // about 1.
    if (OnceIn(m_careful ? 15 : 1)) m_careful = !m_careful;
    if (OnceIn(60)) m_tired = true;

    const bool careful = m_careful && !m_tired;
    // The pilot steers even while the hand is busy; only the random touches below wait for it.
    if (careful) m_pilot.Steer();
    if (m_hand.IsBusy()) return;
    if (OnceIn(30)) m_hand.Tap("PauseButton");
    else if (OnceIn(90)) m_hand.Do("key Escape");
    else if (OnceIn(10)) m_hand.Tap("BoostButton");
    else if (OnceIn(10)) m_hand.Tap("HeadStartButton");
    else if (!careful && OnceIn(0.15f)) TouchAnything();
}

void RandomPlayer::PlayBetweenRuns() {
    if (OnceIn(0.15f)) m_hand.Tap(buttons[m_chance.Next(std::size(buttons))]);
    else if (OnceIn(DialogStack::IsDialogShown() ? 1 : 8)) m_hand.Do("key Escape");
    else if (OnceIn(1.5f)) TouchAnything();
}

void RandomPlayer::TouchAnything() {
    const double choice = m_chance.NextDouble();
    // About 70% of these touches are gestures, 20% are taps and 10% are drags.
    if (choice < 0.7) return m_hand.Do(gestures[m_chance.Next(std::size(gestures))]);
    const std::string from = AnyPlace();
    if (choice < 0.9) return m_hand.Do("tap " + from);
    const std::string to = AnyPlace();
    m_hand.Do(fmt::format("drag {} {} {:.2f}", from, to, m_chance.NextFloat(0, 0.6f)));
}

std::string RandomPlayer::AnyPlace() {
    // Declarators are evaluated in order, so x is drawn before y. As two arguments of one call,
    // their order would be left to the compiler.
    const float x = m_chance.NextFloat(0, 1), y = m_chance.NextFloat(0, 1);
    return fmt::format("{:.2f} {:.2f}", x, y);
}
