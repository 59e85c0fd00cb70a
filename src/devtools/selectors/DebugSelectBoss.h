#pragma once
#include "devtools/selectors/DebugSelector.h"

// Lets a developer choose a boss. All battles are then against this boss.
class DebugSelectBoss : public DebugSelector {
public:
    static constexpr std::string_view NoneForceBoss = "None";

protected:
    void OnEnable() override;
    void OnChosen(std::string_view option) override { ForceBoss(option); }

private:
    static void ForceBoss(std::string_view name);

    Ref<ComboBox> m_bossDropDown;

    DESCRIBE(DebugSelectBoss, DebugSelector, m_bossDropDown)
};
