/*
 * Checks messages about live events, and wraps the valid ones in objects that can no longer be
 * changed. Decode turns bytes into a message and passes it to Check, which tests the effects
 * first, then the ids and dates, and stops at the first failure. The effects are searched for
 * invalid numbers through the field descriptions of their message types, so that check needs no
 * code for each kind of effect. LargestSize estimates from the checked message how much room the
 * event can need in the save.
 */
#include "services/server/home/EventMessage.h"
#include "common/messages/MessageCodec.h"
#include "common/messages/MessageType.h"
#include "common/messages/schema/RunEffectMessages.h"
#include "common/messages/schema/StoreEffectMessages.h"
#include "core/Engine.h"
#include "services/server/ServerIdentifiers.h"

namespace ZoltVrisk::Server {
namespace {

// Declared early because the two overloads call each other: a message contains fields, and a field
// can contain a message.
bool IsFinite(const MessageType& type, const void* message);

// Optionals and lists are unwrapped one level for each call, with the same field but the shape of
// the element. A list of optional floats thus takes three calls: list, optional, float. Values
// that are neither floats nor nested messages pass.
bool IsFinite(const MessageField& field, const Shape& shape, void* value) {
    if (shape.kind == Shape::Kind::Float) return std::isfinite(*static_cast<float*>(value));
    if (shape.kind != Shape::Kind::Optional && shape.kind != Shape::Kind::List)
        return !field.nested || IsFinite(*field.nested, value);
    for (std::size_t i = 0; i < shape.count(value); ++i)
        if (!IsFinite(field, shape.element(), shape.at(value, i))) return false;
    return true;
}

// Reserved fields are skipped before their shape is used. The cast is needed because the other
// overload takes a mutable pointer, although it only reads the value.
bool IsFinite(const MessageType& type, const void* message) {
    return std::ranges::all_of(type.GetFields(), [&](const MessageField& field) {
        return field.IsReserved() || IsFinite(field, *field.shape, const_cast<void*>(field.In(message)));
    });
}

// Returns true if a goal, price or reward is negative. Other numbers, such as weights and thresholds, may be negative.
bool HasNegativeCount(const AnyMessage& effect) {
    namespace Api = GameServerAPI;
    if (const auto* hunt = effect.As<Api::EventEffectTrackCollection>()) return hunt->numToCollect < 0;
    if (const auto* daily = effect.As<Api::EventEffectDailyCollectible>())
        return std::ranges::any_of(daily->dailyRewards, [](const auto& day) { return day && day->rewardQuantity < 0; });
    if (const auto* item = effect.As<Api::EventEffectStoreItemModifier>())
        return item->payment && std::ranges::any_of(item->payment->costs, [](int cost) { return cost < 0; });
    if (const auto* offer = effect.As<Api::EventEffectStoreCards>())
        return offer->awardAmount < 0 || (offer->paymentAndroid && offer->paymentAndroid->korvexCost < 0);
    // This is the last kind with such numbers, so any other effect gives a null pointer here and
    // the result false. One negative multiplier is enough: the smallest of 1, 1, -0.5 and 2 is
    // -0.5.
    const auto* sale = effect.As<Api::EventEffectStoreGlobalModifier>();
    return sale && std::min({sale->ringMultiplier, sale->korvexMultiplier, sale->gemMultiplier,
                             sale->playerCostsMultiplier}) < 0;
}

// The order of the checks matters. The message must exist before its type is read, and IsFinite
// must run before HasNegativeCount, because a comparison with NaN is false and would let it pass.
Result<> ValidateEventDataIntegrity(const RequiredList<GameServerAPI::EventEffect>& effects) {
    if (effects.size() > EventMessage::mostEffects) return Failure("It has too many effects");
    std::set<std::optional<std::string>> instanceIds;
    for (const auto& effect : effects) {
        if (!effect || !effect->effectMessage) return Failure("An effect is unknown or cannot be read");
        const MessageType& type = *effect->effectMessage.GetType();
        if (type.Id() != effect->effectMessageId) return Failure("An effect has the message of another kind");
        if (!IsFinite(type, effect->effectMessage.Data())) return Failure("An effect has a number that is none");
        if (HasNegativeCount(effect->effectMessage)) return Failure("An effect has a negative goal, price or reward");
        if (!ServerIdentifiers::IsUsable(effect->uniqueInstanceId.value_or("")))
            return Failure("An instance id is no text, or far too long");
        // `insert` reports false if the id is already in the set. With the ids A, B, A, the third
        // effect is refused.
        if (!instanceIds.insert(effect->uniqueInstanceId).second) return Failure("Two effects have one instance id");
    }
    return {};
}

// Returns how many bytes the id can take up in the save. A special character can take up nine bytes, because it is
// escaped three times.
std::size_t SavedLength(std::string_view id) {
    // Bytes from 128 up count as special whether `char` is signed or not: they are either negative
    // or greater than '~'.
    const auto isSpecial = [](char byte) { return byte < ' ' || byte > '~' || byte == '"' || byte == '\\'; };
    // Each byte is counted once in the size, and a special one eight times more. The three bytes
    // A"B give 3 + 8 = 11.
    return id.size() + 8 * std::ranges::count_if(id, isSpecial);
}

}

EventMessage::Checked EventMessage::Check(GameServerAPI::Event message) {
    if (const Result<> whole = ValidateEventDataIntegrity(message.effects); !whole) return Failure(whole.error());
    // Must come before the message is moved into the result below.
    Result<std::string> bytes = MessageCodec::Encode(message);
    if (!bytes) return Failure(bytes.error());
    // Reject an event without a valid unique id, because its saved progress would not be found again.
    if (message.uniqueId->empty() || !ServerIdentifiers::IsUsable(*message.uniqueId))
        return Failure("It has no unique id");
    if (!ServerIdentifiers::IsUsable(*message.eventId)) return Failure("Its event id is no text, or far too long");
    if (!ServerIdentifiers::IsUsable(*message.minimumClientVersion)) return Failure("It is for no version");

    // Copies both times, so they don't depend on the message. An end of 0 means that the event has
    // no end; it becomes the latest possible date, so that EndUtc can be compared like any other.
    const auto [eventStart, eventEnd] = *message.schedule;
    const std::optional<DateTime> start = DateTime::FromUnixSeconds(eventStart);
    const std::optional<DateTime> end =
        eventEnd == 0 ? DateTime::Max().WithKind(DateKind::Utc) : DateTime::FromUnixSeconds(eventEnd);
    if (!start || !end) return Failure("Its dates lie outside the calendar");

    // Filled in here, then returned as a pointer to const, so the users who share it can't change
    // it.
    const auto checked = std::make_shared<EventMessage>();
    checked->m_message = std::move(message);
    checked->m_bytes = *std::move(bytes);
    checked->m_startUtc = *start;
    checked->m_endUtc = *end;
    return checked;
}

// The id is copied first, because Check takes over the message and the error text still needs the
// id. The result's Bytes are the encoding made by Check, not the bytes passed in.
EventMessage::Checked EventMessage::Decode(std::string_view bytes) {
    Result<GameServerAPI::Event> message = MessageCodec::Decode<GameServerAPI::Event>(bytes);
    if (!message) return Failure(message.error());
    const std::string eventId = message->eventId.value_or("Unknown");
    const Checked checked = Check(*std::move(message));
    if (checked) return checked;
    return Failure(fmt::format("Event data integrity for event {} compromised. {}", eventId, checked.error()));
}

// For example, 1000 bytes of message, two ids with 28 plain characters together and two effects
// with ids of 10 characters give 1028 + 2 * (900 + 28 + 10) = 2904.
std::size_t EventMessage::LargestSize() const {
    constexpr std::size_t progressOfAnEffect = 900;
    const std::size_t names = SavedLength(UniqueId()) + SavedLength(EventId());
    std::size_t size = m_bytes.size() + names;
    // Add the maximum size of each effect's saved progress: a fixed part, the event's two ids (`names` is their length)
    // and the effect's id.
    for (const auto& effect : Effects()) size += progressOfAnEffect + names + SavedLength(*effect->uniqueInstanceId);
    return size;
}

// The view can point into this message, so it must not outlive it.
std::string_view EventMessage::MinimumClientVersion() const {
    return m_message.minimumClientVersion->empty() ? EventSystemIntroductionVersion : *m_message.minimumClientVersion;
}

}
