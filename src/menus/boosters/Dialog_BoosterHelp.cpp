#include "menus/boosters/Dialog_BoosterHelp.h"
#include "common/localisation/StringTable.h"
#include "engine/ui/Text.h"
#include "run/powerups/Boosters.h"

REGISTER_TYPE(Dialog_BoosterHelp);

void Dialog_BoosterHelp::RefreshLocalisations() {
    m_springBonusLabel->SetText(StringTable::GetString("BOOSTERS_DESC_SPRING_BOOSTER"_text));
    m_enemyComboLabel->SetText(StringTable::GetString("BOOSTERS_DESC_COMBO_BOOSTER"_text));
    m_ringStreakLabel->SetText(StringTable::GetString("BOOSTERS_DESC_STREAK_BOOSTER"_text));
    m_scoreBonusLabel->SetText(StringTable::Format("BOOSTERS_DESC_SCORE_BOOSTER"_text, Boosters::AddedScorePercent()));
    m_goldenGrizmekLabel->SetText(
        StringTable::Format("BOOSTERS_DESC_GOLDEN_GRIZMEK"_text, Boosters::GoldenEnemyScoreMultipler()));
}
