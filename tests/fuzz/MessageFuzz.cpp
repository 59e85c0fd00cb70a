/*
 * Feeds one input to the decoder of each message type, in binary and in JSON form, and passes it
 * on as texts and as game data.
 */
#include "common/localisation/StringTable.h"
#include "common/messages/MessageCodec.h"
#include "common/messages/MessageJson.h"
#include "common/messages/MessageType.h"
#include "common/messages/schema/GameDataMessages.h"
#include "core/json/JSONSerializer.h"
#include "fuzz/Fuzz.h"
#include "services/tuning/GameData.h"
#include <cstdlib>

namespace {

// Reports a safe point at any time, so that the update does not depend on the state of a game.
struct EagerGameData : GameData {
    bool IsSafePointToUpdateProperties() const override { return true; }
};

// Requires that a message which was written and read back is written with the same bytes again.
void RequireStableBytes(const MessageType& type, const void* message) {
    // The input itself is not compared, since different bytes may decode to equal messages. Only
    // what the codec has written must be stable.
    const Result<std::string> bytes = MessageCodec::Encode(type, message);
    if (bytes && MessageCodec::Encode(type, MessageCodec::Decode(type, *bytes).value().Data()).value() != *bytes)
        std::abort();
}

}

FUZZ_TARGET(messages) {
    for (const MessageType* type : MessageType::All())
        if (const Result<AnyMessage> message = MessageCodec::Decode(*type, input))
            RequireStableBytes(*type, message->Data());

    // The next statement needs an instance, and a new World may have none.
    if (StringTable::IsNull()) Object::Make("Texts").Add<StringTable>();
    StringTable::Instance()->UpdateLocalisationDefinition(input);
    if (auto configuration = MessageCodec::Decode<GameServerAPI::GameData>(input);
        configuration && configuration->entries)
        Shared<EagerGameData>().UpdateServerGameData(*std::move(configuration));
}

FUZZ_TARGET(messages_json) {
    const auto object = Quovell::JSONSerializer::DecodeObject(input);
    if (!object) return;
    for (const MessageType* type : MessageType::All()) {
        const std::shared_ptr<void> message = type->CreateInstance();
        // The JSON is dropped: encoding only has to end normally for a message that was read.
        if (MessageJson::JsonInto(*type, message.get(), *object)) (void)MessageJson::EncodeJson(*type, message.get());
    }
}
