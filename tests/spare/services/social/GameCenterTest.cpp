/*
 * Checks the Game Center wrappers for players, leaderboards, saved games and the access point
 * against native sides that run inside the test. A request is a routine started on the fixture's
 * host. It hands a tag to the native side, which answers with named text messages to a listener.
 * The listener's texts become records, and the request's callback stores them in a local or notes
 * them in m_results. Some tests use the built-in stubs, others a small native class that sends
 * chosen messages, including unreadable ones. System actions for start and shutdown frame the
 * tests in which the order of the life cycle matters.
 */
#include "core/systems/ProcessManager.h"
#include "engine/device/Device.h"
#include "engine/graphics/assets/Texture.h"
#include "services/platform/ServiceCalls.h"
#include "spare/services/social/gamecenter/GameCenterAccessPoint.h"
#include "spare/services/social/gamecenter/GameCenterLeaderboardListener.h"
#include "spare/services/social/gamecenter/GameCenterSaveGameListener.h"
#include "spare/services/social/gamecenter/GameCenterStubs.h"
#include "support/CoreTest.h"

using namespace Quovell::GameCenter;
using namespace testing;

namespace {

using engine::Ref;
using Text = std::string_view;

// Sends the messages with which native code answers a request.
template <class Listener> void Answer(int tag, std::initializer_list<std::pair<const char*, Text>> messages) {
    // The tag must go first: the messages after it carry no tag themselves, so they count for the
    // request named last by SetHashCode.
    const auto send = &GameCenterListener::Callback<Listener>;
    send("SetHashCode", std::to_string(tag));
    for (const auto& [name, text] : messages) send(name, text);
}

// Each test gets its own host, result text and stubbed players, so nothing noted in one test shows
// in another.
class GameCenterTest : public CoreTest {
protected:
    // The handle that comes back lets a test stop the routine or see whether it is still running.
    Ref<Running> Start(Routine routine) { return StartRoutine(m_host, std::move(routine)); }
    // The variadic rest lets one callback serve requests with different results, from none to a
    // picture or a list. Successive answers append, so "+-" means a success and then a failure.
    auto NoteSuccess() {
        return [this](bool success, const auto&...) { m_results += success ? "+" : "-"; };
    }

