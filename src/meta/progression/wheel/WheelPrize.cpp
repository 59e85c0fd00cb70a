#include "meta/progression/wheel/WheelPrize.h"
#include "meta/store/StoreUtils.h"

int WheelPrize::Quantity() const { return multiplier * StoreUtils::GetAwardedQuantity(*entry); }
