/*
 * Runs requests for saved games as routines and passes on news that Game Center sends unasked. A
 * request creates a Request on its completion event, attaches handlers for the results, calls
 * native code with the tag, waits, and hands the result to the caller's completion. The handlers
 * must come before the native call, because the stub can answer inside it. News takes another
 * path, through handlers that exist from OnAppInitialise to OnAppShutdown.
 */
#include "spare/services/social/gamecenter/GameCenterSaveGame.h"
#include "core/systems/ProcessManager.h"
#include "spare/services/social/gamecenter/GameCenterSaveGameListener.h"
#include "spare/services/social/gamecenter/GameCenterStubs.h"

namespace Quovell::GameCenter {

REGISTER_TYPE(GameCenterSaveGameListener);

// "slot|phone|2024-05-01T12:00:00Z" gives the name "slot", the device "phone" and the date.
// Properties keeps the received text instead of one rebuilt from the fields, because a date
// written in another form would no longer identify the game to native code.
std::optional<SavedGame> SavedGame::TryParseProperties(std::string_view properties) {
    const std::optional fields = Fields(properties, 3);
    const std::optional date = fields ? ReadDate((*fields)[2]) : std::nullopt;
    if (!date) return {};
    return SavedGame{(*fields)[0], (*fields)[1], *date, std::string(properties)};
}

std::string SavedGame::ToString() const {
    return fmt::format("Name:{} DeviceName:{} ModificationDate:{}", Name, DeviceName, ToText(ModificationDate));
}

GameCenterSaveGame::GameCenterSaveGame(std::unique_ptr<INativeGameCenterSaveGame> native,
                                       Ref<GameCenterSaveGameListener> listener)
    : m_native(std::move(native)), m_listener(listener) {
    using Self = GameCenterSaveGame;
    // The listener keeps its first holder, so a second system with the same listener would get no
    // messages.
    if (m_listener) m_listener->SetHolder(this);
    ProcessManager::SubscribeToAction(this, SystemAction::AppInitialise, Bind<&Self::OnAppInitialise>(this));
    ProcessManager::SubscribeToAction(this, SystemAction::AppShutdown, Bind<&Self::OnAppShutdown>(this));
}

GameCenterSaveGame::GameCenterSaveGame(bool forceStub) : GameCenterSaveGame(nullptr, nullptr) {
    if (forceStub) {
        // The stub raises its events directly on m_events and therefore works without a listener.
        m_native = std::make_unique<StubNativeGameCenterSaveGame>(m_events);
        return;
    }
    LogUnsupported("[GameCenterSaveGame] CreateGameCenterSaveGameListener",
                   "GameCenter save game listener is not supporter");
    LogUnsupported("[GameCenterSaveGame] CreateNativeGameCenterSaveGame",
                   "Native gameCenter save game is not supporter");
}

void GameCenterSaveGame::Initialise() {
    if (m_native) m_native->Initialise(m_listener ? m_listener->Name() : "", Separator);
}

void GameCenterSaveGame::Deinitialise() {
    if (m_native) m_native->Deinitialise();
}

void GameCenterSaveGame::OnAppInitialise() {
    // emplace destroys an earlier owner together with its listeners, so a repeated call doesn't
    // handle events twice.
    const Tracked& owner = m_watching.emplace();
    std::vector<SavedGame>& versions = m_conflictingSavedGames;
    // Three events build one list: the first empties it, each game is appended, and the last hands
    // it over. Two conflicting games thus cause one call with two entries. The next round clears
    // the same vector, so handlers must copy what they want to keep.
    m_events.OnHasConflictingSavedGamesStarted.Add(owner, [&](int) { versions.clear(); });
    m_events.OnHasConflictingSavedGame.Add(owner, [&](int, const SavedGame& game) { versions.push_back(game); });
    m_events.OnHasConflictingSavedGamesCompleted.Add(owner, [&](int) { OnHasConflictingSavedGames(versions); });
    m_events.OnDidModifySavedGame.Add(owner, [this](int, const SavedGame& game) { OnDidModifySavedGame(game); });
}

void GameCenterSaveGame::OnAppShutdown() {
    m_watching.reset();
    if (m_listener) m_listener->GetObject().DestroyNow();
}

Routine GameCenterSaveGame::FetchSavedGames(Completion<SavedGames> completion) {
    std::vector<SavedGame> games;
    if (!m_native) co_return Complete(completion, false, games);
    Request request(m_events.OnFetchSavedGamesCompleted);
    // Games that arrived before a failure are still handed over, with false. The completion gets a
    // reference to a local variable of this routine and must copy what it needs later.
    request.Collect(m_events.OnFetchSavedGamesStarted, m_events.OnFetchSavedGame, games);
    m_native->FetchSavedGames(request.Tag());
    co_await request;
    Complete(completion, request.Succeeded(), games);
}

// The texts are taken by value because the coroutine outlives the call while it waits, and
// references to the caller's strings could dangle.
Routine GameCenterSaveGame::SaveGameData(std::string name, std::string data, Completion<const SavedGame&> completion) {
    SavedGame saved;
    if (!m_native) co_return Complete(completion, false, saved);
    Request request(m_events.OnSaveGameDataCompleted);
    // If no saved game arrives, the completion gets an empty one, so it should look at the success
    // flag first.
    request.Keep(m_events.OnSaveGameData, saved);
    m_native->SaveGameData(request.Tag(), name, data);
    co_await request;
    Complete(completion, request.Succeeded(), saved);
}

Routine GameCenterSaveGame::LoadGameData(SavedGame savedGame,
                                         Completion<const std::optional<std::string>&> completion) {
    std::optional<std::string> data;
    if (!m_native) co_return Complete(completion, false, data);
    Request request(m_events.OnLoadGameDataCompleted);
    // The event only lends a view of the text; assigning it to data makes a copy that lasts until
    // the completion runs.
    request.Keep(m_events.OnLoadGameData, data);
    m_native->LoadGameData(request.Tag(), savedGame.Properties);
    co_await request;
    Complete(completion, request.Succeeded(), data);
}

Routine GameCenterSaveGame::DeleteSavedGame(std::string name, Completion<> completion) {
    if (!m_native) co_return Complete(completion, false);
    Request request(m_events.OnDeleteSavedGamesWithNameCompleted);
    // Only the name is sent here, whereas LoadGameData sends the full properties of one version.
    m_native->DeleteSavedGamesWithName(request.Tag(), name);
    co_await request;
    Complete(completion, request.Succeeded());
}

Routine GameCenterSaveGame::ResolveConflictingSavedGames(std::string data, std::vector<SavedGame> versions,
                                                         Completion<SavedGames> completion) {
    std::vector<SavedGame> games;
    if (!m_native) co_return Complete(completion, false, games);
    std::string joined;
    // The versions "a|d1|t1" and "a|d2|t2" become "a|d1|t1|a|d2|t2". The same separator stands
    // between fields and between games, so the receiver has to take three fields per game.
    for (const SavedGame& version : versions) joined.append(joined.empty() ? "" : Separator).append(version.Properties);
    Request request(m_events.OnResolveConflictingSavedGamesCompleted);
    request.Collect(m_events.OnResolveConflictingSavedGamesStarted, m_events.OnResolveConflictingSavedGame, games);
    m_native->ResolveConflictingSavedGames(request.Tag(), joined, data);
    co_await request;
    Complete(completion, request.Succeeded(), games);
}

}
