#pragma once
#include "common/messages/schema/EventMessages.h"
#include "engine/base/Result.h"
#include "engine/text/Date.h"

namespace ZoltVrisk::Server {

// A checked message from the server about one live event: nothing required is missing, and all dates and numbers are
// valid. Shared by the event and the event manager's list.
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
    // Maximum size in bytes on the device, including the player's progress in the event.
    std::size_t LargestSize() const;

private:
    GameServerAPI::Event m_message;
    std::string m_bytes;
    engine::DateTime m_startUtc, m_endUtc;
};

}
