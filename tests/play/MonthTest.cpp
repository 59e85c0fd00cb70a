#include "common/saves/PropertyStore.h"
#include "engine/io/Files.h"
#include "play/MonthPlayer.h"
#include "play/PlayedGameTest.h"
#include "play/SavedPlayer.h"
#include "progress/characters/Carousel.h"
#include "progress/characters/CharacterState.h"
#include "progress/levels/ProgressionManager.h"
#include "progress/levels/XpSystem.h"
#include "progress/missions/MissionSystem.h"
#include "progress/powerups/PowerUpsInventory.h"
#include "progress/wallets/GemStorage.h"
#include "progress/wallets/RingStorage.h"
#include "progress/zones/SiteProgress.h"
#include "run/score/LeaderboardDummyDataSO.h"
#include "run/score/ScoreTracker.h"
#include "support/Reports.h"
#include <fmt/chrono.h>
#include <malloc.h>

namespace {

constexpr std::string_view reportFiles[] = {"telemetry_events.log", "pending_events.log"};

using Purse = std::map<std::string, std::int64_t>; // amounts, by the names of the currencies in analytics reports

// Returns how much of the nearest goal is done, from 0 to 1. Goals are a mission, the level, and the animals for a
// building.
double ShareOfTheNearestGoal() {
    double share = XpSystem::GetProgress();
    for (int slot = 0; slot < MissionSystem::Instance().GetSlotCount(); ++slot)
        if (const Ref<Mission> mission = MissionSystem::Instance().GetMission(slot))
            share = std::max(share, double(mission->GetProgress()));
    for (int zone = 0; zone < ProgressionManager::GetAvailableZonesCount(); ++zone)
        for (const ActivePinData& pin :
             SiteProgress::RetrieveSaveData(ProgressionManager::GetAvailableZoneByIndex(zone)).m_activePinData)
            share = std::max(share, 1 - double(pin.MissingAnimals()) / pin.AnimalCount);
    return share;
}

// Returns the score of the next rival divided by the player's best score, or 0 if nobody is ahead.
double LeadOfTheNextRival() {
    for (const Ref<Asset> asset : Asset::All())
        if (const auto board = asset.As<LeaderboardDummyDataSO>()) {
            const std::vector<Leaderboards::Entry> entries = board->GenerateProcessedEntries();
            const auto own = std::ranges::find_if(entries, &Leaderboards::Entry::m_playersRank);
            return own == entries.begin() || own == entries.end()
                       ? 0
                       : double(std::prev(own)->m_score) / double(own->m_score);
        }
    throw std::logic_error("no rivals");
}

// How far the player has come at one moment.
struct Progress {
    static Progress Now() {
        Progress now{.level = XpSystem::GetCurrentLevel(),
                     .zones = 0,
                     .characters = 0,
                     .missions = MissionSystem::Instance().GetTotalCompletedMissionCount(),
                     .purse = {{"Gold Rings", RingStorage::TotalBankedRings()},
                               {"Prismor Rings", RingStorage::TotalStarRings()},
                               {"Gems", GemStorage::TotalCount()},
                               {"XP", XpSystem::XpAmount()}},
                     .nearestGoal = ShareOfTheNearestGoal(),
                     .nextRival = LeadOfTheNextRival()};
        for (int index = 0; const ProgressionData* zone = ProgressionManager::GetUnlockableProgression(index);
             ++index) {
            now.zones += zone->IsUnlocked() && !zone->IsEventZone();
            const BuilderSaveData pins = SiteProgress::RetrieveSaveData(zone->UnlockedZone());
            now.pins += int(pins.m_completePinIndices.size());
            now.pinsToCome += int(pins.m_activePinData.size());
            now.unpaid += SiteProgress::GetBuildablePinCountForZone(zone->UnlockedZone(), /*affordableOnly=*/false) -
                          SiteProgress::GetBuildablePinCountForZone(zone->UnlockedZone(), /*affordableOnly=*/true);
        }
        for (const std::string& character : Carousel::CharactersToShow()) {
            if (!CharacterState::CharacterUnlocked(character)) continue;
            ++now.characters;
            for (const PowerUpType type : PowerUpsInventory::UpgradeablePowerUps) {
                const int level = PowerUpsInventory::GetPowerUpLevel(type, character);
                now.upgrades += level;
                now.upgradesToCome += PowerUpsInventory::GetMaximumPowerUpLevel(type, character) - level;
            }
        }
        return now;
    }
    void Print(int day) const {
        fmt::print("day {:2}: level {:2}, {:5} rings, {:3} star rings, {:3} gems, {} zones, {:2} characters, "
                   "{:3} upgrades, {:2} pins and {} unpaid, {:2} missions, best score {:6}\n",
                   day, level, purse.at("Gold Rings"), purse.at("Prismor Rings"), purse.at("Gems"), zones, characters,
                   upgrades, pins, unpaid, missions, ScoreTracker::HighScore());
        std::fflush(stdout);
    }

