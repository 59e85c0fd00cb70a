#include "common/localisation/Languages.h"
#include "common/messages/Enumerations.h"

std::string EnumExtentions::GetString(Languages language) { return GameServerAPI::EnumExtentions::GetString(language); }
