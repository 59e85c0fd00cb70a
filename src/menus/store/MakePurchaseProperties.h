#pragma once
#include "core/Engine.h"

// Holds the id of the store entry that an object on a screen represents.
class MakePurchaseProperties : public Component {
public:
    const std::string& OfferID() const { return m_storeOfferID; }

private:
    std::string m_storeOfferID;

    DESCRIBE(MakePurchaseProperties, Component, m_storeOfferID, OfferID)
};
