#pragma once
#include "core/Engine.h"

namespace engine {
class Text;
}

// Writes what each booster does into the rows of the boosters' help.
class Dialog_BoosterHelp : public Component {
public:
    // For its dialog, as that shows: the language or the tuning may have changed.
    void RefreshLocalisations();

private:
    Ref<Text> m_springBonusLabel, m_enemyComboLabel, m_ringStreakLabel, m_scoreBonusLabel, m_goldenGrizmekLabel;

    DESCRIBE(Dialog_BoosterHelp, Component, m_springBonusLabel, m_enemyComboLabel, m_ringStreakLabel, m_scoreBonusLabel,
             m_goldenGrizmekLabel, RefreshLocalisations)
};
