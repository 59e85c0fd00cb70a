#pragma once
#include "common/PaymentMethod.h"
#include <string>

// What an entry of the store costs. It is worked out once, by StoreUtils::Quote, for the button that shows it, and then
// handed on with the purchase, so that the player pays what he was told.
struct StoreQuote {
    PaymentMethod payment = PaymentMethod::None;
    int price = 0;      // in that currency
    int cards = 0;      // to be paid as well, or instead
    std::string cardID; // whose cards
};
