#pragma once
#include "core/Engine.h"

// Provides the player id and the advertising id, for analytics and support. Both are new at every start.
class UserIdentification {
public:
    UserIdentification();

    // PlayerID and AdvertisingID log an error if the id is not ready.
    static const std::string& PlayerID() { return Shared<UserIdentification>().m_player.Read("Player"); }
    static const std::string& AdvertisingID() { return Shared<UserIdentification>().m_advertising.Read("Advertising"); }

    static bool IsPlayerIDReady() { return Shared<UserIdentification>().m_player.isReady; }
    static bool IsAdvertisingIDReady() { return Shared<UserIdentification>().m_advertising.isReady; }
    static void SetIsPlayerIDReady(bool ready) { Shared<UserIdentification>().m_player.isReady = ready; }
    static void SetIsAdvertisingIDReady(bool ready) { Shared<UserIdentification>().m_advertising.isReady = ready; }

    // Makes a new id. Returns true if the id is ready.
    static bool RetrievePlayerID() { return Shared<UserIdentification>().m_player.Take(CurrentDeviceIdentifier()); }
    static bool RetrieveAdvertisingID() {
        return Shared<UserIdentification>().m_advertising.Take(CurrentAdvertisingIdentifier());
    }

    // Calls `retrieve` once a second until it returns true.
    static Routine RetryUntilReady(std::function<bool()> retrieve);

    // Both return a new random id at every call.
    static std::string CurrentDeviceIdentifier();
    static std::string CurrentAdvertisingIdentifier();

private:
    struct Identifier {
        bool Take(std::string newText);
        const std::string& Read(std::string_view kind) const;

        std::string text;
        bool isReady = false;
    };

    Identifier m_player, m_advertising;
};
