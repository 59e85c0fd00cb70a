/*
 * Forwards to GameServerAPI::EnumExtentions, so that both namespaces give a language the same
 * name.
 */
#include "common/localisation/Languages.h"
#include "common/messages/EnumExtentions.h"

std::string EnumExtentions::GetString(Languages language) { return GameServerAPI::EnumExtentions::GetString(language); }
