#pragma once
#include "engine/scene/CallbackList.h"
#include "engine/ui/pointers/PointerHandler.h"

namespace engine {

// Runs callbacks from the content files when its object receives pointer events. Events without a callback go to the
// parent objects.
class PointerCallbacks final : public Component, public PointerHandler {
public:
    void Clear();

    PointerEvents Handles() const override;
    void OnPointerEnter(const PointerEvent&) override { m_onEnter(); }
    void OnPointerExit(const PointerEvent&) override { m_onExit(); }
    void OnPointerDown(const PointerEvent&) override { m_onDown(); }
    void OnPointerUp(const PointerEvent&) override { m_onUp(); }
    void OnPointerClick(const PointerEvent&) override { m_onClick(); }
    void OnBeginDrag(const PointerEvent&) override { m_onBeginDrag(); }
    void OnDrag(const PointerEvent&) override { m_onDrag(); }
    void OnEndDrag(const PointerEvent&) override { m_onEndDrag(); }

private:
    struct List {
        CallbackList<> PointerCallbacks::* calls;
        PointerEvents kind;
    };
    static const List s_lists[];

    CallbackList<> m_onEnter, m_onExit, m_onDown, m_onUp, m_onClick, m_onBeginDrag, m_onDrag, m_onEndDrag;

    DESCRIBE(PointerCallbacks, Component, m_onEnter, m_onExit, m_onDown, m_onUp, m_onClick, m_onBeginDrag, m_onDrag,
             m_onEndDrag)
};

}
