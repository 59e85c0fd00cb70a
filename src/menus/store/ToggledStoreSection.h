#pragma once
#include "services/tuning/GameData.h"

// Activates or deactivates its object, a section of the store, as the tuning data says. A section that isn't in the
// tuning data is active.
class ToggledStoreSection : public Component {
protected:
    void OnCreate() override;

private:
    void Event_GameDataUpdated(const GameData& data, GameData::GameDataTypes type);

    StoreSectionIdentifier m_identifier = StoreSectionIdentifier::None;

    DESCRIBE(ToggledStoreSection, Component, m_identifier)
};
