/*
 * Ties the members of the localisation structures to field numbers and names, with one static
 * MessageType for each structure. LocalisationDefinitions contains the other structures, directly
 * or through its StringTable. Required fields are optionals or lists, while the others have a
 * plain default value.
 */
#include "common/localisation/LocalisationMessages.h"
#include "common/messages/MessageType.h"

namespace ClientDataAPI {

using enum MessageField::Rule;

// clang-format off: one line for each field
const MessageType LocalisedString::s_type(0x9AA1F645, MessageFields<LocalisedString>{
    {1, "Id", &LocalisedString::id, required},
    {2, "Content", &LocalisedString::content, required},
    {3, "NumArgs", &LocalisedString::numArgs},
});

const MessageType StringTable::s_type(0x08BFF61D, MessageFields<StringTable>{
    {1, "Language", &StringTable::language},
    {2, "Strings", &StringTable::strings, required},
    {3, "Hash", &StringTable::hash, required},
});

// The numbers start at 0 here, but at 1 in the other types.
const MessageType SupportedLanguage::s_type(0x9EB27E06, MessageFields<SupportedLanguage>{
    {0, "Language", &SupportedLanguage::language},
    {1, "LocalisedName", &SupportedLanguage::localisedName},
    {2, "IsRTL", &SupportedLanguage::isRTL},
});

const MessageType LocalisationDefinitions::s_type(0x3C093300, MessageFields<LocalisationDefinitions>{
    {1, "SupportedLanguages", &LocalisationDefinitions::supportedLanguages, required},
    {2, "StringTable", &LocalisationDefinitions::stringTable, required},
});
// clang-format on

}
