#pragma once
#include "core/systems/ISystem.h"

// Offers the promotions that show only once. A system of the application.
// Stand-in: there are none.
class OneOffPromoHandler : public PlainSystem {};