    int level = 1, zones = 1, characters = 1, upgrades = 0, upgradesToCome = 0, pins = 0, pinsToCome = 0, missions = 0;
    int unpaid = 0; // buildings for which the player has the animals, but not the gems
    Purse purse{{"Gold Rings", 0}, {"Prismor Rings", 5}, {"Gems", 0}, {"XP", 0}};
    double nearestGoal = 0, nextRival = 0;
};

// Compares a day's analytics reports with each other and with the wallets. Only `resource_given` and `resource_used`
// come from the wallets; the other reports come from all over the game.
class Books {
public:
    explicit Books(const std::string& folder) {
        for (const std::string_view file : reportFiles)
            for (const std::string& line : Split(Files::Read(fmt::format("{}/{}", folder, file)).value_or(""), '\n'))
                if (const auto entry = JSONSerializer::DecodeObject(line))
                    m_reports.emplace_back(*entry->GetObject("data"));
    }

    std::int64_t Sum(std::string_view event, std::string_view amount, const Report::Fields& having = {}) const {
        std::int64_t sum = 0;
        for (const Report& report : m_reports) {
            const auto fits = [&](const auto& field) { return report[field.first] == field.second; };
            if (report.name == event && std::ranges::all_of(having, fits))
                sum += amount.empty() ? 1 : std::llround(std::stod(report[amount]));
        }
        return sum;
    }
    std::int64_t Given(const std::string& currency, const std::string& reason) const {
        return Sum("resource_given", "quantity", {{"resource", currency}, {"reason", reason}});
    }

    void Check(const Purse& morning, const Purse& night) const {
        for (const auto& [currency, amount] : morning) {
            const Report::Fields ofIt{{"resource", currency}};
            EXPECT_EQ(night.at(currency),
                      amount + Sum("resource_given", "quantity", ofIt) - Sum("resource_used", "quantity", ofIt))
                << currency;
        }
        EXPECT_EQ(Given("Gold Rings", "CollectedInRun"), Sum("run_end", "gold_rings_banked"));
        EXPECT_EQ(Given("XP", "CharacterUpgrade"), Sum("upgrade_character", "xp_gain"));
        EXPECT_EQ(Given("Gems", "CharacterUpgrade"), Sum("upgrade_character", "gem_gain"));
        EXPECT_EQ(Given("XP", "MissionReward"), Sum("mission_collect", "xp_gain"));
        for (const auto& [currency, mission] : {std::pair{"Gold Rings", "Rings"}, {"Gems", "Gems"}})
            EXPECT_EQ(Given(currency, "MissionReward"),
                      Sum("mission_collect", "quantity", {{"resource", mission}}) +
                          Sum("mission_collect", "quantity_2", {{"resource_2", mission}}));
        EXPECT_EQ(Sum("resource_used", "quantity", {{"resource", "Gold Rings"}}),
                  Sum("purchase_complete", "price", {{"currency", "Rings"}}));
        EXPECT_EQ(Sum("resource_given", "", {{"reason", "DailyReward"}}), Sum("calendar_collect", ""));
        EXPECT_EQ(Sum("resource_given", "", {{"reason", "SpinReward"}}), Sum("wheel_spin", ""));
    }

private:
    std::vector<Report> m_reports;
};

// Test fixture that plays day after day, from a new installation and with the game's normal settings.
class MonthTest : public PlayedGameTest {
protected:
    void SpendDay(MonthPlayer& player, int day, int runs) {
        SCOPED_TRACE(fmt::format("day {}", day));
        ASSERT_NO_FATAL_FAILURE(PlayDay(player, day, runs));
        EndDay(day);
    }
    void PlayDay(MonthPlayer& player, int day, int runs) {
        ASSERT_NO_FATAL_FAILURE(Begin(day));
        player.SitDown(runs);
        const bool isDone = RunUntil(
            [&] {
                player.Play();
                return player.IsDone();
            },
            3600);
        ASSERT_TRUE(isDone) << "he waits on " << MenuStack::GetMenuShown() << " after " << player.LastMove();
    }
    void EndDay(int day) {
        m_events.reset(); // ends the event log, which would count as the game's memory
        const struct mallinfo2 heap = mallinfo2();
        m_heap = double(heap.uordblks + heap.hblkhd);
        const Purse morning = m_progress.purse;
        m_progress = Progress::Now();
        m_progress.Print(day);
        Quit();
        const Books books(DataFolder());
        books.Check(morning, m_progress.purse);
        Purse& earned = m_earned.emplace_back();
        for (const auto& [currency, _] : morning)
            earned[currency] = books.Sum("resource_given", "quantity", {{"resource", currency}});
        m_night = Files::Read(DataFolder() + "/save.txt").value();
    }

