#pragma once
#include "core/Engine.h"

// Offers to buy missing gems with star rings.
// Stand-in: it has no page, and only keeps the offer; whoever answers it calls `completion`.
class Dialog_ConversionPurchase {
public:
    struct Offer {
        int gems = 0;
        Callback<void(bool)> completion;
        std::string reason;
    };
    static void SetGemsToConvert(int gems, Callback<void(bool)> completion, std::string_view reason) {
        Shared<Offer>() = {gems, completion, std::string(reason)};
    }
};
