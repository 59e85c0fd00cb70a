/*
 * Writes a distance on a sign and moves the sign up and down on each update.
 */
#pragma once
#include "engine/ui/text/SceneText.h"
#include "run/track/objects/SpawnableObject.h"

// A sign beside the track that shows how far the runner has come.
class DistanceTV : public SpawnableObject {
public:
    void Place(OnEvent onDestroy, Ref<Track> track, Ref<Spline> spline) override;
    void SetDistanceValue(int distance);

protected:
    void OnUpdate() override;

private:
    // Has one size for each count from 3 to 7; other counts use the nearest.
    float CharacterSizeFor(std::size_t digits) const;
    // Half of a full bob, because the curve also runs backwards.
    float BobTurningTime() const { return m_verticalBob.EndTime(); }

    float m_defaultCharacterSize = 0.6f, m_4DigitsCharacterSize = 0.53f, m_5DigitsCharacterSize = 0.45f;
    float m_6DigitsCharacterSize = 0.4f, m_moreThan6DigitsCharacterSize = 0.3f;
    Curve m_verticalBob; // played forwards, then backwards
    Ref<SceneText> m_distanceText;

    // m_bobHeight is the part of the current position that comes from the bob.
    float m_bobTimer = 0, m_bobHeight = 0;

    DESCRIBE(DistanceTV, SpawnableObject, m_defaultCharacterSize, m_4DigitsCharacterSize, m_5DigitsCharacterSize,
             m_6DigitsCharacterSize, m_moreThan6DigitsCharacterSize, m_verticalBob, m_distanceText)
};