    Tracked m_host;
    std::string m_results;
    GameCenterLocalPlayer m_players{/*forceStub=*/true};
};

// Records are parsed from texts with "|" between the fields. The cases show which deviations are
// tolerated and which reject the whole text.
TEST_F(GameCenterTest, RecordsAreReadFromTheirTextsOrNotAtAll) {
    GameCenterLeaderboard boards(m_players, /*forceStub=*/true);
    const auto board = [&](std::string_view text) { return Leaderboard::TryParseProperties(text, boards); };
    // The type may be given by name, and the start has an offset: 02:00 at +02:00 is midnight in
    // UTC.
    const Leaderboard week = *board("w|Week|Recurring|g|2027-01-04T02:00:00+02:00|2027-01-11T00:00:00.0000000Z|0.5");
    // Written back, the text is normalised: the type becomes its number 1 and both dates are in
    // UTC with seven decimals.
    EXPECT_EQ(Leaderboard(week, boards).Properties(),
              "w|Week|1|g|2027-01-04T00:00:00.0000000Z|2027-01-11T00:00:00.0000000Z|0.5");
    // The title and the last field differ from those of the first board, yet the ID is the same,
    // so neither may become part of it.
    EXPECT_EQ(board("w|Other|1|g|2027-01-04T00:00:00Z|2027-01-11T00:00:00Z|9")->UniqueID(), week.UniqueID());
    // An unknown type and unreadable dates do not reject a board. With such a huge last field the
    // end date is the greatest date instead of an overflow.
    EXPECT_EQ(board("w|t|odd|g|never|never|1E300")->EndDate(), DateTime::Max());
    // Six fields are one too few, and an empty text has none.
    EXPECT_FALSE(board("w|t|0|g|a|b") || board(""));

    const auto entry = [&](std::string_view text) { return LeaderboardEntry::TryParseProperties(text, m_players); };
    // The flag at the end is read regardless of case, and when true it ties the row to the local
    // player, here the stub's.
    EXPECT_THAT(entry("7|2027-01-04T00:00:00Z|1,200|3|1200|TRUE")->ToString(),
                EndsWith("DisplayName:Stub Local Player' Rank:3 Score:1200"));
    // Rows are stricter than boards: a negative first field, an unreadable date or a flag written
    // as 1 rejects the row.
    for (const char* bad :
         {"-7|2027-01-04T00:00:00Z|x|3|1|True", "7|soon|x|3|1|True", "7|2027-01-04T00:00:00Z|x|3|1|1"})
        EXPECT_FALSE(entry(bad)) << bad;
    // Players with the same ID are equal even if their other texts differ.
    EXPECT_EQ(Player::TryParseProperties("a|", "id", m_players), Player::TryParseProperties("b|Bo", "id", m_players));
    // A player has exactly two fields here, so three fail. The saved game has its three fields but
    // no readable date.
    EXPECT_FALSE(Player::TryParseProperties("a|b|c", "id", m_players) || SavedGame::TryParseProperties("a|b|never"));
}

// No frames are run in this test, so each check relies on the stub having answered before Start
// returns.
TEST_F(GameCenterTest, TheStubsAnswerInsideTheCall) {
    // The local player becomes known with the AppInitialise action and not with the constructor.
    EXPECT_FALSE(m_players.TryGetLocalPlayer());
    ProcessManager::ProcessSystemAction(SystemAction::AppInitialise);
    // Comparing the optional with false demands a known answer; an empty optional would fail as
    // well.
    EXPECT_EQ(m_players.TryGetUnderage(), false);
    Start(m_players.TryGetLocalPlayer()->LoadPhotoForSize(PhotoSize::PhotoSizeSmall, NoteSuccess()));

    GameCenterLeaderboard boards(m_players, /*forceStub=*/true);
    std::optional<Leaderboard> board, previous;
    Start(boards.LoadLeaderboards({"best"}, [&](bool, const auto& loaded) { board = loaded.at(0); }));
    const auto keepPrevious = [&](bool, const auto& loaded) { previous = loaded; };
    Start(board->LoadPreviousOccurrence(keepPrevious));
    // Occurrences join without a gap: the previous one ends at the moment this one starts.
    EXPECT_EQ(previous.value().EndDate(), board->StartDate);
    Start(previous->LoadPreviousOccurrence(keepPrevious));
    // The stub knows one earlier occurrence. Asking for the one before it calls back with an empty
    // optional, which overwrites the value kept above.
    EXPECT_FALSE(previous);

    std::vector<std::string> rows;
    const auto keepRows = [&](bool, const Leaderboard::Entries& entries) {
        // Assigning a new list drops the rows of the previous answer, so each check sees one
        // request alone.
        rows = {fmt::format("own {} of {}", entries.local->Rank, entries.totalPlayerCount)};
        for (const LeaderboardEntry& entry : entries.all) rows.push_back(fmt::format("{} {}", entry.Rank, entry.Score));
    };
    Start(board->LoadEntriesForPlayerScope({}, {}, 5, 3, keepRows));
    // Starting at rank 5 with 3 rows, the stub puts the local player at 5 and gives 3 as the
    // total. The rows after the first are ranked by their position, 2 and 3.
    EXPECT_THAT(rows, ElementsAre("own 5 of 3", "5 10000", "2 9999", "3 9998"));
    Start(board->LoadEntriesForPlayers({"a", "b"}, {}, keepRows));
    // Two names give two rows, ranked after the local player at 1, and the total stays 0.
    EXPECT_THAT(rows, ElementsAre("own 1 of 0", "2 9999", "3 9998"));
    Start(board->LoadImage(NoteSuccess()));
    Start(board->SubmitScore(1, 0, "", NoteSuccess()));
    Start(boards.SubmitScore({1}, {"best"}, NoteSuccess()));
    // The four marks come from the photo, the image, the score for one board and the score for a
    // list of boards.
    EXPECT_EQ(m_results, "++++");
    boards.Initialise();
    boards.Deinitialise();
    ProcessManager::ProcessSystemAction(SystemAction::AppShutdown);
    Start(boards.SubmitScore({1}, {"best"}, NoteSuccess()));
    EXPECT_EQ(m_results, "+++++") << "a request after the end still gets its answer";
}

// A picture's message holds just its packed bytes, so its width and height have to come from the
// two getters.
TEST_F(GameCenterTest, APictureComesCompressedInAMessage) {
    struct Painter : GameCenterLeaderboardStub {
        int GetLastImageLoadedWidth() const override { return 10; }
        int GetLastImageLoadedHeight() const override { return 7; }
        void LoadImage(int tag, Text) override {
            const std::string white = "\xFC\xFD" + std::string(14, '\xFF');
            // The second text cannot be read as a picture. It must neither fail the request nor
            // replace the picture already received.
            Answer<GameCenterLeaderboardListener>(
                tag, {{"LoadImage", white}, {"LoadImage", "cut"}, {"LoadImageCompleted", "true"}});
        }
    };
    GameCenterLeaderboard boards(m_players, std::make_unique<Painter>(), Make<GameCenterLeaderboardListener>("Boards"));
    Ref<Texture> image;
    Start(Leaderboard({}, boards).LoadImage([&](bool, Ref<Texture> loaded) { image = loaded; }));
    ASSERT_TRUE(image);
    // The 16 bytes sent unpack to 10 * 7 * 4 = 280 bytes, four for each pixel.
    EXPECT_THAT(image->Bytes(), AllOf(SizeIs(10 * 7 * 4), Each(255)));
}

// The native side here sends its lists piece by piece: a start message, one message for each
// record and a completion that carries the success.
TEST_F(GameCenterTest, BoardsAndTheirRowsComeInMessages) {
    // The flag at the end of a row tells the local player's row, ranked 2, from the other, ranked
    // 1.
    static constexpr Text week = "w|Week|1|g|2027-01-04T00:00:00Z|2027-01-11T00:00:00Z|9",
                          own = "7|2027-01-04T00:00:00Z|1,200|2|1200|True",
                          other = "7|2027-01-04T00:00:00Z|1,300|1|1300|False";
    struct Native : GameCenterLeaderboardStub {
        using Listener = GameCenterLeaderboardListener;
        // The unreadable board is skipped while the request still succeeds, which is why one board
        // is expected below.
        void LoadLeaderboards(int tag, Texts) override {
            Answer<Listener>(tag, {{"LoadLeaderboardsStarted", ""},
                                   {"LoadLeaderboard", week},
                                   {"LoadLeaderboard", "cut"},
                                   {"LoadLeaderboardsCompleted", "true"}});
        }
        // The board arrives as its property text. Sending that text back makes the previous
        // occurrence equal to the board that was asked about.
        void LoadPreviousOccurrence(int tag, Text board) override {
            Answer<Listener>(tag, {{"LoadPreviousOccurrence", board}, {"LoadPreviousOccurrenceCompleted", "true"}});
        }
        void SubmitScoreToAll(int tag, const Submission&, Texts) override {
            Answer<Listener>(tag, {{"SubmitScoreToLeaderboardsCompleted", "true"}});
        }
        void SubmitScore(int tag, const Submission&, Text) override {
            Answer<Listener>(tag, {{"SubmitScoreToLeaderboardCompleted", "false"}});
        }
        // The local row has a message of its own and is sent again among the rows, so it appears
        // both as the local entry and in the list.
        void LoadEntriesForPlayerScope(int tag, const ScopeQuery&, Text) override {
            Answer<Listener>(tag, {{"LoadEntriesForPlayerScopeStarted", ""},
                                   {"LoadLocalEntryForPlayerScope", own},
                                   {"LoadEntryForPlayerScope", other},
                                   {"LoadEntryForPlayerScope", own},
                                   {"LoadEntriesForPlayerScopeCompleted", "true"}});
        }
        // Here the local row is not repeated, so the list holds just the other player.
        void LoadEntriesForPlayers(int tag, Texts, LeaderboardTimeScope, Text) override {
            Answer<Listener>(tag, {{"LoadEntriesForPlayersStarted", ""},
                                   {"LoadLocalEntryForPlayers", own},
                                   {"LoadEntryForPlayers", other},
                                   {"LoadEntriesForPlayersCompleted", "true"}});
        }
    };
    GameCenterLeaderboard boards(m_players, std::make_unique<Native>(), Make<GameCenterLeaderboardListener>("Boards"));
    std::vector<Leaderboard> loaded;
    Start(boards.LoadLeaderboards({"w"}, [&](bool, const auto& all) { loaded = all; }));
    ASSERT_THAT(loaded, SizeIs(1));
    EXPECT_THAT(loaded[0].ToString(), HasSubstr("Title:Week Type:Recurring"));
    std::optional<Leaderboard> previous;
    Start(loaded[0].LoadPreviousOccurrence([&](bool, const auto& board) { previous = board; }));
    EXPECT_EQ(previous, loaded[0]);

    const auto noteRows = [this](bool, const Leaderboard::Entries& entries) {
        m_results += fmt::format("{}:", entries.local->Rank);
        for (const LeaderboardEntry& entry : entries.all) m_results += std::to_string(entry.Rank);
    };
    Start(loaded[0].LoadEntriesForPlayerScope({}, {}, 1, 2, noteRows));
    Start(loaded[0].LoadEntriesForPlayers({"a"}, {}, noteRows));
    Start(boards.SubmitScore({1}, {"w"}, NoteSuccess()));
    Start(loaded[0].SubmitScore(1, 0, "", NoteSuccess()));
    // The scope query adds "2:" and the rows "12", the query by players "2:" and "1". The score
    // for the list succeeds and the one for a single board fails.
    EXPECT_EQ(m_results, "2:122:1+-");
}

// A shared log records calls to the native side and events from the wrapper in one sequence, so
// their relative order can be checked.
TEST_F(GameCenterTest, TheNativeSideTellsWhoSignsInAndWhoHasChanged) {
    struct Native : INativeGameCenterLocalPlayer {
        explicit Native(std::string& log) : log(log) {}
        // The native side learns the listener's object name, to which it must address its
        // messages, and the separator for property texts.
        void Initialise(Text listener, Text separator) override { log += fmt::format("{}{} ", listener, separator); }
        void Deinitialise() override { log += "down "; }
        bool Authenticated() const override { return true; }
        std::string GamePlayerID() const override { return "u1"; }
        bool Underage() const override { return true; }
        bool MultiplayerGamingRestricted() const override { return true; }
        bool PersonalisedCommunicationRestricted() const override { return false; }
        void RegisterAuthenticateHandler() override { log += "asks "; }
        void UnregisterAuthenticateHandler() override { log += "done "; }
        std::string GetPlayerPropertiesJoin(Text identifier) const override {
            return fmt::format("{}|Ida", identifier);
        }
        std::string GetLocalPlayerPropertiesJoin() const override { return "u1|Mira"; }
        void LoadPhotoForSize(int tag, PhotoSize, Text) override {
            Answer<GameCenterLocalPlayerListener>(
                tag, {{"LoadPhotoForSize", "cut"}, {"LoadPhotoForSizeCompleted", "false"}});
        }
        std::string& log;
    };
    // The native player and the event handlers write to this log by reference, so it is declared
    // before the players and outlives them.
    std::string log;
    GameCenterLocalPlayer players(std::make_unique<Native>(log), Make<GameCenterLocalPlayerListener>("Players"));
    players.Initialise();
    players.RegisterAuthenticateHandler();
    ProcessManager::ProcessSystemAction(SystemAction::AppInitialise);
    // Handlers are added after the start, so the log shows just the events caused by the messages
    // below.
    players.OnAuthenticateHandler.Add(m_host, [&](bool isIn) { log += isIn ? "in " : "out "; });
    players.OnLocalPlayerDidChange.Add(m_host, [&] { log += "own "; });
    players.OnPlayerDidChange.Add(m_host, [&](std::string_view player) { log += fmt::format("{} ", player); });
    ServiceCalls::Send("Players", "AuthenticateHandler", "true");
    ServiceCalls::Send("Players", "PlayerDidChange", "u1");
    ServiceCalls::Send("Players", "PlayerDidChange", "u2");
    // Messages sent to an object by name get two frames to arrive, unlike those passed straight to
    // the listener's callback.
    RunFrames(2);
    EXPECT_EQ(players.TryGetLocalPlayer()->DisplayName, "Mira");
    EXPECT_EQ(players.TryGetPlayer("u2")->DisplayName, "Ida");
    EXPECT_TRUE(*players.TryGetUnderage() && *players.TryGetMultiplayerGamingRestricted());
    Start(players.TryGetLocalPlayer()->LoadPhotoForSize(PhotoSize::PhotoSizeSmall, NoteSuccess()));
    EXPECT_EQ(m_results, "-");
    players.UnregisterAuthenticateHandler();
    players.Deinitialise();
    ProcessManager::ProcessSystemAction(SystemAction::AppShutdown);
    // Signing in logs "own" before "in". A change of u1, the local player, logs "own" and then the
    // ID, whereas u2 logs just its ID.
    EXPECT_EQ(log, "Players| asks own in own u1 u2 done down ");
}

// Runs the same requests with the stub and then without any native side. Even a request that
// cannot be served must call back.
TEST_F(GameCenterTest, WithoutANativeSideEveryRequestFailsAtOnce) {
    // Has to exist before the first request, since the check at the end counts the errors logged
    // from here on.
    const ExpectedErrors errors;
    for (const bool forceStub : {true, false}) {
        GameCenterSaveGame saves(forceStub);
        saves.Initialise();
        EXPECT_EQ(saves.IsAvailable(), forceStub);
        Start(saves.FetchSavedGames(NoteSuccess()));
        Start(saves.SaveGameData("slot", "text", NoteSuccess()));
        Start(saves.LoadGameData({}, NoteSuccess()));
        Start(saves.DeleteSavedGame("slot", NoteSuccess()));
        Start(saves.ResolveConflictingSavedGames("text", {}, NoteSuccess()));
    }
    GameCenterLocalPlayer nobody(/*forceStub=*/false);
    GameCenterLeaderboard boards(nobody, /*forceStub=*/false);
    Start(boards.LoadLeaderboards({"best"}, NoteSuccess()));
    Start(Leaderboard({}, boards).LoadImage(NoteSuccess()));
    // Five requests succeed with the stub. The same five fail without it, and two leaderboard
    // requests make seven failures.
    EXPECT_EQ(m_results, "+++++-------");
    // Without a native side the answer is unknown, an empty optional, and not false.
    EXPECT_FALSE(nobody.TryGetUnderage());
    EXPECT_EQ(GameCenterAccessPoint::GetAccessPointSizeWidth(), -1);
    EXPECT_THAT(errors.Texts(), AllOf(SizeIs(8), Each(HasSubstr("platform"))));
}

// The caller names the same corner both times. The wrapper mirrors it for a language written from
// right to left before the plugin sees it.
TEST_F(GameCenterTest, TheAccessPointChangesSidesForArabic) {
    struct Plugin : GameCenterAccessPointPluginUnsupported {
        explicit Plugin(std::string& log) : GameCenterAccessPointPluginUnsupported("", /*isSilent=*/true), shown(log) {}
        // Assigning instead of appending leaves just the corner of the latest call to compare.
        void ShowAccessPoint(AccessPointLocation location, bool) override { shown = NameOf(location); }
        std::string& shown;
    };
    GameCenterAccessPoint::SetPlugin(std::make_unique<Plugin>(m_results));
    for (const auto [language, corner] : {std::pair("English", "BottomLeading"), {"Arabic", "BottomTrailing"}}) {
        Device::language.Set(language);
        GameCenterAccessPoint::ShowAccessPoint(AccessPointLocation::BottomLeading, /*showHighlights=*/true);
        EXPECT_EQ(m_results, corner);
    }
}

// Answers all requests at once, except FetchSavedGames, which the test itself answers.
struct SavesOfADevice : INativeGameCenterSaveGame {
    using Listener = GameCenterSaveGameListener;
    explicit SavesOfADevice(std::vector<int>& asked) : tags(asked) {}
    bool IsAvailable() const override { return true; }
    // Keeping the tag without answering leaves the request pending, so the test can answer later
    // and in its own order.
    void FetchSavedGames(int tag) override { tags.push_back(tag); }
    void SaveGameData(int tag, Text name, Text) override {
        const std::string game = fmt::format("{}|phone|2027-01-04T09:00:00Z", name);
        Answer<Listener>(tag, {{"SaveGameData", game}, {"SaveGameDataCompleted", "true"}});
    }
    // The game's property text comes back as the data, which lets the test see what text the
    // wrapper passed on.
    void LoadGameData(int tag, Text game) override {
        Answer<Listener>(tag, {{"LoadGameData", game}, {"LoadGameDataCompleted", "true"}});
    }
    void DeleteSavedGamesWithName(int tag, Text) override {
        Answer<Listener>(tag, {{"DeleteSavedGamesWithNameCompleted", "false"}});
    }
    // The text of the games goes back as one message. It reads as one record because the test
    // resolves a single game.
    void ResolveConflictingSavedGames(int tag, Text games, Text) override {
        Answer<Listener>(tag, {{"ResolveConflictingSavedGamesStarted", ""},
                               {"ResolveConflictingSavedGame", games},
                               {"ResolveConflictingSavedGamesCompleted", "true"}});
    }
    std::vector<int>& tags;
};

TEST_F(GameCenterTest, ASavedGameIsKnownByItsText) {
    std::vector<int> tags;
    GameCenterSaveGame saves(std::make_unique<SavesOfADevice>(tags), Make<GameCenterSaveGameListener>("Saves"));
    SavedGame saved;
    Start(saves.SaveGameData("slot", "text", [&](bool, const SavedGame& game) { saved = game; }));
    EXPECT_THAT(saved.ToString(), StartsWith("Name:slot DeviceName:phone "));
    std::optional<std::string> data;
    Start(saves.LoadGameData(saved, [&](bool, const auto& loaded) { data = loaded; }));
    EXPECT_EQ(data, saved.Properties);
    std::vector<SavedGame> resolved;
    Start(saves.ResolveConflictingSavedGames("text", {saved}, [&](bool, const auto& games) { resolved = games; }));
    EXPECT_THAT(resolved, ElementsAre(saved));
    Start(saves.DeleteSavedGame("slot", NoteSuccess()));
    EXPECT_EQ(m_results, "-");
}

// Three requests wait at once; one is stopped, one completes and one gets an unreadable
// completion.
TEST_F(GameCenterTest, LateAnswersReachOnlyTheRequestOfTheirTag) {
    std::vector<int> tags;
    GameCenterSaveGame saves(std::make_unique<SavesOfADevice>(tags), Make<GameCenterSaveGameListener>("Saves"));
    ProcessManager::ProcessSystemAction(SystemAction::AppInitialise);
    const auto noteNames = [&](const std::vector<SavedGame>& games) {
        for (const SavedGame& game : games) m_results += game.Name;
        m_results += ".";
    };
    saves.OnHasConflictingSavedGames.Add(m_host, noteNames);
    saves.OnDidModifySavedGame.Add(m_host, [&](const SavedGame& game) { noteNames({game}); });
    std::array<Ref<Running>, 3> requests;
    // Each request records its tag while it starts, so tags and requests have the same indices.
    for (auto& request : requests) request = Start(saves.FetchSavedGames([&](bool, const auto& it) { noteNames(it); }));
    // A stopped request must stay silent even when an answer with its tag arrives, so "a" is
    // missing from the results.
    requests[0]->Stop();

    const auto send = [](const char* name, std::string_view text = {}) {
        GameCenterListener::Callback<GameCenterSaveGameListener>(name, text);
    };
    for (const auto [request, name] : {std::pair(0, "a"), {1, "b"}, {2, "c"}}) {
        send("SetHashCode", std::to_string(tags.at(request)));
        send("FetchSavedGamesStarted");
        send("FetchSavedGame", fmt::format("{}|phone|2027-01-04T09:00:00Z", name));
        send("FetchSavedGame", "cut|phone");
        // Spaces and capitals around "true" are accepted, but "yes" is no truth value and leaves
        // the third request waiting.
        ServiceCalls::Send("Saves", "FetchSavedGamesCompleted", request == 2 ? "yes" : " TRUE ");
        // The completion has to arrive before the next round sets another tag, or it would count
        // for the wrong request.
        RunFrames(2);
    }
    // These messages report events and answer no request, so no tag is sent before them.
    send("HasConflictingSavedGamesStarted");
    send("HasConflictingSavedGame", "d|tablet|2027-01-04T09:00:00Z");
    send("HasConflictingSavedGamesCompleted");
    send("DidModifySavedGame", "e|tablet|2027-01-04T09:00:00Z");
    // Request 1 gives "b." without the cut record, the conflict "d." and the modified game "e.".
    // Nothing comes from "a" or "c".
    EXPECT_EQ(m_results, "b.d.e.");
    EXPECT_TRUE(requests[2]);

    const ExpectedErrors errors;
    // The same name worked above with a text. Without one, no method matches, which is logged as
    // an error.
    send("FetchSavedGame");
    EXPECT_THAT(errors.Texts(), ElementsAre(HasSubstr("No method with name 'FetchSavedGame'")));
    ProcessManager::ProcessSystemAction(SystemAction::AppShutdown);
    // Shutting down also removes the listener's object from the scene.
    EXPECT_FALSE(Scene::FindFirst<GameCenterSaveGameListener>());
}

}
