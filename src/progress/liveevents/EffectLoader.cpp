/*
 * Builds the EventEffect objects of a live event and later brings them into line with a newer list
 * from the server. A registry, filled while static objects are constructed, maps each network
 * message id to a factory. Loading walks the server's list, makes each object through its factory
 * and initialises it fresh or from its saved record. Loading is all or nothing, while an update
 * logs an effect that can't be created and carries on. Objects that are given up get
 * AboutToBeDestroyed before they are freed.
 */
#include "progress/liveevents/EffectLoader.h"
#include "common/messages/MessageType.h"
#include "core/logging/QVOutput.h"
#include "progress/liveevents/Event.h"
#include "progress/liveevents/EventSerialisation.h"

namespace ZoltVrisk::Server {
namespace {

using NetworkEffect = GameServerAPI::EventEffect;

// All kinds of effects that are registered with REGISTER_EFFECT. The list is complete when `main` begins.
std::vector<const EffectLoader::CachedEffectData*>& AllKinds() {
    // A static inside the function is constructed on first use, so the list exists whichever
    // source file registers its effect first.
    static std::vector<const EffectLoader::CachedEffectData*> kinds;
    return kinds;
}

// An effect without a network message gets the id 0.
int MessageIdOf(const EventEffect& effect) {
    return effect.NetworkMessage() ? effect.NetworkMessage().GetType()->Id() : 0;
}

// Compares the instance id and the kind, because the server may reuse an id for an effect of another kind.
bool IsSameEffect(const NetworkEffect& listed, std::string_view instanceId, int messageId) {
    return listed.uniqueInstanceId == instanceId && listed.effectMessageId == messageId;
}

// Swallows exceptions, so that one failing effect can't stop the clean-up of the rest. It only
// notifies the effect; the owning unique_ptr frees it.
void Drop(EventEffect& effect) {
    try {
        effect.AboutToBeDestroyed();
    } catch (...) {
        LogCaught("EffectLoader");
    }
}

Result<std::unique_ptr<EventEffect>> Create(Event& parent, const EventBundleHold& bundle, const NetworkEffect& listed,
                                            const EventEffectSerialisationData* saved) {
    const EffectLoader::CachedEffectData* kind = EffectLoader::GetCachedEffectData(listed.effectMessageId);
    if (!kind)
        return Failure(fmt::format("Failed to get the cached data for client event effect with network message Id {}.",
                                   listed.effectMessageId));
    // The factory returns a bare `new` object, so take ownership before anything can throw.
    std::unique_ptr<EventEffect> effect(kind->create());
    try {
        if (!saved) effect->InitialiseNewInstance(parent, *listed.uniqueInstanceId, bundle, listed.effectMessage);
        else
            effect->InitialiseFromSaveData(parent, *listed.uniqueInstanceId, bundle, listed.effectMessage,
                                           saved->m_data, saved->m_complete);
        return effect;
    } catch (const std::exception& error) {
        // Initialisation may have stopped halfway, so the effect gets the chance to undo what it
        // has already set up.
        Drop(*effect);
        return Failure(fmt::format(
            "Failed to create an instance of effect type {} for event {} with unique Id {}. Exception is: {}.",
            kind->networkType.Name(), parent.EventId(), parent.UniqueId(), error.what()));
    }
}

// Passes new data to the effect. Returns false if the server no longer lists the effect.
bool Refresh(EventEffect& effect, const EventBundleHold& bundle, const EffectLoader::NetworkEffects& listed) {
    // The instance id alone isn't enough. If "a" was listed with message id 12 and now has 15,
    // this returns false, so UpdateEffects removes the old object and then creates one of the new
    // kind.
    const NetworkEffect* now = EffectLoader::FindNetworkEventEffectMessage(effect.InstanceId(), listed);
    if (!now || now->effectMessageId != MessageIdOf(effect)) return false;
    try {
        effect.UpdateEventEffectData(bundle, now->effectMessage);
    } catch (...) {
        LogCaught("EffectLoader");
    }
    // A failed update still counts as listed. Returning false would make UpdateEffects replace the
    // effect with a new one that has no progress.
    return true;
}

}

EffectLoader::CachedEffectData::CachedEffectData(const MessageType& networkType, EventEffect* (*create)())
    : networkType(networkType), create(create) {
    // The registry keeps this address, so the object must live as long as the registry is used.
    // REGISTER_EFFECT makes it static.
    AllKinds().push_back(this);
}

const EffectLoader::CachedEffectData* EffectLoader::GetCachedEffectData(int messageId) {
    for (const CachedEffectData* kind : AllKinds())
        if (kind->networkType.Id() == messageId) return kind;
    return nullptr;
}

Result<EffectLoader::Effects> EffectLoader::LoadNetworkEffects(Event& parent, const EventBundleHold& bundle,
                                                               const NetworkEffects& listed) {
    return LoadSavedEffects(parent, bundle, {}, listed);
}

// The server's list decides what exists. With A and B saved but B and C listed, B gets its
// progress back, C starts as new and the record of A is ignored.
Result<EffectLoader::Effects> EffectLoader::LoadSavedEffects(Event& parent, const EventBundleHold& bundle,
                                                             std::span<const EventEffectSerialisationData> saved,
                                                             const NetworkEffects& listed) {
    Effects effects;
    for (const NetworkEffect* wanted : PresentIn(listed)) {
        const auto record = std::ranges::find_if(
            saved, [&](const auto& record) { return IsSameEffect(*wanted, record.m_uid, record.m_id); });
        auto effect = Create(parent, bundle, *wanted, record == saved.end() ? nullptr : &*record);
        if (!effect) {
            // Effects made before the failure are already initialised, so notify them before
            // `effects` frees them on return.
            for (const auto& made : effects) Drop(*made);
            return Failure(fmt::format("Unable to instantiate effect for event {} with Id {}. {}", parent.EventId(),
                                       parent.UniqueId(), effect.error()));
        }
        effects.push_back(*std::move(effect));
    }
    return effects;
}

// An effect may search `effects` while it is updated or removed, so the list must never contain a null pointer.
void EffectLoader::UpdateEffects(Effects& effects, const EventBundleHold& bundle, const NetworkEffects& listed,
                                 Event& parent) {
    // The index moves on only past an effect that stays. When B is erased from A, B, C, C slides
    // to index 1 and is the next to be checked.
    for (std::size_t i = 0; i < effects.size();) {
        if (Refresh(*effects[i], bundle, listed)) {
            ++i;
            continue;
        }
        // Take the effect out and close the gap before Drop, because AboutToBeDestroyed may search
        // the list. `gone` frees the effect at the end of this pass.
        const std::unique_ptr<EventEffect> gone = std::move(effects[i]);
        effects.erase(effects.begin() + i);
        Drop(*gone);
    }
    // Additions come after removals, so an id that was reused for another kind is free again here.
    // An effect that fails is tried again at the next update, because its id is still missing.
    for (const NetworkEffect* wanted : PresentIn(listed)) {
        if (std::ranges::count(effects, *wanted->uniqueInstanceId, &EventEffect::InstanceId)) continue;
        if (auto effect = Create(parent, bundle, *wanted, nullptr)) effects.push_back(*std::move(effect));
        else QVOutput::LogError(effect.error());
    }
}

bool EffectLoader::UpdateSaveData(EventEffectSerialisationData& data, EventEffect& effect) {
    const std::string progress = effect.GetProgressToSerialise();
    const int messageId = MessageIdOf(effect);
    const bool isCompleted = effect.IsCompleted();
    // Both tuples hold references and must list their fields in the same order. Comparing them
    // finds a change, and assigning `now` to `saved` writes straight into `data`.
    const auto now = std::tie(messageId, effect.InstanceId(), progress, isCompleted);
    auto saved = std::tie(data.m_id, data.m_uid, data.m_data, data.m_complete);
    if (saved == now) return false;
    saved = now;
    return true;
}

// Skips empty entries. The result belongs to `listed`, so don't keep it longer than the list.
const NetworkEffect* EffectLoader::FindNetworkEventEffectMessage(std::string_view instanceId,
                                                                 const NetworkEffects& listed) {
    for (const auto& effect : listed)
        if (effect && effect->uniqueInstanceId == instanceId) return &*effect;
    return nullptr;
}

}
