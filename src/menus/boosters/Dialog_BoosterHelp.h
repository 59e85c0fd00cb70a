#pragma once
#include "core/Engine.h"

namespace engine {
class Text;
}

// Fills the rows of the help dialog for boosters with what each booster does.
class Dialog_BoosterHelp : public Component {
public:
    // Updates all texts. Called each time the dialog opens, because the language may have changed.
    void RefreshLocalisations();

private:
    Ref<Text> m_springBonusLabel, m_enemyComboLabel, m_ringStreakLabel, m_scoreBonusLabel, m_goldenGrizmekLabel;

    DESCRIBE(Dialog_BoosterHelp, Component, m_springBonusLabel, m_enemyComboLabel, m_ringStreakLabel, m_scoreBonusLabel,
             m_goldenGrizmekLabel, RefreshLocalisations)
};
