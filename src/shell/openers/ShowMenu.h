#pragma once
#include "core/Engine.h"
#include "shell/stacks/MenuEnums.h"

// Opens a page when a button is pressed.
class ShowMenu : public Component {
public:
    void Show();

private:
    MenuEnums m_enumID = MenuEnums::none; // page to open, or `none` to return to the previous page
    bool m_ReplaceCurrentPage = false;

    DESCRIBE(ShowMenu, Component, m_enumID, m_ReplaceCurrentPage, Show)
};
