#pragma once
#include "spare/services/social/gamecenter/GameCenterRequest.h"

namespace engine {
class Texture;
}

namespace Quovell::GameCenter {

// Base class of the components that receive messages from Game Center's native code and raise events for them. Messages
// that can't be parsed are ignored.
class GameCenterListener : public Component {
public:
    // Called by native code. Calls the function `method` of the newest component of type T.
    template <class T> static void Callback(std::string_view method, std::string_view parameter) {
        const std::vector<Ref<T>> all = Scene::FindAll<T>();
        if (!all.empty())
            (*std::ranges::max_element(all, {}, [](Ref<T> it) { return it->InstanceId(); }))->Call(method, parameter);
    }

    // Native code calls this function before it answers a request from the game. `tag` is the number of the request, as
    // text. The events that report the answer contain this number.
    void SetHashCode(std::string_view tag);

protected:
    using Text = std::string_view;

    template <class Holder, class Events, class... Parameters, class... Values>
    void Raise(Ref<Holder> holder, Event<Parameters...> Events::* event, const std::optional<Values>&... values) {
        if (holder && (... && values.has_value())) (holder->Events().*event)(m_hashCode, *values...);
    }
    static std::optional<bool> Flag(Text text);
    // Creates a texture from ASTC data. The code that has requested the image must destroy the texture.
    static std::optional<Ref<Texture>> Image(int width, int height, Text bytes);

private:
    void Call(Text method, Text parameter);

    int m_hashCode = 0;

    DESCRIBE(GameCenterListener, Component, SetHashCode)
};

}
