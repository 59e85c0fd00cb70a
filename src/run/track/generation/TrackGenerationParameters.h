#pragma once
#include "core/Engine.h"

// The tuning of the track's shape, and the zones in which the run and its present track lie. On the object of the
// TrackGenerator. Lengths of runs count pieces, from the minimum up to, not including, the maximum.
class TrackGenerationParameters : public Component {
public:
    float GameplayMinTrackDistanceToGenerate() const { return m_minTrackDistanceToGenerate; }
    // After a spring also so many seconds of running, for a late track is to last as long as an early one.
    float MinSecondsAfterSpring() const { return m_minSecondsAfterSpring; }
    float GentleDistance() const { return m_gentleDistance; } // without walls and gaps, in a new player's runs
    float MinStraightLength() const { return m_minStraightLength; }
    float InitialTemplateFreeDistance() const { return m_initialTemplateFreeDistance; }
    float SpringLandingTemplateFreeDistance() const { return m_springLandingTemplateFreeDistance; }
    float AfterSetPieceTemplateFreeDistance() const { return m_afterSetPieceTemplateFreeDistance; }
    float ChanceSBend() const { return m_chanceSBend; }

    int LowElevationMinSegmentCount() const { return m_lowElevationMinSegmentCount; }
    int LowElevationMaxSegmentCount() const { return m_lowElevationMaxSegmentCount; }
    int HighElevationMinSegmentCount() const { return m_highElevationMinSegmentCount; }
    int HighElevationMaxSegmentCount() const { return m_highElevationMaxSegmentCount; }
    int HillsMinSegmentCount() const { return m_hillsMinSegmentCount; }
    int HillsMaxSegmentCount() const { return m_hillsMaxSegmentCount; }
    float ChanceStayOnLowElevation() const { return m_chanceStayOnLowElevation; }
    float ChanceSwitchToHighElevation() const { return m_chanceSwitchToHighElevation; } // rather than to hills
    float ChanceHillyElevationChange() const { return m_chanceHillyElevationChange; }

    int SetPiecePerSetPieceTrack() const { return m_setPiecesPerSetPieceTrack; }
    // The names of two objects, of which one shows while the camera is above that height and the other below it.
    float SetPieceHeightToggleTrigger() const { return m_setPieceHeightToggleTrigger; }
    const std::string& SetPieceHeightToggleOnAbove() const { return m_setPieceHeightToggleOnAbove; }
    const std::string& SetPieceHeightToggleOnBelow() const { return m_setPieceHeightToggleOnBelow; }

    int BossBattleIncreaseDifficulty() const { return m_bossBattleIncreaseDifficulty; } // springs until bosses are hard
    int GetBankSpringCount(int sectionsCompleted) const {
        return RoundToInt(m_bankSpringsPerTrackSection.Evaluate(float(sectionsCompleted)));
    }
    int BankSpringsOmitFrequency() const { return m_bankSpringsOmitFrequency; }

    int FirstZoneIndex() const { return m_firstZoneIndex; }
    void SetFirstZoneIndex(int zoneIndex) { m_firstZoneIndex = zoneIndex; }
    int TrackZoneIndex() const { return m_trackZoneIndex; }
    void SetTrackZoneIndex(int zoneIndex) { m_trackZoneIndex = zoneIndex; }

protected:
    void OnCreate() override { m_trackZoneIndex = m_firstZoneIndex; }

private:
    float m_minTrackDistanceToGenerate = 200, m_minSecondsAfterSpring = 0, m_minStraightLength = 150;
    float m_gentleDistance = 0;
    float m_initialTemplateFreeDistance = 16, m_springLandingTemplateFreeDistance = 16;
    float m_afterSetPieceTemplateFreeDistance = 16;
    float m_chanceSBend = 0.1f;
    int m_lowElevationMinSegmentCount = 8, m_lowElevationMaxSegmentCount = 12;
    int m_highElevationMinSegmentCount = 7, m_highElevationMaxSegmentCount = 10;
    int m_hillsMinSegmentCount = 7, m_hillsMaxSegmentCount = 10;
    float m_chanceStayOnLowElevation = 0.5f, m_chanceSwitchToHighElevation = 0.5f, m_chanceHillyElevationChange = 0.33f;
    int m_setPiecesPerSetPieceTrack = 2;
    float m_setPieceHeightToggleTrigger = 0;
    std::string m_setPieceHeightToggleOnAbove, m_setPieceHeightToggleOnBelow;
    int m_bossBattleIncreaseDifficulty = 10;
    Curve m_bankSpringsPerTrackSection;
    int m_bankSpringsOmitFrequency = 1;
    int m_firstZoneIndex = 0;

    int m_trackZoneIndex = 0;

    DESCRIBE(TrackGenerationParameters, Component, m_minTrackDistanceToGenerate, m_minSecondsAfterSpring,
             m_gentleDistance, m_minStraightLength, m_initialTemplateFreeDistance, m_springLandingTemplateFreeDistance,
             m_afterSetPieceTemplateFreeDistance, m_chanceSBend, m_lowElevationMinSegmentCount,
             m_lowElevationMaxSegmentCount, m_highElevationMinSegmentCount, m_highElevationMaxSegmentCount,
             m_hillsMinSegmentCount, m_hillsMaxSegmentCount, m_chanceStayOnLowElevation, m_chanceSwitchToHighElevation,
             m_chanceHillyElevationChange, m_setPiecesPerSetPieceTrack, m_setPieceHeightToggleTrigger,
             m_setPieceHeightToggleOnAbove, m_setPieceHeightToggleOnBelow, m_bossBattleIncreaseDifficulty,
             m_bankSpringsPerTrackSection, m_bankSpringsOmitFrequency, m_firstZoneIndex)
};
