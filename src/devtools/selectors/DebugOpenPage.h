#pragma once
#include "core/Engine.h"
#include "engine/ui/gui/ComboBox.h"

// Opens any registered page, dialog or overlay, without parameters. Each of its three lists may be left out.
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
