#pragma once
#include "core/systems/ISystem.h"
#include "spare/services/social/gamecenter/GameCenterListener.h"

namespace Quovell::GameCenter {

class GameCenterLocalPlayer;

enum class PhotoSize : std::int64_t { PhotoSizeSmall, PhotoSizeNormal };

// A player in Game Center. Two players are equal if they have the same identifier.
class Player {
public:
    // Creates a player from `properties`, a text of the form "GamePlayerID|DisplayName". The player keeps `identifier`,
    // because native code needs it to load the player's photo.
    static std::optional<Player> TryParseProperties(std::string_view properties, std::string_view identifier,
                                                    Ref<GameCenterLocalPlayer> holder);

    bool MatchIdentifier(std::string_view identifier) const { return identifier == m_identifier; }
    bool operator==(const Player& other) const { return MatchIdentifier(other.m_identifier); }
    std::string ToString() const { return fmt::format("GamePlayerID:{} DisplayName:{}", GamePlayerID, DisplayName); }
    // Loads a photo of the player, or a white texture if there is none.
    Routine LoadPhotoForSize(PhotoSize size, Completion<Ref<Texture>> completion) const;

    std::string GamePlayerID, DisplayName;

private:
    std::string m_identifier;
    Ref<GameCenterLocalPlayer> m_holder;
};

struct LocalPlayerEvents {
    Event<Ref<Texture>> OnLoadPhotoForSize;
    Event<bool> OnLoadPhotoForSizeCompleted;
    Listeners<bool> OnAuthenticateHandler;
    Listeners<std::string_view> OnPlayerDidChange;
};

class INativeGameCenterLocalPlayer {
public:
    virtual ~INativeGameCenterLocalPlayer() = default;
    virtual void Initialise(std::string_view /*listenerName*/, std::string_view /*separator*/) {}
    virtual void Deinitialise() {}
    virtual bool Authenticated() const = 0;
    virtual std::string GamePlayerID() const = 0;
    virtual bool Underage() const = 0;
    virtual bool MultiplayerGamingRestricted() const = 0;
    virtual bool PersonalisedCommunicationRestricted() const = 0;
    virtual void RegisterAuthenticateHandler() = 0;
    virtual void UnregisterAuthenticateHandler() {}
    virtual std::string GetPlayerPropertiesJoin(std::string_view identifier) const = 0;
    virtual std::string GetLocalPlayerPropertiesJoin() const = 0;
    virtual void LoadPhotoForSize(int tag, PhotoSize size, std::string_view identifier) = 0;
    virtual int GetLastPhotoForSizeLoadedPixelWidth() const { return 0; }
    virtual int GetLastPhotoForSizeLoadedPixelHeight() const { return 0; }
};

class GameCenterLocalPlayerListener : public GameCenterListener {
public:
    void SetHolder(Ref<GameCenterLocalPlayer> holder) { m_holder = m_holder ? m_holder : holder; }

    void LoadPhotoForSize(Text bytes);
    void LoadPhotoForSizeCompleted(Text success);
    void AuthenticateHandler(Text authenticated);
    void PlayerDidChange(Text playerID);

private:
    Ref<GameCenterLocalPlayer> m_holder;

    DESCRIBE(GameCenterLocalPlayerListener, GameCenterListener, LoadPhotoForSize, LoadPhotoForSizeCompleted,
             AuthenticateHandler, PlayerDidChange)
};

// The player who is signed in to Game Center. Without a native implementation, nobody is signed in.
class GameCenterLocalPlayer : public PlainSystem {
public:
    // If `forceStub` is true, simulates a player who is always signed in. Otherwise nobody is signed in, because there
    // is no native implementation.
    explicit GameCenterLocalPlayer(bool forceStub);
    GameCenterLocalPlayer(std::unique_ptr<INativeGameCenterLocalPlayer> native,
                          Ref<GameCenterLocalPlayerListener> listener);

    bool IsGameCenterLocalPlayerValid() const { return bool(m_native); }
    INativeGameCenterLocalPlayer& Native() const { return *m_native; }
    LocalPlayerEvents& Events() { return m_events; }

    void Initialise();
    void Deinitialise();
    void RegisterAuthenticateHandler();
    void UnregisterAuthenticateHandler();

    bool Authenticated() const { return m_native && m_native->Authenticated(); }
    std::optional<Player> TryGetLocalPlayer() const { return Authenticated() ? m_localPlayer : std::nullopt; }
    std::optional<Player> TryGetPlayer(std::string_view identifier);
    std::optional<Player> ReadLocalPlayer(); // asks Game Center again, even if the player is already known
    // Returns nothing if nobody is signed in. The caller should then assume that the player is underage.
    std::optional<bool> TryGetUnderage() const { return Ask(&INativeGameCenterLocalPlayer::Underage); }
    std::optional<bool> TryGetMultiplayerGamingRestricted() const {
        return Ask(&INativeGameCenterLocalPlayer::MultiplayerGamingRestricted);
    }
    std::optional<bool> TryGetPersonalisedCommunicationRestricted() const {
        return Ask(&INativeGameCenterLocalPlayer::PersonalisedCommunicationRestricted);
    }

    // Called after each attempt to sign in, with true if the attempt has succeeded.
    Listeners<bool> OnAuthenticateHandler;
    Listeners<> OnLocalPlayerDidChange;
    Listeners<std::string_view> OnPlayerDidChange;

private:
    std::optional<bool> Ask(bool (INativeGameCenterLocalPlayer::*question)() const) const {
        return Authenticated() ? std::optional((Native().*question)()) : std::nullopt;
    }
    void OnAppInitialise();
    void OnAppShutdown();
    void CheckAuthentication(bool authenticated);
    void TriggerPlayerDidChangeEvents(std::string_view playerID);
    void RefreshLocalPlayerCache();

    LocalPlayerEvents m_events;
    std::unique_ptr<INativeGameCenterLocalPlayer> m_native;
    // Receives messages from native code; null if there is no native code.
    Ref<GameCenterLocalPlayerListener> m_listener;
    std::optional<Player> m_localPlayer;
};

}
