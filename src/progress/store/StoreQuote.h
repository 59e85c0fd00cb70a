#pragma once
#include "common/PaymentMethod.h"
#include <string>

// What a store entry costs. StoreUtils::Quote creates it for the button that shows the price, and the purchase uses the
// same quote. So the player pays what the button says.
struct StoreQuote {
    PaymentMethod payment = PaymentMethod::None;
    int price = 0;      // in the currency `payment`
    int cards = 0;      // number of character cards to pay; an upgrade can cost both cards and currency
    std::string cardID; // id of the character whose cards are the price
};
