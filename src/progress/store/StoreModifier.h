#pragma once
#include "progress/liveevents/Event.h"

// Applies the sales and offers of live events to the catalogue. Each pass puts every entry back to its defaults and
// applies what is in force now, so a modifier that has ended leaves no trace. Lives in the global scene.
class StoreModifier : public Component {
public:
    void ModifyStockList() const;

protected:
    void OnStart() override;

private:
    // Also tells all who show a price.
    void ChangePrices() const;
    void Event_EventAction(const Event& event, Event::EventActions action);

    bool m_needed = false; // an event has had a modifier

    DESCRIBE(StoreModifier, Component)
};
