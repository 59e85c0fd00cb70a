#pragma once
#include "common/localisation/Languages.h"
#include "common/localisation/Strings.h"
#include "common/messages/Message.h"

// The texts of one language as they are packaged, sent by the server and cached.
namespace ClientDataAPI {

struct LocalisedString {
    std::optional<std::string> id; // its name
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
