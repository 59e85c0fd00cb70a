#pragma once
#include "common/messages/Enumerations.h"
#include "core/Engine.h"

class ActiveProperties;
class ConditionalHandler;

// What one handler has counted. The names of the fields are the keys of its JSON.
struct ConditionalHandlerSaveData {
    struct ConditionalSaveData {
        GameServerAPI::ConditionalHandlerOptions m_conditionalOption{};
        std::string m_saveData;

        DESCRIBE(ConditionalSaveData, void, m_conditionalOption, m_saveData)
    };

    std::string m_id;
    std::vector<ConditionalSaveData> m_conditionals;
    std::int64_t m_inactiveTimeStamp = 0; // when it was last seen without a handler, in ms since the year 1
    int m_inactiveDays = 0;

    DESCRIBE(ConditionalHandlerSaveData, void, m_id, m_conditionals, m_inactiveTimeStamp, m_inactiveDays)
};

// Keeps the progress of all ConditionalHandlers in the save, by their identifiers. What no handler has used on three
// days of play is forgotten. One for the world: Shared<ConditionalSerialisation>().
class ConditionalSerialisation : public Tracked {
public:
    static constexpr std::string_view PropertyStoreKeyHandlerCount = "ConditionalHandlerCount";
    static constexpr int ConditionalHandlerMissingMaxDays = 3;

    ConditionalSerialisation();

    // The handler takes up the saved progress at once, and again after every load.
    void RegisterConditionalHandler(ConditionalHandler& handler);
    void UnregisterConditionalHandler(ConditionalHandler& handler);

private:
    struct Entry {
        void SerialiseConditionalHandler();
        void SerialiseInactiveData(std::int64_t now);

        ConditionalHandler* handler = nullptr; // it signs off
        ConditionalHandlerSaveData saveData;
        std::string json; // empty while there is nothing to save
    };

    Entry& GetConditionalHandlerData(const std::string& identifier);
    void Event_OnGameDataLoaded(const ActiveProperties& save);
    void Event_OnGameDataSaveRequest();

    std::vector<Entry> m_entries; // in the order of creation
};
