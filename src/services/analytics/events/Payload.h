#pragma once
#include "services/analytics/events/EventField.h"
#include "services/analytics/library/IAnalyticsEvent.h"
#include <initializer_list>
#include <span>

struct EventRow;

// An analytics event, together with the data that all events contain:
//   {"eventName":..., "eventDetail":{its own fields}, "session":{...}, "deviceInfo":{...}}
// Payload objects are reused, to avoid memory allocations.
class Payload final : public IAnalyticsEvent {
public:
    // Creates an analytics event. `given` contains the values of the fields without a `read` function, in order. Throws
    // if a value is missing or has the wrong type.
    static AnalyticsEventPtr Create(const EventRow& row, std::initializer_list<EventField::Value> given);

    bool IsLateDataReady() const override;
    void SetLateData() override;
    void CreateData(std::string& json) const override;
    void ReleaseEvent() override;

private:
    struct Block {
        std::string_view key;
        std::span<const EventField> fields;
    };
    std::array<Block, 3> Blocks() const;
    void Initialise(std::span<const EventField::Value> given);

    const EventRow* m_row = nullptr;
    // Values of the event's fields as JSON, one per line. m_lateValues is for fields whose value may be unknown when
    // the event is created.
    std::string m_values, m_lateValues;
};
