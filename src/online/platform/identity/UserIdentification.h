#pragma once
#include "core/Engine.h"

// The ids by which analytics and support know this session's player. They are random, made anew at every start of the
// game, and never stored.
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

    // Each takes a new one, and answers whether it is ready.
    static bool RetrievePlayerID() { return (Shared<UserIdentification>().m_player = {}).isReady; }
    static bool RetrieveAdvertisingID() { return (Shared<UserIdentification>().m_advertising = {}).isReady; }

    // Asks once a second, for an id that was not there at once.
    static Routine RetryUntilReady(std::function<bool()> retrieve);

    // Another at every call.
    static std::string CurrentDeviceIdentifier();
    static std::string CurrentAdvertisingIdentifier() { return CurrentDeviceIdentifier(); }

private:
    struct Identifier {
        const std::string& Read(std::string_view kind) const;

        std::string text = CurrentDeviceIdentifier();
        bool isReady = !text.empty();
    };

    Identifier m_player, m_advertising;
};
