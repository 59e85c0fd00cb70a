#pragma once
#include <initializer_list>
#include <span>

#include "services/analytics/events/EventField.h"
#include "services/analytics/library/IAnalyticsEvent.h"

struct EventRow;

// An event of the game in the envelope that all of them share:
//   {"eventName":..., "eventDetail":{its own fields}, "session":{...}, "deviceInfo":{...}}
// They are pooled, and keep the room of their texts.
class Payload final : public IAnalyticsEvent {
public:
    // Reads all that is not late. The values are those of the row's given fields, in their order; it throws if they
    // don't fit.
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
    std::string m_values, m_lateValues; // as JSON, one a line, in the order of the fields
};
