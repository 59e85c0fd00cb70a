#pragma once
#include "common/messages/EventStatus.h"
#include "core/Engine.h"
#include "engine/text/Date.h"

namespace ZoltVrisk::Server {

// The saved progress of one EventEffect. The names of the fields are JSON keys.
struct EventEffectSerialisationData {
    int m_id = 0; // identifies the class of the effect, such as EventEffectTrackCards
    std::string m_uid, m_data;
    bool m_complete = false;

    DESCRIBE(EventEffectSerialisationData, void, m_id, m_uid, m_data, m_complete)
};

// A live event as it is stored in the player's save. The names of the fields are JSON keys.
struct EventSerialisation {
    // Reads a saved event, including the format of older versions of the game. Returns nullopt if the text is invalid.
    static std::optional<EventSerialisation> Read(std::string_view json);
    // Returns true if this changes the record.
    bool SetStatus(GameServerAPI::EventStatus status, DateTime lastChange);
    std::string_view MinimumRequiredClientVersion() const;

    GameServerAPI::EventStatus m_status{};
    std::vector<EventEffectSerialisationData> m_serialised;
    std::string m_lastStatusChangeUtc, m_minimumRequiredClientVersion;
    std::vector<std::string> m_effects; // the event's effects in the format of older saves

    DESCRIBE(EventSerialisation, void, m_status, m_serialised, m_lastStatusChangeUtc, m_minimumRequiredClientVersion,
             m_effects)
};

}
