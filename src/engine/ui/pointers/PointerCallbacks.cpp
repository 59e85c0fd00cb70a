#include "engine/ui/pointers/PointerCallbacks.h"

namespace engine {

REGISTER_TYPE(PointerCallbacks);

const PointerCallbacks::List PointerCallbacks::s_lists[] = {
    {&PointerCallbacks::m_onEnter, PointerEvents::Hover}, {&PointerCallbacks::m_onExit, PointerEvents::Hover},
    {&PointerCallbacks::m_onDown, PointerEvents::Press},  {&PointerCallbacks::m_onUp, PointerEvents::Press},
    {&PointerCallbacks::m_onClick, PointerEvents::Click}, {&PointerCallbacks::m_onBeginDrag, PointerEvents::Drag},
    {&PointerCallbacks::m_onDrag, PointerEvents::Drag},   {&PointerCallbacks::m_onEndDrag, PointerEvents::Drag},
};

void PointerCallbacks::Clear() {
    for (const List& list : s_lists) (this->*list.calls).authored.clear();
}

PointerEvents PointerCallbacks::Handles() const {
    PointerEvents kinds = PointerEvents::None;
    for (const List& list : s_lists)
        if (!(this->*list.calls).authored.empty()) kinds = kinds | list.kind;
    return kinds;
}

}
