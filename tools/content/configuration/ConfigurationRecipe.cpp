#include "common/messages/CharacterMessages.h"
#include "common/messages/GameDataMessages.h"
#include "common/messages/MessageCodec.h"
#include "common/messages/MessageType.h"
#include "content/Recipe.h"
#include <algorithm>
#include <set>

// `configuration:` is the game's tuning, written as the message that a server would send.
namespace content {
namespace {

using GameServerAPI::GameDataEntry;

void LoadMessage(const MessageType& type, void* message, const Authored& data, Job& job);

std::string AuthoredName(const MessageField& field) {
    std::string name(field.name);
    name[0] = char(std::tolower(name[0]));
    return name;
}

void LoadValue(const MessageField& field, const Shape& shape, void* value, const Authored& data, Job& job) {
    if (shape.kind == Shape::Kind::Optional) {
        shape.reset(value, 1);
        LoadValue(field, shape.element(), shape.at(value, 0), data, job);
    } else if (shape.kind == Shape::Kind::List) {
        if (!data.IsList() && !data.IsEmpty())
            return job.Mistake(data, fmt::format("{} is a list", AuthoredName(field)));
        shape.reset(value, data.items.size());
        for (std::size_t i = 0; i < data.items.size(); ++i)
            LoadValue(field, shape.element(), shape.at(value, i), data.items[i], job);
    } else if (field.nested) {
        LoadMessage(*field.nested, value, data, job);
    } else if (shape.size == 1) {
        bool flag = false;
        job.Load(flag, data);
        *static_cast<std::uint8_t*>(value) = flag;
    } else {
        job.Load(value, shape, data);
    }
}

// The game would leave such a character out.
void CheckRarities(const GameServerAPI::GameDataCharacters& message, const Authored& data, Job& job) {
    std::set<CharacterCardRarity> settled;
    for (const auto* settings : PresentIn(message.defaultRaritySettings)) settled.insert(settings->rarity);
    for (const auto* character : PresentIn(message.characters))
        if (!settled.contains(character->cardRarity))
            job.Mistake(data, fmt::format("the rarity of \"{}\" has no record in defaultRaritySettings",
                                          character->uniqueId.value_or("")));
}

// An entry is written `MessageName: { fields }`, and its id follows from that.
void LoadEntry(GameDataEntry& entry, const Authored& data, Job& job) {
    if (!data.IsMap() || data.items.size() != 1)
        return job.Mistake(data, "an entry is one message: `- GameDataBosses: { ... }`");
    const Authored& written = data.items.front();
    const auto found = std::ranges::find(MessageType::All(), written.name, &MessageType::Name);
    if (found == MessageType::All().end()) {
        std::vector<std::string_view> known;
        for (const MessageType* type : MessageType::All()) known.push_back(type->Name());
        return job.Unknown(written, "message", written.name, known);
    }
    const MessageType& type = **found;
    const std::shared_ptr<void> message = type.CreateInstance();
    LoadMessage(type, message.get(), written, job);
    entry = {type.Id(), AnyMessage(type, message)};
    if (const auto* characters = entry.messageInstance.As<GameServerAPI::GameDataCharacters>())
        CheckRarities(*characters, written, job);
}

void TellUnknownField(const MessageType& type, const Authored& item, Job& job) {
    std::vector<std::string> names;
    for (const MessageField& field : type.GetFields())
        if (!field.IsReserved()) names.push_back(AuthoredName(field));
    job.Unknown(item, fmt::format("field of {}", type.Name()), item.name,
                std::vector<std::string_view>(names.begin(), names.end()));
}

void LoadMessage(const MessageType& type, void* message, const Authored& data, Job& job) {
    if (&type == &GameDataEntry::s_type) return LoadEntry(*static_cast<GameDataEntry*>(message), data, job);
    if (!data.IsMap() && !data.IsEmpty()) return job.Mistake(data, fmt::format("{} is a map of fields", type.Name()));
    std::set<const MessageField*> written;
    for (const Authored& item : data.items) {
        const MessageField* field = type.FindField(item.name);
        if (!field) TellUnknownField(type, item, job);
        else if (field->Is(MessageField::neverWritten))
            job.Mistake(item, fmt::format("{} is no longer used", item.name));
        else LoadValue(*field, *field->shape, field->In(message), item, job);
        written.insert(field);
    }
    for (const MessageField& field : type.GetFields())
        if (field.Is(MessageField::required) && !written.contains(&field))
            job.Mistake(data, fmt::format("{} needs the field {}", type.Name(), AuthoredName(field)));
}

void MakeConfiguration(Job& job) {
    GameServerAPI::GameData configuration;
    LoadMessage(GameServerAPI::GameData::s_type, &configuration, job.Source(), job);
    if (!job.Mistakes().empty()) return;
    job.AddAsset(job.Name(), "TextAsset",
                 Authored::Map({Field("m_bytes", MessageCodec::Encode(configuration).value())}));
}

const Recipe configuration("configuration", &MakeConfiguration);

}
}
