#include "localisation/Languages.h"
#include "server/Enumerations.h"

std::string EnumExtentions::GetString(Languages language) { return GameServerAPI::EnumExtentions::GetString(language); }
