#include "services/server/cloudsave/SaveState.h"
#include "common/messages/NetworkBuffer.h"
#include "common/saves/SaveText.h"
#include "engine/io/Crypto.h"

namespace {

Result<std::string> ReadText(std::string_view bytes) try {
    return NetworkBuffer(bytes).ReadString();
} catch (const std::out_of_range&) {
    return Failure("it is shorter than it says");
}

}

std::string SaveState::Encode(std::string_view saveText) {
    std::string bytes(NetworkBuffer::StringLength(saveText) + 1, '\0');
    NetworkBuffer::ForWriting(bytes).WriteString(saveText);
    return Crypto::ToBase64(bytes);
}

Result<PropertyList> SaveState::Decode(std::string_view state) {
    const Result<std::string> bytes = Crypto::FromBase64(state);
    if (!bytes) return Failure(bytes.error());
    const Result<std::string> text = ReadText(*bytes);
    if (!text) return Failure(text.error());
    return SaveText::ParseWhole(*text);
}
