/*
 * Fills server messages from authored data by following the descriptions of their fields.
 * LoadMessage matches the written keys with the fields of a type, and LoadValue stores one value
 * according to its shape; the two call each other for nested messages. Entries and effects take
 * another path through LoadNamedMessage, which picks the type by its written name and then returns
 * to LoadMessage. Mistakes are collected in the job and loading goes on with the next item.
 */
#include "content/configuration/MessageLoading.h"
#include "common/messages/MessageType.h"
#include "common/messages/schema/CharacterMessages.h"
#include "common/messages/schema/GameDataMessages.h"
#include "progress/liveevents/EffectLoader.h"
#include <algorithm>
#include <set>

namespace content {
namespace {

using GameServerAPI::GameDataEntry;

// Only the first letter changes, so a field FirstDay is written as firstDay. The name must not be
// empty.
std::string AuthoredName(const MessageField& field) {
    std::string name(field.name);
    name[0] = char(std::tolower(name[0]));
    return name;
}

// `value` points to the raw memory of the field, and `shape` tells what lies there. Optionals and
// lists unwrap one layer and recurse with the element's shape, so a list of nested messages needs
// no case of its own.
void LoadValue(const MessageField& field, const Shape& shape, void* value, const Authored& data, Job& job) {
    if (shape.kind == Shape::Kind::Optional) {
        // The optional must hold an element before its address is taken and filled.
        shape.reset(value, 1);
        LoadValue(field, shape.element(), shape.at(value, 0), data, job);
    } else if (shape.kind == Shape::Kind::List) {
        // A key without a value gives an empty list.
        if (!data.IsList() && !data.IsEmpty())
            return job.Mistake(data, fmt::format("{} is a list", AuthoredName(field)));
        shape.reset(value, data.items.size());
        for (std::size_t i = 0; i < data.items.size(); ++i)
            LoadValue(field, shape.element(), shape.at(value, i), data.items[i], job);
    } else if (field.nested) {
        LoadMessage(*field.nested, value, data, job);
    } else if (shape.size == 1) {
        // Values of one byte are flags here. They go through a real bool, so that the stored byte
        // is exactly 0 or 1.
        bool flag = false;
        job.Load(flag, data);
        *static_cast<std::uint8_t*>(value) = flag;
    } else {
        job.Load(value, shape, data);
    }
}

// Checks that each character's rarity has settings. Otherwise, the game would leave the character out.
void CheckRarities(const GameServerAPI::GameDataCharacters& message, const Authored& data, Job& job) {
    // All settings are gathered before the first character is looked up, so their order in the
    // data doesn't matter.
    std::set<CharacterCardRarity> settled;
    for (const auto* settings : PresentIn(message.defaultRaritySettings)) settled.insert(settings->rarity);
    for (const auto* character : PresentIn(message.characters))
        if (!settled.contains(character->cardRarity))
            job.Mistake(data, fmt::format("the rarity of \"{}\" has no record in defaultRaritySettings",
                                          character->uniqueId.value_or("")));
}

// Loads a message that is written as `MessageName: { fields }`. `fits` decides which messages are allowed.
AnyMessage LoadNamedMessage(const Authored& data, bool (*fits)(const MessageType&), Job& job) {
    if (!data.IsMap() || data.items.size() != 1) {
        job.Mistake(data, "an entry is one message: `- GameDataBosses: { ... }`");
        return {};
    }
    const Authored& written = data.items.front();
    // Collects the names that were allowed but didn't match, so that the report about an unknown
    // name can list them.
    std::vector<std::string_view> known;
    for (const MessageType* type : MessageType::All()) {
        if (!fits(*type)) continue;
        known.push_back(type->Name());
        if (type->Name() != written.name) continue;
        const std::shared_ptr<void> message = type->CreateInstance();
        LoadMessage(*type, message.get(), written, job);
        return {*type, message};
    }
    job.Unknown(written, "message", written.name, known);
    return {};
}

void LoadEntry(GameDataEntry& entry, const Authored& data, Job& job) {
    const AnyMessage message = LoadNamedMessage(data, [](const MessageType&) { return true; }, job);
    if (message) entry = {message.GetType()->Id(), message};
    // The characters are only there if LoadNamedMessage accepted the data, which means that it has
    // exactly one item and front() is valid.
    if (const auto* characters = message.As<GameServerAPI::GameDataCharacters>())
        CheckRarities(*characters, data.items.front(), job);
}

// True if a live event can have this message as an effect. The message must support JSON, because the server sends live
// events as JSON.
bool IsEffect(const MessageType& type) {
    return type.Has(MessageType::readsJson) && ZoltVrisk::Server::EffectLoader::GetCachedEffectData(type.Id());
}

void LoadEffect(GameServerAPI::EventEffect& effect, const Authored& data, Job& job) {
    if (const AnyMessage message = LoadNamedMessage(data, &IsEffect, job)) effect = {message.GetType()->Id(), message};
}

void TellUnknownField(const MessageType& type, const Authored& item, Job& job) {
    // The views handed to Unknown point into these strings, so the vector has to live until that
    // call is over.
    std::vector<std::string> names;
    for (const MessageField& field : type.GetFields())
        if (!field.IsReserved()) names.push_back(AuthoredName(field));
    job.Unknown(item, fmt::format("field of {}", type.Name()), item.name,
                std::vector<std::string_view>(names.begin(), names.end()));
}

}

void LoadMessage(const MessageType& type, void* message, const Authored& data, Job& job) {
    // These two types are told apart first, because their data names a message where other types
    // have fields.
    if (&type == &GameDataEntry::s_type) return LoadEntry(*static_cast<GameDataEntry*>(message), data, job);
    if (&type == &GameServerAPI::EventEffect::s_type)
        return LoadEffect(*static_cast<GameServerAPI::EventEffect*>(message), data, job);
    if (!data.IsMap() && !data.IsEmpty()) return job.Mistake(data, fmt::format("{} is a map of fields", type.Name()));
    // Remembers which fields were written, for the search for missing ones below. An unknown key
    // adds a null pointer, which equals no field.
    std::set<const MessageField*> written;
    for (const Authored& item : data.items) {
        const MessageField* field = type.FindField(item.name);
        if (!field) TellUnknownField(type, item, job);
        else if (field->Is(MessageField::neverWritten))
            job.Mistake(item, fmt::format("{} is no longer used", item.name));
        else LoadValue(*field, *field->shape, field->In(message), item, job);
        // A field counts as written even if its value was wrong, so it isn't also reported as
        // missing.
        written.insert(field);
    }
    for (const MessageField& field : type.GetFields())
        if (field.Is(MessageField::required) && !written.contains(&field))
            job.Mistake(data, fmt::format("{} needs the field {}", type.Name(), AuthoredName(field)));
}

}
