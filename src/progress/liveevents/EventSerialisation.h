#pragma once
#include "common/messages/Enumerations.h"
#include "core/Engine.h"
#include "engine/text/Date.h"

// What the save holds of one event. The names of the fields are the keys of its JSON.
namespace ZoltVrisk::Server {

struct EventEffectSerialisationData {
    int m_id = 0; // of its kind's message
    std::string m_uid, m_data;
    bool m_complete = false;

    DESCRIBE(EventEffectSerialisationData, void, m_id, m_uid, m_data, m_complete)
};

struct EventSerialisation {
    // Also from the form of older versions. None for a text that is no record.
    static std::optional<EventSerialisation> Read(std::string_view json);
    bool SetStatus(GameServerAPI::EventStatus status, DateTime lastChange); // true if that changes it
    std::string_view MinimumRequiredClientVersion() const;

    GameServerAPI::EventStatus m_status{};
    std::vector<EventEffectSerialisationData> m_serialised;
    std::string m_lastStatusChangeUtc, m_minimumRequiredClientVersion;
    std::vector<std::string> m_effects; // where older versions kept the effects

    DESCRIBE(EventSerialisation, void, m_status, m_serialised, m_lastStatusChangeUtc, m_minimumRequiredClientVersion,
             m_effects)
};

}
