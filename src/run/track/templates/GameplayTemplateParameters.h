#pragma once
#include "core/systems/HasInstance.h"
#include "run/track/objects/SpringTV.h"

// Settings for gameplay templates: rows, rings, gaps, power-ups and springs. Also counts the springs of the current
// run. Lives on the object "GameplayTemplates".
class GameplayTemplateParameters : public Component, public HasInstance<GameplayTemplateParameters> {
public:
    static constexpr int defaultMinRowCount = 16, defaultMaxRowCount = 80;

    static bool HasMinSpringCountForBossBattle();

    float RowLength() const { return m_rowLength; }
    // Not a minimum, despite the name: this many rows of a gameplay template fit on one straight track piece.
    int MinTemplateRowCount() const { return m_minTemplateRowCount; }
    int MaxTemplateRowCount() const { return m_maxTemplateRowCount; }
    bool IsValidRowCount(int rowCount) const;

    float RingJumpCurveFactor() const { return m_ringJumpCurveFactor; }
    int RingSkipCellCount() const { return m_ringSkipCellCount; }
    int EmptyRowsBeforeSetPieceVriskPads() const { return m_emptyRowsBeforeSetPieceVriskPads; }
    float TemplateBiasTowardsEndOfSetPiece() const { return m_templateBiasTowardsEndOfSetPiece; }

    float GetSnapfinSeperation(float jumpLength) const { return m_snapfinSeperationJumpProportion * jumpLength; }
    int GetGapSnapfinCountAtDifficulty(float level) const;
    float GetJumpGapLength(float jumpLength, float level) const {
        return m_jumpGapJumpProportionByDifficulty.Evaluate(level) * jumpLength;
    }

    float GetSpawnChance(float runDistance) const;
    // The minimum number of rows between two power-ups, after the runner has covered this distance.
    int GetSegmentsWithoutPowerups(float runDistance) const;

    std::span<const SpringTV::Type> CyclingSpringTVTypes() const { return m_cyclingSpringTVTypes; }
    bool CanSpringLeadToSetPiece() const {
        return m_randomSpringChanceToSetPiece > 0 ||
               std::ranges::count(m_cyclingSpringTVTypes, SpringTV::Type::SetPiece) > 0;
    }
    // Chooses at random where a spring with a question mark leads: to another zone, a set piece or a boss.
    SpringTV::Type GetSpringTVTypeByRandomChance(bool canHaveBossBattle) const;

protected:
    void OnCreate() override;

private:
    void Event_OnSpringStart(SpringTV::Type type);
    void ForgetSprings() { m_springCounter = 0; }

    float m_rowLength = 2;
    int m_minTemplateRowCount = defaultMinRowCount, m_maxTemplateRowCount = defaultMaxRowCount;
    float m_ringJumpCurveFactor = 0.9f;
    int m_ringSkipCellCount = 16;
    int m_emptyRowsBeforeSetPieceVriskPads = 1;
    float m_templateBiasTowardsEndOfSetPiece = 2;

    float m_snapfinSeperationJumpProportion = 7.5f;
    Curve m_gapSnapfinCountByDifficulty, m_jumpGapJumpProportionByDifficulty;
    // Both curves depend on the distance covered in the run, divided by 10000.
    Curve m_chanceToSpawnPowerUp, m_minSegmentsBetweenPowerUps;

    int m_minSpringCountForBossBattle = 2;
    float m_randomSpringChanceToZoneChange = 0.8f, m_randomSpringChanceToSetPiece = 0.15f;
    std::vector<SpringTV::Type> m_cyclingSpringTVTypes{SpringTV::Type::ZoneChange, SpringTV::Type::SetPiece,
                                                       SpringTV::Type::ZoneChange, SpringTV::Type::Boss,
                                                       SpringTV::Type::ZoneChange, SpringTV::Type::SetPiece};

    int m_springCounter = 0;

    DESCRIBE(GameplayTemplateParameters, Component, m_rowLength, m_minTemplateRowCount, m_maxTemplateRowCount,
             m_ringJumpCurveFactor, m_ringSkipCellCount, m_emptyRowsBeforeSetPieceVriskPads,
             m_templateBiasTowardsEndOfSetPiece, m_snapfinSeperationJumpProportion, m_gapSnapfinCountByDifficulty,
             m_jumpGapJumpProportionByDifficulty, m_chanceToSpawnPowerUp, m_minSegmentsBetweenPowerUps,
             m_minSpringCountForBossBattle, m_randomSpringChanceToZoneChange, m_randomSpringChanceToSetPiece,
             m_cyclingSpringTVTypes)
};
