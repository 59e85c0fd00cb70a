#pragma once

#include "common/ui/buttons/QVButton.h"

// The main menu's big button, which has a look of its own while the finger is on it.
class PlayButton : public QVButton {
public:
    void SetPressed(bool pressed);

    void OnPointerDown(const PointerEvent& event) override;
    void OnPointerUp(const PointerEvent& event) override;

protected:
    void OnDisable() override;

private:
    Ref<Object> m_depressedState, m_pressedState; // authored: at rest, and under the finger

    DESCRIBE(PlayButton, QVButton, m_depressedState, m_pressedState, SetPressed)
};
