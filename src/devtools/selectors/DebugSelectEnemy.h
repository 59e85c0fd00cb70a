#pragma once
#include "devtools/selectors/DebugSelector.h"

// Puts the chosen enemy on the track, in development builds.
class DebugSelectEnemy : public DebugSelector {
public:
    static constexpr std::string_view NoneForceEnemy = "None";

protected:
    void OnEnable() override;
    void OnChosen(std::string_view option) override { ForceEnemy(option); }

private:
    static void ForceEnemy(std::string_view name);

    Ref<ComboBox> m_enemyDropDown;

    DESCRIBE(DebugSelectEnemy, DebugSelector, m_enemyDropDown)
};
