#pragma once
#include "services/tuning/GameData.h"

// Switches its object, a section of the store, as the tuning says. One that the tuning does not name is on.
class ToggledStoreSection : public Component {
protected:
    void OnCreate() override;

private:
    void Event_GameDataUpdated(const GameData& data, GameData::GameDataTypes type);

    StoreSectionIdentifier m_identifier = StoreSectionIdentifier::None; // authored

    DESCRIBE(ToggledStoreSection, Component, m_identifier)
};
