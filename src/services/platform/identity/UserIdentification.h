#pragma once
#include "core/Engine.h"

// The ids by which analytics and support know the player. His own is that of his device, which the game server knows
// too: it stays until he deletes his account. The advertising id is another at every start.
class UserIdentification {
public:
    UserIdentification();

    // Each logs an error while it is not ready.
    static const std::string& PlayerID() { return Shared<UserIdentification>().m_player.Read("Player"); }
    static const std::string& AdvertisingID() { return Shared<UserIdentification>().m_advertising.Read("Advertising"); }

    // Both are ready from their first use on.
    static bool IsPlayerIDReady() { return Shared<UserIdentification>().m_player.isReady; }
    static bool IsAdvertisingIDReady() { return Shared<UserIdentification>().m_advertising.isReady; }
    static void SetIsPlayerIDReady(bool ready) { Shared<UserIdentification>().m_player.isReady = ready; }
    static void SetIsAdvertisingIDReady(bool ready) { Shared<UserIdentification>().m_advertising.isReady = ready; }

    // Each asks again, and answers whether it is ready.
    static bool RetrievePlayerID() { return Shared<UserIdentification>().m_player.Take(CurrentDeviceIdentifier()); }
    static bool RetrieveAdvertisingID() {
        return Shared<UserIdentification>().m_advertising.Take(CurrentAdvertisingIdentifier());
    }

    // Asks once a second, for an id that was not there at once.
    static Routine RetryUntilReady(std::function<bool()> retrieve);

    static std::string CurrentDeviceIdentifier();
    static std::string CurrentAdvertisingIdentifier(); // another at every call

private:
    struct Identifier {
        bool Take(std::string newText);
        const std::string& Read(std::string_view kind) const;

        std::string text;
        bool isReady = false;
    };

    Identifier m_player, m_advertising;
};
