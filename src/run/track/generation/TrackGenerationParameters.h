#pragma once
#include "core/Engine.h"

// Settings for the shape of the track. Also stores the zone where runs start, and the zone of the current track. Must
// be on the same object as the TrackGenerator.
class TrackGenerationParameters : public Component {
public:
    float GameplayMinTrackDistanceToGenerate() const { return m_minTrackDistanceToGenerate; }
    float MinStraightLength() const { return m_minStraightLength; }
    float InitialTemplateFreeDistance() const { return m_initialTemplateFreeDistance; }
    float SpringLandingTemplateFreeDistance() const { return m_springLandingTemplateFreeDistance; }
    float AfterSetPieceTemplateFreeDistance() const { return m_afterSetPieceTemplateFreeDistance; }
    float ChanceSBend() const { return m_chanceSBend; }

    int LowElevationMinSegmentCount() const { return m_lowElevationMinSegmentCount; }
    // All maximum segment counts are exclusive: a maximum of 12 means at most 11 segments.
    int LowElevationMaxSegmentCount() const { return m_lowElevationMaxSegmentCount; }
    int HighElevationMinSegmentCount() const { return m_highElevationMinSegmentCount; }
    int HighElevationMaxSegmentCount() const { return m_highElevationMaxSegmentCount; }
    int HillsMinSegmentCount() const { return m_hillsMinSegmentCount; }
    int HillsMaxSegmentCount() const { return m_hillsMaxSegmentCount; }
    float ChanceStayOnLowElevation() const { return m_chanceStayOnLowElevation; }
    // After a ramp up, the track either stays high or goes on with hills. Returns the chance (0 to 1) that the track
    // stays high.
    float ChanceSwitchToHighElevation() const { return m_chanceSwitchToHighElevation; }
    float ChanceHillyElevationChange() const { return m_chanceHillyElevationChange; }

    int SetPiecePerSetPieceTrack() const { return m_setPiecesPerSetPieceTrack; }
    // The height of the water surface. When the camera crosses it, the HeightToggles show other scenery.
    float SetPieceHeightToggleTrigger() const { return m_setPieceHeightToggleTrigger; }
    const std::string& SetPieceHeightToggleOnAbove() const { return m_setPieceHeightToggleOnAbove; }
    const std::string& SetPieceHeightToggleOnBelow() const { return m_setPieceHeightToggleOnBelow; }

    // Bosses become harder when the runner has used this many springs in a run.
    int BossBattleIncreaseDifficulty() const { return m_bossBattleIncreaseDifficulty; }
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
    float m_minTrackDistanceToGenerate = 200, m_minStraightLength = 150;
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

    DESCRIBE(TrackGenerationParameters, Component, m_minTrackDistanceToGenerate, m_minStraightLength,
             m_initialTemplateFreeDistance, m_springLandingTemplateFreeDistance, m_afterSetPieceTemplateFreeDistance,
             m_chanceSBend, m_lowElevationMinSegmentCount, m_lowElevationMaxSegmentCount,
             m_highElevationMinSegmentCount, m_highElevationMaxSegmentCount, m_hillsMinSegmentCount,
             m_hillsMaxSegmentCount, m_chanceStayOnLowElevation, m_chanceSwitchToHighElevation,
             m_chanceHillyElevationChange, m_setPiecesPerSetPieceTrack, m_setPieceHeightToggleTrigger,
             m_setPieceHeightToggleOnAbove, m_setPieceHeightToggleOnBelow, m_bossBattleIncreaseDifficulty,
             m_bankSpringsPerTrackSection, m_bankSpringsOmitFrequency, m_firstZoneIndex)
};
