#include "play/Monkey.h"
#include "common/AppModes.h"
#include "common/saves/SaveFile.h"
#include "common/saves/SaveText.h"
#include "common/ui/buttons/QVButton.h"
#include "engine/device/Fatal.h"
#include "engine/io/Files.h"
#include "engine/io/Folders.h"
#include "engine/io/LocalAnswers.h"
#include "engine/io/Paths.h"
#include "engine/sound/SoundSource.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/pointers/HitTest.h"
#include "menus/characters/dialogs/Dialog_CharacterUnlock.h"
#include "menus/characters/screen/CharacterScreenUnlockController.h"
#include "menus/giftcodes/QZHttpRequestUtil.h"
#include "play/PlayedGameTest.h"
#include "play/SavedPlayer.h"
#include "progress/tutorial/FTUEManager.h"
#include "progress/tutorial/TutorialProgress.h"
#include "progress/wallets/GemStorage.h"
#include "progress/wallets/RingStorage.h"
#include "services/adverts/sdk/AdvertCard.h"
#include "shell/loading/LoadingScreenFlow.h"
#include "shell/loading/ZoneTransitionOverlay.h"
#include "shell/stacks/DialogRoot.h"
#include "shell/stacks/DialogStack.h"
#include "shell/stacks/MenuRoot.h"
#include "shell/stacks/MenuSceneRegistrar.h"
#include "shell/stacks/ScreenBlockController.h"
#include "support/HoldBackVideos.h"

// Lets a random player, the monkey, use the whole game as it is installed. Meanwhile the date jumps, the window loses
// the focus, videos never begin, and the game is closed or killed at any moment. `./test --monkey` plays for hours.
namespace {

constexpr int sittingsAnHour = 6, sittingsByDefault = 3;
constexpr double sittingSeconds = 3600.0 / sittingsAnHour, timeBetweenLooks = 1, longestStandstill = 7;

// Settings that can be different when the player comes back. The second one of each pair is the usual value.
constexpr std::string_view circumstances[][2] = {
    {"network=false", "network=true"},
    {"open-id=sister", "open-id=local"},
    {"version=7.6.0", "version=7.7.0"},
    {"consent-platform=true", "consent-platform=false"},
    {"consent-status=2", "consent-status=0"},
    {"refused-permissions=9", "refused-permissions="},
    {"interstitial-ready=true", "interstitial-ready=false"},
    {"advert-cards=true", "advert-cards=false"},
    {"rewarded-answer=Aborted", "rewarded-answer=Ask"},
};

// Values that bring a saved player close to rare moments: a purchase, a jackpot other than cards, the daily limit of
// cards, and the news about a new version.
constexpr std::string_view riches[][2] = {
    {"Banked Rings Total", "50000"},
    {"Star Rings Total", "500"},
    {"CharID_Brinza", R"({"m_flags":1,"m_cards":0})"},
    {"CharID_Lottle", R"({"m_flags":1,"m_cards":0})"},
    {"CharID_Glimmet", R"({"m_flags":1,"m_cards":0})"},
    {"WheelOfFortuneCachedJackpotData", "wof_jackpot_rings,5000,False,50,0"},
    {"CharacterCardSystem_SaveData",
     R"({"m_dailyLimits":{"m_cardsCollected":100,"m_dayLimit":100,"m_resetTime":"01/01/2028 00:00"}})"},
    {"Last New Content Version Seen", "7.6.0"},
};

// The server's answer to every gift code.
constexpr std::string_view gift = R"({"code":0,"data":"[{\"item_id\":\"50001\",\"num\":\"500\"}]","message":""})";
// Tells the game that the store has a newer version.
constexpr std::string_view newVersion = R"({"update_dialog":{"enabled":true,"store_version_android":"7.8.0"}})";

class MonkeyTest : public PlayedGameTest, public testing::WithParamInterface<int> {
public:
    static int SittingCount() {
        const int hours = NumberFromEnvironment("ZOLT_MONKEY", 0);
        return hours > 0 ? hours * sittingsAnHour : sittingsByDefault;
    }

protected:
    // After a jump in time, the server may send an event that has already finished. The game rightly logs an error.
    MonkeyTest() {
        Logger::SetSink([former = Logger::SetSink({})](const LogLine& line) {
            if (!line.text.ends_with("received has already finished. Early out.")) former(line);
        });
    }

