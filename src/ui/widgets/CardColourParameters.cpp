#include "ui/widgets/CardColourParameters.h"

REGISTER_TYPE(CardColourParameters);
