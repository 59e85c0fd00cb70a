#include "menus/mainmenu/PlayButton.h"

REGISTER_TYPE(PlayButton);

void PlayButton::SetPressed(bool pressed) {
    m_pressedState->SetActive(pressed);
    m_depressedState->SetActive(!pressed);
}

void PlayButton::OnPointerDown(const PointerEvent& event) {
    QVButton::OnPointerDown(event);
    SetPressed(true);
}

void PlayButton::OnPointerUp(const PointerEvent& event) {
    QVButton::OnPointerUp(event);
    SetPressed(false);
}

// Releases the button, because the page may be hidden while the finger is still down.
void PlayButton::OnDisable() {
    QVButton::OnDisable();
    if (m_pressedState && m_depressedState) SetPressed(false);
}