    // Starts the game as it is installed, with a new player or with the save of a player after 12 or 30 days.
    void Install() {
        constexpr int daysPlayed[] = {0, 12, 30};
        const int days = daysPlayed[GetParam() % std::size(daysPlayed)];
        std::vector<std::string> options = days > 0 ? SavedPlayer(days) : std::vector<std::string>();
        if (days > 0 && GetParam() % 2) Enrich(options.at(1) + "/save.txt");
        options.insert(options.end(), {"--seed", fmt::to_string(GetParam())});
        Begin(std::move(options));
        Files::Write(Folders::Data() + "/CachedGatekeeperData", newVersion).value();
    }

    static void Enrich(const std::string& path) {
        PropertyList save = SaveText::Parse(Files::Read(path).value()).value().properties;
        for (const auto& [name, value] : riches) save.Set(name, value);
        std::string text;
        SaveText::Write(save, text);
        Files::Write(path, text).value();
    }

    void Begin(std::vector<std::string> options) {
        for (const char* setting :
             {"home-events=true", "skip-calendar=false", "skip-gifts=false", "skip-tutorial=false"})
            options.insert(options.end(), {"--set", setting});
        Launch(std::move(options));
        AnswerLocally(QZHttpRequestUtil::localService,
                      [](const LocalRequest&) { return HttpResponse{.code = 200, .body = std::string(gift)}; });
        if (m_chance.Next(4) == 0) HoldBackVideos();
    }

    void Frame() {
        RunFrames(1);
        m_played += Clock::UnscaledFrameTime();
        ASSERT_EQ(Fatal::Reason().value_or(""), "");
        if (m_game->HasQuit()) return;
        NoteScreens();
        CheckWallets();
        CheckStandstill();
        CheckWayBack();
        CheckWhatLiesBelowTheDialog();
    }

    bool OnceIn(double seconds) { return m_chance.NextDouble() * seconds < Clock::UnscaledFrameTime(); }

    void Disturb(const Monkey& monkey) {
        if (m_game->HasQuit() || OnceIn(180)) return Restart();
        // Don't change the date during a tap. The buttons only change in the next frame, so the tap would hit an
        // outdated button.
        if (OnceIn(90) && !m_isAway && !monkey.IsTouching()) JumpInTime();
        if (m_isAway && OnceIn(3)) ComeBackToTheWindow();
        else if (!m_isAway && OnceIn(60)) LeaveTheWindow();
    }

    void LeaveTheWindow() {
        m_isAway = true;
        World::SetFocus(false);
        if (m_chance.Next(2)) World::SetPaused(true);
    }
    void ComeBackToTheWindow() {
        m_isAway = false;
        World::SetPaused(false);
        World::SetFocus(true);
    }

    void JumpInTime() {
        constexpr std::int64_t minute = 60'000, day = 24 * 60 * minute;
        const std::int64_t jumps[] = {10 * minute, 5 * 60 * minute, day,  day,     2 * day,
                                      9 * day,     -minute,         -day, -8 * day};
        Clock::SetDeviceMilliseconds(Clock::DeviceMilliseconds() + jumps[m_chance.Next(std::size(jumps))]);
        // The game only looks at the device's clock after a pause.
        World::SetPaused(true);
        World::SetPaused(false);
    }

    void Restart() {
        m_isAway = false;
        m_events.reset();
        if (m_chance.Next(2)) Kill();
        else Quit();
        if (m_chance.Next(6) == 0) ChangeDevices();
        std::vector<std::string> options;
        for (const auto& [rare, usual] : circumstances)
            options.insert(options.end(), {"--set", std::string(m_chance.Next(6) ? usual : rare)});
        Begin(std::move(options));
        m_standstill = 0;
        m_knownEvents = 0;
        m_wallets = {};
    }

