#pragma once
#include "common/messages/schema/EventMessages.h"
#include "progress/liveevents/EventEffect.h"

namespace ZoltVrisk::Server {

struct EventEffectSerialisationData;

// Creates the EventEffect objects of a live event from the server's message, and updates them when the message changes.
class EffectLoader {
public:
    using Effects = std::vector<std::unique_ptr<EventEffect>>;
    using NetworkEffects = RequiredList<GameServerAPI::EventEffect>;

    // Describes one subclass of EventEffect. Each subclass registers itself in its source file:
    // REGISTER_EFFECT(EventEffectTrackCards);
    struct CachedEffectData {
        template <class Kind>
        explicit CachedEffectData(std::type_identity<Kind>)
            : CachedEffectData(Kind::Message::s_type, []() -> EventEffect* { return new Kind; }) {}
        CachedEffectData(const MessageType& networkType, EventEffect* (*create)());

        const MessageType& networkType;
        EventEffect* (*create)();
    };
    static const CachedEffectData* GetCachedEffectData(int messageId);

    // Creates the EventEffect objects of a new live event. Returns an error if any of them can't be created.
    static Result<Effects> LoadNetworkEffects(Event& parent, const EventBundleHold& bundle,
                                              const NetworkEffects& listed);
    // Creates the EventEffect objects of a saved live event, and restores their progress. Returns an error if any of
    // them can't be created.
    static Result<Effects> LoadSavedEffects(Event& parent, const EventBundleHold& bundle,
                                            std::span<const EventEffectSerialisationData> saved,
                                            const NetworkEffects& listed);
    // Creates, updates and removes EventEffect objects until `effects` matches `listed`, the server's list. If an
    // EventEffect can't be created, logs an error and leaves it out.
    static void UpdateEffects(Effects& effects, const EventBundleHold& bundle, const NetworkEffects& listed,
                              Event& parent);
    // Writes the effect's state to `data`. Returns true if that changes `data`.
    static bool UpdateSaveData(EventEffectSerialisationData& data, EventEffect& effect);
    static const GameServerAPI::EventEffect* FindNetworkEventEffectMessage(std::string_view instanceId,
                                                                           const NetworkEffects& listed);
};

}

#define REGISTER_EFFECT(Kind)                                                                                          \
    static const ::ZoltVrisk::Server::EffectLoader::CachedEffectData registered##Kind { std::type_identity<Kind>() }
