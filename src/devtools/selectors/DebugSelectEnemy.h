#pragma once
#include "devtools/selectors/DebugSelector.h"

// Lets a developer choose an enemy that then appears on the track.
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
