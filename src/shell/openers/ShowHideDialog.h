#pragma once
#include "core/Engine.h"

// Lets buttons and clips ask for a dialog and close it.
class ShowHideDialog : public Component {
public:
    void Show();
    void Hide();

private:
    std::string m_Identifier; // authored

    DESCRIBE(ShowHideDialog, Component, m_Identifier, Show, Hide)
};
