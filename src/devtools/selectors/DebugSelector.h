#pragma once
#include "core/Engine.h"
#include "engine/ui/gui/ComboBox.h"

// The base of a component that fills a combo box whenever it is enabled, and acts on the developer's choice.
class DebugSelector : public Component {
protected:
    // What is chosen at first is no choice of the developer's.
    void Offer(ComboBox& box, std::span<const std::string> options, std::string_view chosen);
    virtual void OnChosen(std::string_view option) = 0;

    void OnDisable() override;

private:
    void OnChanged(int) { OnChosen(m_box->ChosenText()); }

    Ref<ComboBox> m_box;

    DESCRIBE(DebugSelector, Component)
};
