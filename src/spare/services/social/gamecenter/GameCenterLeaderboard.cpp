/*
 * Turns event-based native leaderboard requests into coroutines that end with a completion
 * callback. Each request carries a tag to the native implementation, waits for the matching
 * completed event in m_events and then reports success or failure. The events can come from the
 * listener, or from the native implementation itself through its holder. Without a native
 * implementation, requests report failure and the other calls do nothing.
 */
#include "spare/services/social/gamecenter/GameCenterLeaderboard.h"
#include "core/systems/ProcessManager.h"
#include "spare/services/social/gamecenter/GameCenterLeaderboardListener.h"
#include "spare/services/social/gamecenter/GameCenterStubs.h"

namespace Quovell::GameCenter {

GameCenterLeaderboard::GameCenterLeaderboard(Ref<GameCenterLocalPlayer> players,
                                             std::unique_ptr<INativeGameCenterLeaderboard> native,
                                             Ref<GameCenterLeaderboardListener> listener)
    : m_players(players), m_native(std::move(native)), m_listener(listener) {
    // Tests the member, because the parameter `native` is empty after the move.
    if (m_native) m_native->SetHolder(*this);
    // The listener gets a holder only if there is a native implementation. Its LastImage relies on
    // this, since it calls Native() without a check.
    if (m_native && m_listener) m_listener->SetHolder(this);
    ProcessManager::SubscribeToAction(this, SystemAction::AppShutdown,
                                      Bind<&GameCenterLeaderboard::OnAppShutdown>(this));
}

// Passes no listener in either case, so a stub has to raise the events through the holder that it
// is given.
GameCenterLeaderboard::GameCenterLeaderboard(Ref<GameCenterLocalPlayer> players, bool forceStub)
    : GameCenterLeaderboard(players, forceStub ? std::make_unique<GameCenterLeaderboardStub>() : nullptr, nullptr) {
    if (forceStub) return;
    LogUnsupported("[GameCenterSaveGame] CreateGameCenterLeaderboardListener",
                   "GameCenter leaderboard listener is not supporter");
    LogUnsupported("[GameCenterLeaderboard] CreateNativeGameCenterLeaderboard",
                   "Native gameCenter leaderboard is not supporter");
}

void GameCenterLeaderboard::Initialise() {
    // Tells native code which object to send messages to and how fields are separated. The name is
    // empty without a listener.
    if (m_native) m_native->Initialise(m_listener ? m_listener->Name() : "", Separator);
}

void GameCenterLeaderboard::Deinitialise() {
    if (m_native) m_native->Deinitialise();
}

void GameCenterLeaderboard::OnAppShutdown() {
    if (m_listener) m_listener->GetObject().DestroyNow();
}

// Takes `ids` and `completion` by value, because the coroutine still needs them after it has been
// suspended and the caller's arguments may be gone.
Routine GameCenterLeaderboard::LoadLeaderboards(std::vector<std::string> ids,
                                                Completion<const std::vector<Leaderboard>&> completion) {
    // Belongs to the coroutine, so a completion that wants to keep the list must copy it.
    std::vector<Leaderboard> boards;
    if (!m_native) co_return Complete(completion, false, boards);
    // Set up before the native call, so that the events are already connected if the
    // implementation replies within that call.
    Request request(m_events.OnLoadLeaderboardsCompleted);
    request.Collect(m_events.OnLoadLeaderboardsStarted, m_events.OnLoadLeaderboard, boards);
    m_native->LoadLeaderboards(request.Tag(), ids);
    co_await request;
    // Passes on whatever was collected, even on failure, so the completion must look at the
    // success flag and not just at the list.
    Complete(completion, request.Succeeded(), boards);
}

Routine GameCenterLeaderboard::SubmitScore(Submission submission, std::vector<std::string> ids,
                                           Completion<> completion) {
    if (!m_native) co_return Complete(completion, false);
    Request request(m_events.OnSubmitScoreToLeaderboardsCompleted);
    // Sends the same submission to all the given leaderboards; a single completed event answers
    // for them together.
    m_native->SubmitScoreToAll(request.Tag(), submission, ids);
    co_await request;
    Complete(completion, request.Succeeded());
}

}
