#pragma once
#include "core/Engine.h"

// Names the store's entry that an object of a screen stands for.
class MakePurchaseProperties : public Component {
public:
    const std::string& OfferID() const { return m_storeOfferID; }

private:
    std::string m_storeOfferID; // authored

    DESCRIBE(MakePurchaseProperties, Component, m_storeOfferID, OfferID)
};
