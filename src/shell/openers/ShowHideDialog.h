#pragma once
#include "core/Engine.h"

// Shows and hides a dialog. Called by buttons and animation clips.
class ShowHideDialog : public Component {
public:
    void Show();
    void Hide();

private:
    std::string m_Identifier;

    DESCRIBE(ShowHideDialog, Component, m_Identifier, Show, Hide)
};
