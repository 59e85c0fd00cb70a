#pragma once
#include "play/Autopilot.h"
#include "shell/stacks/MenuEnums.h"

// A player who plays for fun: a few runs a day, with some mistakes. Between runs, the player collects, spins, unlocks,
// upgrades and builds what the wallets allow, saves star rings for permanent upgrades, and closes dialogs. All this is
// done by touches.
class MonthPlayer {
public:
    ENUMERATION(Habits, Sensible, OpensNoMenu)

    MonthPlayer(RecordingHand& hand, int seed, Habits habits = Habits::Sensible)
        : m_hand(hand), m_chance(seed), m_habits(habits) {}

    // Lets the player begin a session with this number of runs. Call this after each start of the game.
    void SitDown(int runs);
    // Call this before every frame.
    void Play();
    // True when all runs are played and nothing is left to do in the main menu.
    bool IsDone() const { return m_isDone; }
    // Returns what the player touched last, for the message of a failed test.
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

    std::optional<Autopilot> m_pilot; // made anew at each start, because it remembers times
    int m_runsLeft = 0;
    bool m_isDone = false;
    double m_nextLook = 0, m_slipEnds = 0;
    std::string m_lastMove;

    Errand m_errand = Errand::Rewards; // what the player does next in the main menu
    bool m_isUpgrading = false;        // the page of an upgrade is open, and the price not yet paid
    bool m_hasBought = false;          // something was bought on this visit to the store
    bool m_hasSeenAllSites = false;    // all building sites were visited today
    bool m_isAtFirstSite = false;      // the oldest site was reached on this visit to the builder
    // How often the player has looked for a building site, and how many heroes were seen on this visit to their page.
    int m_looks = 0, m_heroesSeen = 0;
    std::map<std::string, int> m_daysOfMissions; // for how many days the player has had each mission
    bool m_scrollsUp = false;                    // the direction in which the wheel of heroes turns on this visit
};
