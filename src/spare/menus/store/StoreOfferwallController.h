/*
 * Deactivates one assigned object when the component is created. No code here activates it again,
 * so another component that does so would not be overruled.
 */
#pragma once
#include "common/messages/OfferwallLocation.h"
#include "core/Engine.h"

// Keeps the offerwall section of the store hidden.
class StoreOfferwallController : public Component {
protected:
    void OnCreate() override { m_offerwallStoreSection->SetActive(false); }

private:
    Ref<Object> m_offerwallStoreSection;
    GameServerAPI::OfferwallPlacementLocation m_placementLocation =
        GameServerAPI::OfferwallPlacementLocation::StoreSection;

    DESCRIBE(StoreOfferwallController, Component, m_offerwallStoreSection, m_placementLocation)
};
