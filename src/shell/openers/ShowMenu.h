#pragma once
#include "core/Engine.h"
#include "shell/stacks/MenuEnums.h"

// Lets a button lead to a page.
class ShowMenu : public Component {
public:
    void Show();

private:
    // Authored
    MenuEnums m_enumID = MenuEnums::none; // none goes back
    bool m_ReplaceCurrentPage = false;

    DESCRIBE(ShowMenu, Component, m_enumID, m_ReplaceCurrentPage, Show)
};
