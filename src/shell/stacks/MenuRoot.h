#pragma once
#include "shell/stacks/KanvuRoot.h"
#include "shell/stacks/MenuEnums.h"

// A full-screen page, which the MenuStack shows by its id.
class MenuRoot : public KanvuRoot {
public:
    MenuEnums EnumIdentifier() const { return m_enumID; }
    const std::vector<std::string>& OverlaysEnabled() const { return m_OverlaysEnabled; }

    void Close() override; // goes back
    bool OnBackButton() override;
    virtual bool IsBackButtonAllowed() { return true; }

protected:
    void OnStart() override;
    void AddBackButtonListener() override;
    void RemoveBackButtonListener() override;

    // Authored
    MenuEnums m_enumID = MenuEnums::none;
    std::vector<std::string> m_OverlaysEnabled; // open while this is the current page

    DESCRIBE(MenuRoot, KanvuRoot, m_enumID, m_OverlaysEnabled)
};
