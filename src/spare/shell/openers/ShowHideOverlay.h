#pragma once
#include "core/Engine.h"

// Lets buttons and clips open and close an overlay.
class ShowHideOverlay : public Component {
public:
    void Show();
    void Hide();

private:
    std::string m_Identifier; // authored

    DESCRIBE(ShowHideOverlay, Component, m_Identifier, Show, Hide)
};