    // Switches to the player's other device. Both use the same account, but each has its own save.
    void ChangeDevices() {
        const std::string save = Files::Read(SaveFile::Path()).value_or("");
        if (!m_otherSave.empty()) Files::Write(SaveFile::Path(), m_otherSave).value();
        m_otherSave = save;
    }

    void NoteScreens() {
        if (const std::string page = MenuStack::GetMenuShown(); !page.empty()) m_seen.insert(page);
        if (const std::string dialog = DialogStack::GetDialogShown(); !dialog.empty()) m_seen.insert(dialog);
    }

    // Checks that no wallet changes without a reason, and that a purchase is delivered in the frame of its payment.
    void CheckWallets() {
        const std::array wallets{RingStorage::TotalBankedRings(), RingStorage::TotalStarRings(),
                                 GemStorage::TotalCount()};
        const std::array before = std::exchange(m_wallets, wallets);
        const auto events = std::span(m_events->Entries()).subspan(m_knownEvents);
        m_knownEvents += events.size();
        const auto hasAny = [events](std::initializer_list<std::string_view> names) {
            return std::ranges::find_first_of(events, names, {}, &EventLog::Entry::name) != events.end();
        };
        const bool hasGoods =
            hasAny({"OnFinaliseStoreEntryPurchaseFinished", "BuilderPinCompleted", "OnGameDataLoaded"});
        const bool hasEarned = hasAny({"OnRingsAwarded", "OnStarRingsAwarded", "GemsUpdated", "UpdateAdDoubleRings",
                                       "RunCancelled", "OnGameFinished"});
        for (std::size_t i = 0; i < wallets.size(); ++i) {
            ASSERT_GE(wallets[i], 0);
            if (wallets[i] < before[i]) EXPECT_TRUE(hasGoods) << "paid for nothing";
            if (wallets[i] > before[i]) EXPECT_TRUE(hasGoods || hasEarned) << "from nowhere";
        }
    }

    // Checks that nothing outside the current dialog can be touched, except for what is above all dialogs.
    void CheckWhatLiesBelowTheDialog() {
        // The dialog for a hero from the wheel stays invisible until the wheel has stopped.
        const Ref<DialogRoot> dialog = Dialog_CharacterUnlock::ShowDelayed() ? nullptr : DialogStack::CurrentDialog();
        // The cover behind a dialog appears one frame later.
        const bool isNew = dialog != std::exchange(m_watchedDialog, dialog);
        if (!dialog || isNew || !OnceIn(1)) return;
        const int order = dialog->GetObject().Get<Canvas>().SortingOrder();
        for (const Ref<QVButton>& button : Scene::FindAll<QVButton>()) {
            const Object& object = button->GetObject();
            if (object.IsBelow(dialog->GetObject()) || !TouchPointOf(object)) continue;
            const Ref<Canvas> canvas = object.FindAbove<Canvas>();
            EXPECT_GT(canvas ? canvas->SortingOrder() : 0, order) << object.Path() << " can be touched through it";
        }
    }

    // Returns true if the player can touch something of the current dialog or page, or of an advert in front of it. If
    // there is neither a dialog nor a page, anything counts.
    static bool CanGoOn() {
        Ref<KanvuRoot> screen = DialogStack::CurrentDialog();
        if (!screen) screen = MenuSceneRegistrar::GetMenuRootFromEnum(MenuStack::GetCurrentPageEnum());
        const std::string folder = screen ? screen->GetObject().Path() + "/" : "";
        return std::ranges::any_of(Monkey::Targets(), [&](const Monkey::Target& target) {
            return target.path.starts_with(folder) || target.path.starts_with("Advert");
        });
    }

