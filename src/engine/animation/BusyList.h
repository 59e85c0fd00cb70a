#pragma once
#include "engine/base/Log.h"
#include "engine/base/Shared.h"
#include "engine/scene/World.h"

namespace engine {

// Calls Work() once a frame on each component that has work to do. Idle components cost nothing.
// T needs a flag `m_enlisted`, and a function `bool Work()` that returns false when nothing is left to do.
template <class T, Stage stage> class BusyList : public Tracked {
public:
    BusyList() {
        m_busy.reserve(usualCount);
        World::During(stage, Bind<&BusyList::Run>(this));
    }

    static void Enlist(T& component) {
        if (!std::exchange(component.m_enlisted, true)) Shared<BusyList>().m_busy.push_back(component);
    }

private:
    void Run() {
        // Loop by index: the function Work() may add components to m_busy.
        for (std::size_t i = 0; i < m_busy.size(); ++i) {
            const Ref<T> component = m_busy[i];
            if (!component || Work(*component) || !component) continue;
            component->m_enlisted = false;
            m_busy[i] = {};
        }
        std::erase_if(m_busy, [](const Ref<T>& component) { return !component; });
    }

    static bool Work(T& component) {
        try {
            return component.Active() && component.Work();
        } catch (...) {
            LogCaught(component.GetType().name);
            return true;
        }
    }

    static constexpr int usualCount = 256; // initial capacity of m_busy, enough for normal play

    std::vector<Ref<T>> m_busy;
};

}
