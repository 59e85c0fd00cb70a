#pragma once
#include "engine/scene/CallbackList.h"
#include "engine/ui/pointers/PointerHandler.h"

namespace engine {

// Calls the listeners of OnClick() when its object is clicked. Other components draw the button.
class Button final : public Component, public PointerHandler {
public:
    CallbackList<>& OnClick() { return m_onClick; }
    bool Interactable() const { return m_interactable; }
    void SetInteractable(bool interactable) { m_interactable = interactable; }

    PointerEvents Handles() const override { return PointerEvents::Press | PointerEvents::Click; }
    void OnPointerClick(const PointerEvent& event) override;

private:
    CallbackList<> m_onClick;
    bool m_interactable = true;

    DESCRIBE(Button, Component, m_onClick, m_interactable)
};

}
