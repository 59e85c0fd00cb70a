#pragma once
#include "core/Engine.h"

// Lets buttons and animation clips show and hide an overlay.
class ShowHideOverlay : public Component {
public:
    void Show();
    void Hide();

private:
    std::string m_Identifier;

    DESCRIBE(ShowHideOverlay, Component, m_Identifier, Show, Hide)
};
