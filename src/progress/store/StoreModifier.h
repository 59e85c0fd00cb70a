#pragma once
#include "progress/liveevents/Event.h"

// Applies the sales of live events to the store, after restoring the defaults of all entries. Lives in the global
// scene.
class StoreModifier : public Component {
public:
    void ModifyStockList() const;

protected:
    void OnStart() override;

private:
    // Applies all sales of live events to the store again, and refreshes all screens that show prices.
    void ChangePrices() const;
    void Event_EventAction(const Event& event, Event::EventActions action);

    bool m_needed = false; // false: no live event has changed the store yet, so ModifyStockList does nothing

    DESCRIBE(StoreModifier, Component)
};
