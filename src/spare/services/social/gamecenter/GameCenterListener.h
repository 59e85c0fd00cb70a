#pragma once
#include "spare/services/social/gamecenter/GameCenterRequest.h"

namespace engine {
class Texture;
}

namespace Quovell::GameCenter {

// The base of the components that read the native side's messages and raise a wrapper's events for them. Each answer
// bears the last tag that has come. One that can't be read is dropped, as is all that comes after the wrapper has gone.
class GameCenterListener : public Component {
public:
    // For a native side that calls a function in place of naming an object. It reaches the newest listener of the
    // class.
    template <class T> static void Callback(std::string_view method, std::string_view parameter) {
        const std::vector<Ref<T>> all = Scene::FindAll<T>();
        if (!all.empty())
            (*std::ranges::max_element(all, {}, [](Ref<T> it) { return it->InstanceId(); }))->Call(method, parameter);
    }

    void SetHashCode(std::string_view tag);

protected:
    using Text = std::string_view;

    template <class Holder, class Events, class... Parameters, class... Values>
    void Raise(Ref<Holder> holder, Event<Parameters...> Events::* event, const std::optional<Values>&... values) {
        if (holder && (... && values.has_value())) (holder->Events().*event)(m_hashCode, *values...);
    }
    static std::optional<bool> Flag(Text text);
    // From blocks of ASTC. Whoever takes it destroys it.
    static std::optional<Ref<Texture>> Image(int width, int height, Text bytes);

private:
    void Call(Text method, Text parameter);

    int m_hashCode = 0;

    DESCRIBE(GameCenterListener, Component, SetHashCode)
};

}
