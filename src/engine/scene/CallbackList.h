#pragma once
#include "engine/base/Listeners.h"
#include "engine/base/Loader.h"

namespace engine {

// A function call that is set in the content files. The function must be listed in a DESCRIBE.
//   { target: ./Panel, call: Action_Show, with: 3 }   the first component of ./Panel that has this function
//   { target: ./Panel, component: QVPop, call: Pop }  a component of this class
//   Action_Show                                       the nearest component that has it, on this object or above
struct AuthoredCall {
    // Calls the function with its fixed argument. If it has none, passes on `arguments`. Does nothing if the target is
    // destroyed.
    void operator()(std::span<const Value> arguments = {}) const;

    Ref<Tracked> target;
    std::string operation;
    Value argument;
    // The argument of the call, if it is an object, component or asset. Stored as a Ref, because Object::Copy() makes
    // the Refs in a copied tree point to the new objects. A Value would still point to the old object.
    Ref<Tracked> objectArgument;

    DESCRIBE(AuthoredCall, void, target, operation, argument, objectArgument)
};
void LoadAuthored(AuthoredCall& call, const Authored& data, Loader& loader);

// The listeners of a component's event. The listeners that are set in the content files are called first, then the
// listeners that were added by code.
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