    // Checks that outside runs, the player can always go on, after a few seconds at the latest.
    void CheckStandstill() {
        const bool isBlocked = ScreenBlockController::NotNull() && ScreenBlockController::Instance()->IsBlocked();
        const bool isRunning = AppModes::InGame() && !isBlocked && !ZoneTransitionOverlay::IsActive();
        m_standstill = isRunning || m_isAway ? 0 : m_standstill + Clock::UnscaledFrameTime();
        if (m_standstill < timeBetweenLooks) return;
        if (CanGoOn()) m_standstill = 0;
        ASSERT_LT(m_standstill, longestStandstill) << "nothing of this page can be touched";
    }

    // Checks that every page of the menus leads back to the main menu. A page without a way back asks whether to quit.
    // Only a new player can't leave the builder.
    static void CheckWayBack() {
        if (!AppModes::InMenu() || DialogStack::GetDialogShown() != "Quit Confirmation Dialog") return;
        EXPECT_THAT(MenuStack::GetMenuShown(), testing::AnyOf("menu_main", "menu_builder"));
    }

    static bool IsAtTheMainMenu() {
        return AppModes::InMenu() && MenuStack::GetCurrentPageEnum() == MenuEnums::menu_main &&
               !DialogStack::IsDialogShown() && !ZoneTransitionOverlay::IsActive() && FindTouchPoint("PlayButton");
    }

    // Returns true where the back key does nothing: in a tutorial, without a network, on the loading screen's page for
    // parents, and when the player must choose a save, turn the card of a new hero or watch an advert.
    static bool IsHeld() {
        const auto isShown = [](const Ref<AdvertCard>& card) { return !card->IsHidden(); };
        const bool isBuilding = MenuStack::GetCurrentPageEnum() == MenuEnums::menu_builder;
        return TutorialProgress::IsTrackTutorialEnabled() ||
               (isBuilding && !FTUEManager::IsPhaseComplete(FTUEPhase::FirstBuild)) ||
               DialogStack::GetDialogShown().starts_with("Cloud Conflict") ||
               DialogStack::GetDialogShown() == "No Network Dialog" ||
               !Scene::FindAll<CharacterScreenUnlockController>().empty() ||
               std::ranges::any_of(Scene::FindAll<LoadingScreenFlow>(), &LoadingScreenFlow::ShowsAgeTip) ||
               std::ranges::any_of(Scene::FindAll<AdvertCard>(), isShown);
    }

    // Returns to the main menu with the back key. Where that key does nothing, the monkey plays on. In a run, waits
    // until the runner dies, because the key only pauses. In front of a revive offer, waits until it runs out, because
    // the key only asks whether to quit.
    void GoHome(Monkey& monkey) {
        const double start = m_played;
        // The latest time at which the player was not in the main menu. The player must stay in the menu for a second,
        // because the last touch may still start a run.
        double lastAway = start;
        for (int presses = 0; m_played - lastAway < 1;) {
            ASSERT_LT(presses, 40) << "the back key does not lead home";
            ASSERT_LT(m_played - start, 600) << "the run does not end";
            const bool isHome = IsAtTheMainMenu();
            if (!isHome) lastAway = m_played;
            const MenuEnums page = MenuStack::GetCurrentPageEnum();
            // A video that never begins covers the offer, until the player dismisses it.
            const bool isOffered =
                page == MenuEnums::menu_revive_continue && !DialogStack::IsDialogShown() && !FindTouchPoint("Dismiss");
            const bool isRunning = AppModes::InGame() || page == MenuEnums::menu_count_down || isOffered;
            if (!isHome && IsHeld()) monkey.Play();
            else if (!isHome && !isRunning && !m_hand.IsBusy() && OnceIn(1)) {
                m_hand.Do("key Escape");
                ++presses;
            }
            Frame();
            if (m_game->HasQuit()) Restart();
            if (HasFailure()) return;
        }
    }

    void ListenAtHome() {
        for (int i = 0; i < 3 * 60; ++i) Frame();
        std::set<std::string> loops;
        for (const Ref<SoundSource>& source : Scene::FindAll<SoundSource>())
            if (source->Playing() && source->Loop()) loops.insert(source->Clip()->Name());
        EXPECT_THAT(loops, testing::IsSubsetOf({"theme_menu"})) << "goes on at home";
    }