    // Starts a player with the save that SavedPlayer() has for this day.
    void GoOnAfter(int day) {
        LaunchNew(m_seed, {});
        Quit();
        Files::Copy(SavedPlayer(day)[1] + "/save.txt", DataFolder() + "/save.txt").value();
    }

    // Checks that the player has upgrades left to buy, and has not saved more than the income of ten days. Call this
    // only after the third week.
    void ExpectSomethingToWant() const {
        EXPECT_GT(m_progress.upgradesToCome, 0);
        const std::span<const Purse> week = std::span(m_earned).last(std::min<std::size_t>(m_earned.size(), 7));
        for (const char* currency : {"Gold Rings", "Prismor Rings", "Gems"}) {
            std::int64_t earned = 0;
            for (const Purse& day : week) earned += day.at(currency);
            EXPECT_LE(m_progress.purse.at(currency), 10 * earned / std::ssize(week)) << currency;
        }
    }

    const int m_seed = NumberFromEnvironment("ZOLT_SEED", 1);
    const int m_days = NumberFromEnvironment("ZOLT_DAYS", 7);
    Progress m_progress;
    double m_heap = 0; // heap size at the end of the day

private:
    void Begin(int day) {
        const std::time_t evening = 1'799'085'600 + (day - 1) * 86'400; // day 1 is 2027-01-04
        std::vector<std::string> arguments{"--seed", std::to_string(m_seed * 100 + day), "--set",
                                           fmt::format("now={:%FT%T}Z", fmt::gmtime(evening))};
        for (const char* setting :
             {"skip-tutorial=false", "skip-calendar=false", "skip-gifts=false", "home-events=true"})
            arguments.insert(arguments.end(), {"--set", setting});
        if (day == 1) {
            m_progress = {};
            m_night.clear();
            LaunchNew(m_seed, arguments);
            ASSERT_TRUE(ReachMenu() && PressPlay() && FollowTheLessons());
            return;
        }
        for (const std::string_view file : reportFiles) Files::Delete(fmt::format("{}/{}", DataFolder(), file)).value();
        arguments.insert(arguments.end(), {"--data", DataFolder()});
        m_hand = {};
        Launch(arguments);
        ASSERT_TRUE(RunUntil([] { return MenuStack::GetCurrentPageEnum() != MenuEnums::none; }, 30));
        if (!m_night.empty()) ExpectAllAsAtNight();
        m_progress = Progress::Now();
    }

    // Checks that the save is the same as last night, except for values that depend on the day, the session or the
    // world outside.
    void ExpectAllAsAtNight() const {
        constexpr std::string_view passing[] = {
            "Session", "Today",   "Date",   "Time",     "Ticks",  "Notification", "Event",      "Handler",
            "Korvex_", "Version", "Dialog", "Cooldown", "Visits", "Hints",        "CardSystem", "StartZone"};
        EventDispatch::GenerateEvent("OnGameDataSaveRequest");
        const ActiveProperties& morning = PropertyStore::GetActiveProperties();
        const auto night = PropertyStore::GetPropertiesFromFileContents(m_night);
        for (const auto& [name, value, _] : *night)
            if (std::ranges::none_of(passing, [&](std::string_view word) { return name.contains(word); }))
                EXPECT_EQ(morning.GetString(name), value) << name;
    }

