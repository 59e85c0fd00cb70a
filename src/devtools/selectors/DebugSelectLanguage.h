#pragma once
#include "devtools/selectors/DebugSelector.h"

// Switches to any language, also to one without texts of its own, to see what a player would get.
class DebugSelectLanguage : public DebugSelector {
protected:
    void OnEnable() override;
    void OnChosen(std::string_view option) override { Choose(option); }

private:
    static void Choose(std::string_view name);

    Ref<ComboBox> m_languageDropDown;

    DESCRIBE(DebugSelectLanguage, DebugSelector, m_languageDropDown)
};
