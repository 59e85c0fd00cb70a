#pragma once
#include "core/Engine.h"
#include "engine/ui/gui/ComboBox.h"

// Base of components that fill a combo box whenever they are enabled, and react when the developer selects an option.
class DebugSelector : public Component {
protected:
    // Fills the combo box. Doesn't call OnChosen for the initial selection.
    void Offer(ComboBox& box, std::span<const std::string> options, std::string_view chosen);
    virtual void OnChosen(std::string_view option) = 0;

    void OnDisable() override;

private:
    void OnChanged(int) { OnChosen(m_box->ChosenText()); }

    Ref<ComboBox> m_box;

    DESCRIBE(DebugSelector, Component)
};
