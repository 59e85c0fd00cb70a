#pragma once
#include "common/messages/schema/EventMessages.h"
#include "engine/base/Result.h"
#include "engine/text/Date.h"

namespace ZoltVrisk::Server {

// The server's message of one event, once it has been found sound: it has all required parts, a message for each of its
// effects, and dates and numbers that can be reckoned with. The event and the manager's list of the login share it.
class EventMessage {
public:
    using Checked = engine::Result<std::shared_ptr<const EventMessage>>;
    static constexpr std::string_view EventSystemIntroductionVersion = "4.18.0";
    static constexpr std::size_t mostEffects = 256;

    static Checked Check(GameServerAPI::Event message);
    static Checked Decode(std::string_view bytes);

    const std::string& UniqueId() const { return *m_message.uniqueId; }
    const std::string& EventId() const { return *m_message.eventId; }
    std::string AssetBundle() const { return m_message.assetBundle.value_or(""); }
    std::string_view MinimumClientVersion() const;
    bool IsOnlineToStart() const { return m_message.onlineMode == GameServerAPI::EventOnlineMode::OnlineToStart; }
    engine::DateTime StartUtc() const { return m_startUtc; }
    engine::DateTime EndUtc() const { return m_endUtc; }
    const RequiredList<GameServerAPI::EventEffect>& Effects() const { return m_message.effects; }
    const std::string& Bytes() const { return m_bytes; }
    // The most room that it can come to take on the device: itself in the cache, and the player's progress in the save.
    std::size_t LargestSize() const;

private:
    GameServerAPI::Event m_message;
    std::string m_bytes;
    engine::DateTime m_startUtc, m_endUtc;
};

}
