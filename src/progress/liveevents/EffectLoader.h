#pragma once
#include "common/messages/schema/EventMessages.h"
#include "progress/liveevents/EventEffect.h"

namespace ZoltVrisk::Server {

struct EventEffectSerialisationData;

// Makes the effects of an event from its message, and keeps them in line with it. An effect stays the same for as long
// as its instance id and its kind do.
class EffectLoader {
public:
    using Effects = std::vector<std::unique_ptr<EventEffect>>;
    using NetworkEffects = RequiredList<GameServerAPI::EventEffect>;

    // One kind of effect. It is a variable of the kind's source file: REGISTER_EFFECT(EventEffectTrackCards);
    struct CachedEffectData {
        template <class Kind>
        explicit CachedEffectData(std::type_identity<Kind>)
            : CachedEffectData(Kind::Message::s_type, []() -> EventEffect* { return new Kind; }) {}
        CachedEffectData(const MessageType& networkType, EventEffect* (*create)());

        const MessageType& networkType;
        EventEffect* (*create)();
    };
    static const CachedEffectData* GetCachedEffectData(int messageId);

    // These two fail as a whole if one effect cannot be made. What the save lacks is new; what only it has is dropped.
    static Result<Effects> LoadNetworkEffects(Event& parent, const EventBundleHold& bundle,
                                              const NetworkEffects& listed);
    static Result<Effects> LoadSavedEffects(Event& parent, const EventBundleHold& bundle,
                                            std::span<const EventEffectSerialisationData> saved,
                                            const NetworkEffects& listed);
    // Here an effect that fails is logged and left out.
    static void UpdateEffects(Effects& effects, const EventBundleHold& bundle, const NetworkEffects& listed,
                              Event& parent);
    // True if that changes them.
    static bool UpdateSaveData(EventEffectSerialisationData& data, EventEffect& effect);
    static const GameServerAPI::EventEffect* FindNetworkEventEffectMessage(std::string_view instanceId,
                                                                           const NetworkEffects& listed);
};

}

#define REGISTER_EFFECT(Kind)                                                                                          \
    static const ::ZoltVrisk::Server::EffectLoader::CachedEffectData registered##Kind { std::type_identity<Kind>() }
