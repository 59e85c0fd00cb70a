#include "run/track/templates/GameplayTemplateParameters.h"
#include "common/events/EventDispatch.h"
#include "progress/tutorial/TutorialProgress.h"
#include "run/bosses/BossBattleSystem.h"
#include "run/track/templates/GameplayTemplateDebugParameters.h"

REGISTER_TYPE(GameplayTemplateParameters);

namespace {

constexpr float powerUpCurveUnit = 10000;

}

void GameplayTemplateParameters::OnCreate() {
    s_instance = this;
    EventDispatch::RegisterInterest("OnSpringStart", this, &GameplayTemplateParameters::Event_OnSpringStart);
    EventDispatch::RegisterInterest("OnNewGameStarted", this, &GameplayTemplateParameters::ForgetSprings);
    // Reset the number of springs before the first track of a run is generated. "OnNewGameStarted" comes too late for
    // this.
    EventDispatch::RegisterInterest("ResetTrackState", this, &GameplayTemplateParameters::ForgetSprings,
                                    EventDispatch::Priority::Highest);
}

void GameplayTemplateParameters::Event_OnSpringStart(SpringTV::Type) {
    if (!BossBattleSystem::IsEnabled() && !TutorialProgress::IsTrackTutorialEnabled()) ++m_springCounter;
}

bool GameplayTemplateParameters::HasMinSpringCountForBossBattle() {
    return s_instance && s_instance->m_springCounter >= s_instance->m_minSpringCountForBossBattle;
}

bool GameplayTemplateParameters::IsValidRowCount(int rowCount) const {
    if (rowCount > m_maxTemplateRowCount) return false;
    if (m_minTemplateRowCount == 0) return rowCount <= 0;
    return rowCount < m_minTemplateRowCount || rowCount % m_minTemplateRowCount == 0;
}

int GameplayTemplateParameters::GetGapSnapfinCountAtDifficulty(float level) const {
    const int count = int(m_gapSnapfinCountByDifficulty.Evaluate(level));
    const Ref<GameplayTemplateDebugParameters> debug = GetObject().Find<GameplayTemplateDebugParameters>();
    return debug ? debug->ForcedSnapfinCount().value_or(count) : count;
}

float GameplayTemplateParameters::GetSpawnChance(float runDistance) const {
    return m_chanceToSpawnPowerUp.Evaluate(runDistance / powerUpCurveUnit);
}

int GameplayTemplateParameters::GetSegmentsWithoutPowerups(float runDistance) const {
    return int(std::floor(m_minSegmentsBetweenPowerUps.Evaluate(runDistance / powerUpCurveUnit)));
}

SpringTV::Type GameplayTemplateParameters::GetSpringTVTypeByRandomChance(bool canHaveBossBattle) const {
    const float withoutBoss = m_randomSpringChanceToZoneChange + m_randomSpringChanceToSetPiece;
    const float draw = Random::Value() * (canHaveBossBattle ? 1 : std::min(withoutBoss, 1.0f));
    if (draw > withoutBoss) return SpringTV::Type::Boss;
    return draw > m_randomSpringChanceToZoneChange ? SpringTV::Type::SetPiece : SpringTV::Type::ZoneChange;
}
