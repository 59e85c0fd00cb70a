#pragma once
#include "engine/base/Listeners.h"
#include "engine/base/Loader.h"

namespace engine {

// A described operation of an object, component or asset, with at most one fixed argument:
//   { target: ./Panel, call: Action_Show, with: 3 }
// On an object it takes the first component that has the operation; `component: QVPop` picks by class. Without a target
// it goes to the nearest object at or above the holder that has the operation, so `Action_Show` alone is a call too.
struct AuthoredCall {
    // Without a fixed argument it hands on the given ones. Nothing happens once the target has gone.
    void operator()(std::span<const Value> arguments = {}) const;

    Ref<Tracked> target;
    std::string operation;
    Value argument;
    Ref<Tracked> objectArgument; // apart, so that it points into a copy

    DESCRIBE(AuthoredCall, void, target, operation, argument, objectArgument)
};
void LoadAuthored(AuthoredCall& call, const Authored& data, Loader& loader);

// A field of a component that tells of something: first the authored calls run, then the listeners that code added.
// Authored as a list of calls, or as one call alone.
template <class... Arguments> class CallbackList : public Listeners<Arguments...> {
public:
    void operator()(Arguments... arguments) {
        if (!authored.empty()) {
            const std::array<Value, sizeof...(Arguments)> values{Value(arguments)...};
            for (std::size_t i = 0; i < authored.size(); ++i) authored[i](values);
        }
        Listeners<Arguments...>::operator()(arguments...);
    }

    std::vector<AuthoredCall> authored;

    DESCRIBE(CallbackList, void, authored)
};

template <class... Arguments>
void LoadAuthored(CallbackList<Arguments...>& list, const Authored& data, Loader& loader) {
    list.authored.clear();
    if (data.IsList() || data.IsEmpty()) loader.Load(list.authored, data);
    else loader.Load(list.authored.emplace_back(), data);
}

}
