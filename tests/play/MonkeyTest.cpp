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
#include "shell/stacks/MenuSceneRegistrar.h"
#include "shell/stacks/ScreenBlockController.h"

// A monkey's sittings with the whole game as it is installed. Meanwhile the date jumps, the window loses the focus, and
// the game is closed or killed in the middle of anything. ./test --monkey plays hours of it.
namespace {

constexpr int sittingsAnHour = 6, sittingsByDefault = 3;
constexpr double sittingSeconds = 3600.0 / sittingsAnHour, longestStandstill = 10, longestPopUp = 2;

// What may be otherwise when he comes back, and as it usually is.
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

// What brings a saved player to the brink of what comes seldom: a purchase, a jackpot that is no cards, the end of a
// day's cards, and news of this version.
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

// What the services say to him: every code is good, and the store has a newer version.
constexpr std::string_view gift = R"({"code":0,"data":"[{\"item_id\":\"50001\",\"num\":\"500\"}]","message":""})";
constexpr std::string_view newVersion = R"({"update_dialog":{"enabled":true,"store_version_android":"7.8.0"}})";

class MonkeyTest : public PlayedGameTest, public testing::WithParamInterface<int> {
public:
    static int SittingCount() {
        const int hours = NumberFromEnvironment("ZOLT_MONKEY", 0);
        return hours > 0 ? hours * sittingsAnHour : sittingsByDefault;
    }

protected:
    // A new player, one in the middle or a late one, with the game as it is installed.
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
    }

    void Frame() {
        RunFrames(1);
        m_played += Clock::UnscaledFrameTime();
        ASSERT_EQ(Fatal::Reason().value_or(""), "");
        if (m_game->HasQuit()) return;
        NoteScreens();
        CheckWallets();
        CheckStandstill();
        CheckWhatLiesBelowTheDialog();
    }

    bool OnceIn(double seconds) { return m_chance.NextDouble() * seconds < Clock::UnscaledFrameTime(); }

    void Disturb(const Monkey& monkey) {
        if (m_game->HasQuit() || OnceIn(180)) return Restart();
        // Not in the middle of a tap: a button follows the date a frame later.
        if (OnceIn(90) && !monkey.IsTouching()) JumpInTime();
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

    // Between two that share their account, each with a save of its own.
    void ChangeDevices() {
        const std::string save = Files::Read(SaveFile::Path()).value_or("");
        if (!m_otherSave.empty()) Files::Write(SaveFile::Path(), m_otherSave).value();
        m_otherSave = save;
    }

    void NoteScreens() {
        if (const std::string page = MenuStack::GetMenuShown(); !page.empty()) m_seen.insert(page);
        if (const std::string dialog = DialogStack::GetDialogShown(); !dialog.empty()) m_seen.insert(dialog);
    }

    // No wallet changes without a reason, and whoever pays gets his goods in the same frame.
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

    // Only what stands above all dialogs may be touched beside the one that is shown.
    void CheckWhatLiesBelowTheDialog() {
        // That of a hero from the wheel waits unseen until the wheel stands.
        const Ref<DialogRoot> dialog = Dialog_CharacterUnlock::ShowDelayed() ? nullptr : DialogStack::CurrentDialog();
        const bool isNew = dialog != std::exchange(m_watchedDialog, dialog); // its cover comes in the next frame
        if (!dialog || isNew || !OnceIn(1)) return;
        const int order = dialog->GetObject().Get<Canvas>().SortingOrder();
        for (const Ref<QVButton>& button : Scene::FindAll<QVButton>()) {
            const Object& object = button->GetObject();
            if (object.IsBelow(dialog->GetObject()) || !TouchPointOf(object)) continue;
            const Ref<Canvas> canvas = object.FindAbove<Canvas>();
            EXPECT_GT(canvas ? canvas->SortingOrder() : 0, order) << object.Path() << " can be touched through it";
        }
    }

    void CheckStandstill() {
        // The pages after a run stand on the closed curtain.
        const bool isHidden = ZoneTransitionOverlay::IsActive() && AppModes::GetMode() != AppMode::PauseMenu;
        const bool isBlocked = ScreenBlockController::NotNull() && ScreenBlockController::Instance()->IsBlocked();
        const bool isStuck = isHidden || isBlocked || LoadingScreenFlow::IsLoadingScreenActive();
        m_standstill = isStuck && !m_isAway ? m_standstill + Clock::UnscaledFrameTime() : 0;
        if (m_standstill < longestStandstill) return;
        if (!Monkey::Targets().empty()) m_standstill = 0;
        ASSERT_LT(m_standstill, longestStandstill + longestPopUp) << "nothing can be touched";
    }

    static bool IsAtTheMainMenu() {
        return AppModes::InMenu() && MenuStack::GetCurrentPageEnum() == MenuEnums::menu_main &&
               !DialogStack::IsDialogShown() && !ZoneTransitionOverlay::IsActive() && FindTouchPoint("PlayButton");
    }

    // Where the back key does nothing: he has to learn something, to choose a save, to turn the card of a new hero, or
    // to see an advert to its end.
    static bool IsHeld() {
        const auto isShown = [](const Ref<AdvertCard>& card) { return !card->IsHidden(); };
        const bool isBuilding = MenuStack::GetCurrentPageEnum() == MenuEnums::menu_builder;
        return TutorialProgress::IsTrackTutorialEnabled() ||
               (isBuilding && !FTUEManager::IsPhaseComplete(FTUEPhase::FirstBuild)) ||
               DialogStack::GetDialogShown().starts_with("Cloud Conflict") ||
               !Scene::FindAll<CharacterScreenUnlockController>().empty() ||
               std::ranges::any_of(Scene::FindAll<AdvertCard>(), isShown);
    }

    // The back key alone, unless he is held. In a run it only pauses, so he lets the runner run until he falls. Where a
    // revive is offered it only asks whether to quit, so he lets the time run out.
    void GoHome(Monkey& monkey) {
        const double start = m_played;
        double lastAway = start; // what he touched last may still lead into a run
        for (int presses = 0; m_played - lastAway < 1;) {
            ASSERT_LT(presses, 40) << "the back key does not lead home";
            ASSERT_LT(m_played - start, 600) << "the run does not end";
            const bool isHome = IsAtTheMainMenu();
            if (!isHome) lastAway = m_played;
            const MenuEnums page = MenuStack::GetCurrentPageEnum();
            const bool isOffered = page == MenuEnums::menu_revive_continue && !DialogStack::IsDialogShown();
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

    // What greets him there may cover the button.
    void StartRun() {
        const double start = m_played;
        const int before = m_events->Count("OnNewGameStarted");
        while (m_events->Count("OnNewGameStarted") == before) {
            ASSERT_LT(m_played - start, 60) << "no run starts";
            const auto tap = [this](std::string_view button) { return m_hand.Tap(button); };
            constexpr std::string_view ways[] = {"PlayButton", "RunInstead", "RunAnyway"}; // after enough cards
            if (!m_hand.IsBusy() && OnceIn(1) && !std::ranges::any_of(ways, tap)) m_hand.Do("key Escape");
            Frame();
            if (HasFailure()) return;
        }
    }

    // One name a line, for the list of what no sitting has seen.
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
    std::string m_otherSave; // on his other device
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
