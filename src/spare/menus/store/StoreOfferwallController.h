#pragma once
#include "common/messages/Enumerations.h"
#include "core/Engine.h"

// Keeps the store's section for an offerwall hidden.
class StoreOfferwallController : public Component {
protected:
    void OnCreate() override { m_offerwallStoreSection->SetActive(false); }

private:
    // Authored
    Ref<Object> m_offerwallStoreSection;
    GameServerAPI::OfferwallPlacementLocation m_placementLocation =
        GameServerAPI::OfferwallPlacementLocation::StoreSection;

    DESCRIBE(StoreOfferwallController, Component, m_offerwallStoreSection, m_placementLocation)
};