    // Starts a run from the main menu. Presses the back key if a dialog covers the button.
    void StartRun() {
        const double start = m_played;
        const int before = m_events->Count("OnNewGameStarted");
        while (m_events->Count("OnNewGameStarted") == before) {
            ASSERT_LT(m_played - start, 60) << "no run starts";
            const auto tap = [this](std::string_view button) { return m_hand.Tap(button); };
            // The last two buttons appear when the player has found enough cards for the day.
            constexpr std::string_view ways[] = {"PlayButton", "RunInstead", "RunAnyway"};
            if (!m_hand.IsBusy() && OnceIn(1) && !std::ranges::any_of(ways, tap)) m_hand.Do("key Escape");
            Frame();
            if (HasFailure()) return;
        }
    }

    // Writes the names of all screens that this test has not seen, one on each line.
    void SaveUnseen() const {
        std::string unseen;
        const auto note = [&](const std::string& screen) {
            if (!m_seen.contains(screen)) unseen += screen + "\n";
        };
        std::ranges::for_each(MenuSceneRegistrar::GetAllRegisteredKeys(), note);
        std::ranges::for_each(DialogStack::DialogPageIDs(), note);
        Files::Write(Beside(fmt::format("monkey/{}.txt", GetParam())), unseen).value();
    }

    static std::string Beside(std::string_view name) { return Paths::Join(Paths::Folder(Folders::Package()), name); }

    void TearDown() override {
        if (HasFailure()) Report();
        PlayedGameTest::TearDown();
    }

    void Report() {
        constexpr int shownLines = 40;
        std::vector<std::string> lines;
        for (const EventLog::Entry& entry : m_events->Entries())
            if (entry.name != "PostCameraUpdate" && entry.name != "AllowSnapfinInput")
                lines.push_back(
                    fmt::format("  {:.2f} {} {}\n", entry.time, entry.name, fmt::join(entry.arguments, " ")));
        for (const std::string& line : std::span(lines).last(std::min(int(lines.size()), shownLines)))
            fmt::print("{}", line);
        fmt::print(
            "Seed {} failed after {:.0f} s, {:.2f} s after the last start, on \"{}\" with dialog \"{}\". This plays "
            "it again:\n  ZOLT_MONKEY={} {} --gtest_filter='*MonkeyTest*/{}'\n",
            GetParam(), m_played, Clock::UnscaledTime(), MenuStack::GetMenuShown(), DialogStack::GetDialogShown(),
            (GetParam() - 1) / sittingsAnHour + 1, Beside("test-play"), GetParam());
        if (!m_game->HasQuit()) SavePicture(fmt::format("monkey-{}", GetParam()));
    }

    RandomGenerator m_chance{GetParam()};
    std::set<std::string> m_seen;
    std::string m_otherSave; // the save of the player's other device
    Ref<DialogRoot> m_watchedDialog;
    std::size_t m_knownEvents = 0;
    std::array<int, 3> m_wallets{};        // gold rings, star rings, gems
    double m_played = 0, m_standstill = 0; // seconds
    bool m_isAway = false;
};

}

TEST_P(MonkeyTest, ComesHomeFromAnywhereAndRuns) {
    Install();
    Monkey monkey(m_hand, GetParam());
    while (m_played < sittingSeconds || m_game->HasQuit()) {
        Disturb(monkey);
        monkey.Play();
        Frame();
        if (HasFailure()) return;
    }
    ComeBackToTheWindow();
    GoHome(monkey);
    if (!HasFailure()) ListenAtHome();
    if (!HasFailure()) StartRun();
    if (!HasFailure()) SaveUnseen();
}

INSTANTIATE_TEST_SUITE_P(Seeds, MonkeyTest, testing::Range(1, MonkeyTest::SittingCount() + 1),
                         testing::PrintToStringParamName());
