#pragma once
#include "core/Engine.h"
#include "engine/ui/gui/ComboBox.h"

// Opens the page, dialog or overlay that the developer selects in a list. No parameters can be passed.
class DebugOpenPage : public Component {
public:
    void OpenMenu() const;
    void OpenDialog() const;
    void OpenOverlay() const;

protected:
    void OnEnable() override;

private:
    Ref<ComboBox> m_menuDropdown, m_dialogDropdown, m_overlayDropdown;

    DESCRIBE(DebugOpenPage, Component, m_menuDropdown, m_dialogDropdown, m_overlayDropdown, OpenMenu, OpenDialog,
             OpenOverlay)
};
