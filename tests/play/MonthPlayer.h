#pragma once
#include "play/Autopilot.h"
#include "shell/stacks/MenuEnums.h"

// Somebody who plays for fun: a few runs a day, in which his attention slips now and then, and between them whatever
// the menus have for him. He collects, spins, unlocks, upgrades and builds what he can pay, saves star rings for what
// lasts, and closes what opens by itself. All that the game sees of him is touches.
class MonthPlayer {
public:
    ENUMERATION(Habits, Sensible, OpensNoMenu)

    MonthPlayer(RecordingHand& hand, int seed, Habits habits = Habits::Sensible)
        : m_hand(hand), m_chance(seed), m_habits(habits) {}

    // At each start of the game.
    void SitDown(int runs);
    // Before every frame.
    void Play();
    // He has had his runs, and is back at the main menu with nothing left to do.
    bool IsDone() const { return m_isDone; }
    // What he touched last, for the message of a failed test.
    const std::string& LastMove() const { return m_lastMove; }

private:
    ENUMERATION(Errand, Rewards, Heroes, Builder, Store, Run)

    void Run();
    void Look();
    void AtMainMenu();
    void AtTheHeroes();
    bool OpenAnUpgrade();
    void AtTheBuilder();
    bool TapAPin();
    bool HasWaited();
    void AtTheRewards();
    void AtTheStore();
    void PassAnyPage();

    bool OnceIn(double seconds) { return m_chance.NextDouble() * seconds < engine::Clock::UnscaledFrameTime(); }
    void TapAt(engine::Vector2 point);
    bool Tap(std::string_view button);
    bool TapFirstOf(std::initializer_list<std::string_view> buttons);

    RecordingHand& m_hand;
    engine::RandomGenerator m_chance;
    Habits m_habits;

    std::optional<Autopilot> m_pilot; // a new one for each start, since it remembers times
    int m_runsLeft = 0;
    bool m_isDone = false;
    double m_nextLook = 0, m_slipEnds = 0;
    std::string m_lastMove;

    Errand m_errand = Errand::Rewards;           // the next
    bool m_isUpgrading = false;                  // and has yet to pay on the upgrade's page
    bool m_hasBought = false;                    // on this visit to the store
    bool m_hasSeenAllSites = false;              // today
    bool m_isAtFirstSite = false;                // or has been, on this visit
    int m_looks = 0, m_heroesSeen = 0;           // on this visit
    std::map<std::string, int> m_daysOfMissions; // how long he has had each
    bool m_scrollsUp = false;                    // the wheel of heroes, on every other visit
};
