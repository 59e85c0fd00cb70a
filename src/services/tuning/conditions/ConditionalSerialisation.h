#pragma once
#include "common/messages/schema/ConditionMessages.h"
#include "core/Engine.h"

class ActiveProperties;
class ConditionalHandler;

// Saved counters of the conditions of one ConditionalHandler. The fields are named like the JSON keys.
struct ConditionalHandlerSaveData {
    struct ConditionalSaveData {
        GameServerAPI::ConditionalHandlerOptions m_conditionalOption{};
        std::string m_saveData;

        DESCRIBE(ConditionalSaveData, void, m_conditionalOption, m_saveData)
    };

    std::string m_id;
    std::vector<ConditionalSaveData> m_conditionals;
    std::int64_t m_inactiveTimeStamp = 0; // last update of m_inactiveDays, in ms since the year 1
    // Number of days on which the game was played, but no ConditionalHandler used this data. After 3 such days, the
    // data is deleted.
    int m_inactiveDays = 0;

    DESCRIBE(ConditionalHandlerSaveData, void, m_id, m_conditionals, m_inactiveTimeStamp, m_inactiveDays)
};

// Stores the counters of all ConditionalHandlers in the save. Counters that no handler uses are deleted after three
// days on which the game was played.
class ConditionalSerialisation : public Tracked {
public:
    static constexpr std::string_view PropertyStoreKeyHandlerCount = "ConditionalHandlerCount";
    static constexpr int ConditionalHandlerMissingMaxDays = 3;

    ConditionalSerialisation();

    // Gives the handler its saved counters, now and after every load of the save.
    void RegisterConditionalHandler(ConditionalHandler& handler);
    void UnregisterConditionalHandler(ConditionalHandler& handler);

private:
    struct Entry {
        void SerialiseConditionalHandler();
        void SerialiseInactiveData(std::int64_t now);

        ConditionalHandler* handler = nullptr; // the handler that is using `saveData` now, or null
        ConditionalHandlerSaveData saveData;
        std::string json; // empty while there is nothing to save
    };

    Entry& GetConditionalHandlerData(const std::string& identifier);
    void Event_OnGameDataLoaded(const ActiveProperties& save);
    void Event_OnGameDataSaveRequest();

    std::vector<Entry> m_entries; // in the order of creation
};
