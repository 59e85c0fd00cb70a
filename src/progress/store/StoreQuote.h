#pragma once
#include "common/PaymentMethod.h"
#include <string>

// What a store entry costs now. StoreUtils::Quote creates it, both for the button that shows the price and for the
// purchase.
struct StoreQuote {
    PaymentMethod payment = PaymentMethod::None;
    int price = 0;      // in the currency `payment`
    int cards = 0;      // number of character cards to pay; an upgrade can cost both cards and currency
    std::string cardID; // id of the character whose cards are the price
};
