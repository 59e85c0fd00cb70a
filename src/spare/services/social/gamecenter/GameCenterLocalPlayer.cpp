/*
 * Tracks the player who is signed in to Game Center and loads photos of players. A sign-in message
 * goes from the listener to m_events, then to CheckAuthentication, which refreshes the cached
 * player before it raises the public event. OnAppInitialise adds these inner handlers, so earlier
 * messages don't reach the public events. Photos take another path: a Request waits for the events
 * that carry its tag.
 */
#include "spare/services/social/gamecenter/GameCenterLocalPlayer.h"
#include "core/logging/QVOutput.h"
#include "core/systems/ProcessManager.h"
#include "engine/graphics/assets/Texture.h"
#include "spare/services/social/gamecenter/GameCenterStubs.h"

namespace Quovell::GameCenter {

REGISTER_TYPE(GameCenterLocalPlayerListener);

namespace {

Routine LoadPhoto(Ref<GameCenterLocalPlayer> holder, std::string identifier, PhotoSize size,
                  Completion<Ref<Texture>> completion) {
    // A default-constructed Player has no holder, so a request for its photo ends here with false
    // and no texture.
    if (!holder || !holder->IsGameCenterLocalPlayerValid()) co_return Complete(completion, false, nullptr);
    Ref<Texture> photo = Texture::White();
    // The listeners must be in place before the native call, because the stub raises both events
    // inside LoadPhotoForSize, before it returns.
    Request request(holder->Events().OnLoadPhotoForSizeCompleted);
    request.Keep(holder->Events().OnLoadPhotoForSize, photo);
    holder->Native().LoadPhotoForSize(request.Tag(), size, identifier);
    co_await request;
    Complete(completion, request.Succeeded(), photo);
}

}

// "G1|Ann" gives the ID "G1" and the name "Ann". "G1|A|B" has three fields and gives nothing, so a
// name can't contain the separator.
std::optional<Player> Player::TryParseProperties(std::string_view properties, std::string_view identifier,
                                                 Ref<GameCenterLocalPlayer> holder) {
    const std::optional fields = Fields(properties, 2);
    if (!fields || identifier.empty() || !holder) return {};
    Player player;
    player.GamePlayerID = (*fields)[0];
    player.DisplayName = (*fields)[1];
    player.m_identifier = identifier;
    player.m_holder = holder;
    return player;
}

Routine Player::LoadPhotoForSize(PhotoSize size, Completion<Ref<Texture>> completion) const {
    return LoadPhoto(m_holder, m_identifier, size, std::move(completion));
}

void GameCenterLocalPlayerListener::LoadPhotoForSize(Text bytes) {
    if (!m_holder) return;
    const INativeGameCenterLocalPlayer& native = m_holder->Native();
    // The message holds only the bytes, so the size is asked from the native object. If the data
    // can't be decoded, no event is raised and the waiting routine keeps its white texture.
    Raise(m_holder, &LocalPlayerEvents::OnLoadPhotoForSize,
          Image(native.GetLastPhotoForSizeLoadedPixelWidth(), native.GetLastPhotoForSizeLoadedPixelHeight(), bytes));
}

void GameCenterLocalPlayerListener::LoadPhotoForSizeCompleted(Text success) {
    Raise(m_holder, &LocalPlayerEvents::OnLoadPhotoForSizeCompleted, Flag(success));
}

// This message doesn't answer a request, so it bypasses Raise and carries no tag.
void GameCenterLocalPlayerListener::AuthenticateHandler(Text authenticated) {
    if (const std::optional flag = Flag(authenticated); flag && m_holder)
        m_holder->Events().OnAuthenticateHandler(*flag);
}

void GameCenterLocalPlayerListener::PlayerDidChange(Text playerID) {
    if (m_holder) m_holder->Events().OnPlayerDidChange(playerID);
}

GameCenterLocalPlayer::GameCenterLocalPlayer(std::unique_ptr<INativeGameCenterLocalPlayer> native,
                                             Ref<GameCenterLocalPlayerListener> listener)
    : m_native(std::move(native)), m_listener(listener) {
    using Self = GameCenterLocalPlayer;
    // SetHolder keeps the first holder it gets. Without a native object the listener has no holder
    // and drops its messages.
    if (m_native && m_listener) m_listener->SetHolder(this);
    ProcessManager::SubscribeToAction(this, SystemAction::AppInitialise, Bind<&Self::OnAppInitialise>(this));
    ProcessManager::SubscribeToAction(this, SystemAction::AppShutdown, Bind<&Self::OnAppShutdown>(this));
}

GameCenterLocalPlayer::GameCenterLocalPlayer(bool forceStub) : GameCenterLocalPlayer(nullptr, nullptr) {
    if (forceStub) {
        // The stub raises its events directly on m_events, so it needs no listener.
        m_native = std::make_unique<GameCenterLocalPlayerStub>(m_events);
        return;
    }
    LogUnsupported("[GameCenterLocalPlayer] CreateGameCenterLocalPlayerListener",
                   "GameCenter local player listener is not supporter");
    LogUnsupported("[GameCenterLocalPlayer] CreateNativeGameCenterLocalPlayer",
                   "Native gameCenter local player is not supported");
}

void GameCenterLocalPlayer::Initialise() {
    if (m_native) m_native->Initialise(m_listener ? m_listener->Name() : "", Separator);
}

void GameCenterLocalPlayer::Deinitialise() {
    if (m_native) m_native->Deinitialise();
}

void GameCenterLocalPlayer::RegisterAuthenticateHandler() {
    if (m_native) m_native->RegisterAuthenticateHandler();
}

void GameCenterLocalPlayer::UnregisterAuthenticateHandler() {
    if (m_native) m_native->UnregisterAuthenticateHandler();
}

std::optional<Player> GameCenterLocalPlayer::TryGetPlayer(std::string_view identifier) {
    if (!m_native) return {};
    return Player::TryParseProperties(m_native->GetPlayerPropertiesJoin(identifier), identifier, this);
}

std::optional<Player> GameCenterLocalPlayer::ReadLocalPlayer() {
    if (!m_native) return {};
    // The player's own ID serves as the identifier here. If it is empty, parsing fails and nothing
    // is returned.
    return Player::TryParseProperties(m_native->GetLocalPlayerPropertiesJoin(), m_native->GamePlayerID(), this);
}

void GameCenterLocalPlayer::OnAppInitialise() {
    if (!m_native) return;
    // These handlers must be added before the simulated sign-in below, which fills the cache
    // through CheckAuthentication.
    m_events.OnAuthenticateHandler.Add(Bind<&GameCenterLocalPlayer::CheckAuthentication>(this));
    m_events.OnPlayerDidChange.Add(Bind<&GameCenterLocalPlayer::TriggerPlayerDidChangeEvents>(this));
    // m_listener is null only if Game Center is simulated. In this case, report a successful sign-in at once.
    if (!m_listener) m_events.OnAuthenticateHandler(true);
}

void GameCenterLocalPlayer::OnAppShutdown() {
    m_events.OnAuthenticateHandler.RemoveAll();
    m_events.OnPlayerDidChange.RemoveAll();
    if (m_listener) m_listener->GetObject().DestroyNow();
}

void GameCenterLocalPlayer::CheckAuthentication(bool authenticated) {
    // Refreshing first lets handlers of the public event already read the new player. After a
    // failed sign-in the old cache stays, but TryGetLocalPlayer hides it while Authenticated() is
    // false.
    if (authenticated) RefreshLocalPlayerCache();
    OnAuthenticateHandler(authenticated);
}

void GameCenterLocalPlayer::TriggerPlayerDidChangeEvents(std::string_view playerID) {
    // Only a change of the local player makes the cache stale; the public event is raised for
    // other players too.
    if (const std::optional local = TryGetLocalPlayer(); local && local->GamePlayerID == playerID)
        RefreshLocalPlayerCache();
    OnPlayerDidChange(playerID);
}

// A failed read empties the cache, and the change event is raised in both cases. m_native can't be
// null here, because OnAppInitialise adds the handlers that lead here only if it is set.
void GameCenterLocalPlayer::RefreshLocalPlayerCache() {
    m_localPlayer = ReadLocalPlayer();
    if (!m_localPlayer)
        QVOutput::LogError("[GameCenterLocalPlayer] RefreshLocalPlayerCache - Local player failed to refresh with "
                           "properties join '{}'.",
                           m_native->GetLocalPlayerPropertiesJoin());
    OnLocalPlayerDidChange();
}

}
