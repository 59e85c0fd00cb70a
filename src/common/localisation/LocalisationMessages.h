#pragma once
#include "common/localisation/Languages.h"
#include "common/localisation/Strings.h"
#include "common/messages/Message.h"

// Data structures for the texts of one language. Used in the game's text files and in replies of the game server.
namespace ClientDataAPI {

struct LocalisedString {
    std::optional<std::string> id; // name of the text, such as "BUTTON_PLAY"
    std::optional<std::string> content;
    int numArgs = 0;
    static const MessageType s_type;
};

struct StringTable {
    Languages language{};
    MessageList<LocalisedString> strings;
    std::optional<std::string> hash;
    static const MessageType s_type;
};

struct SupportedLanguage {
    Languages language{};
    Strings localisedName{};
    bool isRTL = false;
    static const MessageType s_type;
};

struct LocalisationDefinitions {
    MessageList<SupportedLanguage> supportedLanguages;
    std::optional<StringTable> stringTable;
    static const MessageType s_type;
};

}