    std::string m_night;
    std::vector<Purse> m_earned; // one for each day
};

TEST_F(MonthTest, EveryDayBringsSomethingNewAndKeepsWhatThereWas) {
    MonthPlayer player(m_hand, m_seed);
    double firstHeap = 0;
    int quietDays = 0, farGoals = 0, unpaid = 0;
    // Holds the lowest amounts after the first week.
    Purse least = {{"Gold Rings", INT_MAX}, {"Prismor Rings", INT_MAX}, {"Gems", INT_MAX}};
    for (int day = 1; day <= m_days; ++day) {
        const Progress before = m_progress;
        SCOPED_TRACE(fmt::format("day {}", day));
        ASSERT_NO_FATAL_FAILURE(PlayDay(player, day, 3));
        if (day == 1)
            for (const char* first : {"PowerUpLeveledUp", "BuilderPinCompleted"}) {
                const auto event = std::ranges::find(m_events->Entries(), first, &EventLog::Entry::name);
                EXPECT_TRUE(event != m_events->Entries().end() && event->time < 600) << first;
            }
        EndDay(day);
        if (day == 1) firstHeap = m_heap;
        EXPECT_LE(m_heap, 1.25 * firstHeap);

        const auto isNew = [&](auto field) { return m_progress.*field > before.*field; };
        quietDays += !isNew(&Progress::missions) || !(isNew(&Progress::characters) || isNew(&Progress::zones) ||
                                                      isNew(&Progress::pins) || isNew(&Progress::upgrades));
        unpaid += m_progress.unpaid;
        if (day > 7)
            for (auto& [currency, amount] : least) amount = std::min(amount, m_progress.purse.at(currency));
        farGoals += m_progress.nearestGoal < 0.5;
        EXPECT_LT(m_progress.nextRival, 3);
        if (day == 1) EXPECT_GE(m_progress.zones, 2);
        if (day == 4) EXPECT_GE(m_progress.characters, 2);
        if (day == 30) {
            EXPECT_EQ(m_progress.zones, 6);
            EXPECT_GT(m_progress.pinsToCome, 0);
        }
        if (day > 21) ExpectSomethingToWant();
        if (day == 12 || day == 30 || day == 75) SavePlayer(DataFolder(), day);
    }
    // With only three short runs, there are days on which the player completes no mission or can't buy anything.
    EXPECT_LE(quietDays, 1 + m_days / 6);
    EXPECT_LE(farGoals, m_days / 6);
    if (m_days < 30) return;
    EXPECT_LE(unpaid, m_days); // on average, at most one building a day for which the player lacks the gems
    for (const auto& [currency, amount] : least) EXPECT_LT(amount, currency == "Gold Rings" ? 1000 : 20) << currency;
}

TEST_F(MonthTest, TheThirdMonthLeavesSomethingToWant) {
    MonthPlayer player(m_hand, m_seed);
    GoOnAfter(75);
    for (int day = 76; day <= 78; ++day) {
        ASSERT_NO_FATAL_FAILURE(SpendDay(player, day, 3));
        ExpectSomethingToWant();
    }
}

class OtherPlayersTest : public MonthTest {};

TEST_F(OtherPlayersTest, WhoOpensNoMenuAndWhoComesEverySecondDayForOneRunPlayOnAsWell) {
    MonthPlayer hasty(m_hand, m_seed, MonthPlayer::Habits::OpensNoMenu);
    for (int day = 1; day <= std::min(m_days, 3); ++day) ASSERT_NO_FATAL_FAILURE(SpendDay(hasty, day, 3));
    MonthPlayer lazy(m_hand, m_seed);
    for (int day = 1; day <= m_days; day += 2) ASSERT_NO_FATAL_FAILURE(SpendDay(lazy, day, 1));
}

TEST_F(OtherPlayersTest, SavedOnesGoOnWithTheirProgress) {
    ASSERT_TRUE(Boot(SavedPlayer(12)));
    const Progress middle = Progress::Now();
    ASSERT_TRUE(Boot(SavedPlayer(30)));
    const Progress late = Progress::Now();
    EXPECT_TRUE(5 < middle.level && middle.level < late.level);
    EXPECT_TRUE(2 < middle.zones && middle.zones < late.zones);
}

}
