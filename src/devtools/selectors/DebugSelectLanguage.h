#pragma once
#include "devtools/selectors/DebugSelector.h"

// Lets a developer choose any language, even one without translated texts, to see what a player would see.
class DebugSelectLanguage : public DebugSelector {
protected:
    void OnEnable() override;
    void OnChosen(std::string_view option) override { Choose(option); }

private:
    static void Choose(std::string_view name);

    Ref<ComboBox> m_languageDropDown;

    DESCRIBE(DebugSelectLanguage, DebugSelector, m_languageDropDown)
};
