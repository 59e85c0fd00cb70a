#pragma once

#include "common/ui/buttons/QVButton.h"

// The play button of the main menu. Looks different while it is pressed.
class PlayButton : public QVButton {
public:
    void SetPressed(bool pressed);

    void OnPointerDown(const PointerEvent& event) override;
    void OnPointerUp(const PointerEvent& event) override;

protected:
    void OnDisable() override;

private:
    // m_depressedState is shown while the button is not pressed.
    Ref<Object> m_depressedState, m_pressedState;

    DESCRIBE(PlayButton, QVButton, m_depressedState, m_pressedState, SetPressed)
};
