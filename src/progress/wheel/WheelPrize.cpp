/*
 * Scales the amount that a store entry awards by the prize's multiplier.
 */
#include "progress/wheel/WheelPrize.h"
#include "progress/store/StoreUtils.h"

int WheelPrize::Quantity() const { return multiplier * StoreUtils::GetAwardedQuantity(*entry); }
