#pragma once
#include "shell/stacks/KanvuRoot.h"
#include "shell/stacks/MenuEnums.h"

// A full-screen page. The MenuStack shows it by its id.
class MenuRoot : public KanvuRoot {
public:
    MenuEnums EnumIdentifier() const { return m_enumID; }
    const std::vector<std::string>& OverlaysEnabled() const { return m_OverlaysEnabled; }

    void Close() override; // returns to the previous page
    bool OnBackButton() override;
    virtual bool IsBackButtonAllowed() { return true; }

protected:
    void OnStart() override;
    void AddBackButtonListener() override;
    void RemoveBackButtonListener() override;

    MenuEnums m_enumID = MenuEnums::none;
    std::vector<std::string> m_OverlaysEnabled; // overlays that are open while this is the current page

    DESCRIBE(MenuRoot, KanvuRoot, m_enumID, m_OverlaysEnabled)
};
