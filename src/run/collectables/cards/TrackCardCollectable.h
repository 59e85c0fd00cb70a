#pragma once
#include "run/track/objects/SpawnableObject.h"

class CharacterCardImageLoader;

// A character card on the track. The magnet attracts it. When it is collected, it raises "CardCollectibleCollected"
// with itself as the argument.
class TrackCardCollectable : public SpawnableObject {
public:
    CharacterCardImageLoader& GetCardImageLoader() const;

    void Place(OnEvent onDestroy, Ref<Track> track, Ref<Spline> spline) override;
    void NotifyCollection() override;

protected:
    void OnCreate() override;

private:
    Ref<CharacterCardImageLoader> m_cardImage;
    float m_distanceAboveTrack = 1;

    DESCRIBE(TrackCardCollectable, SpawnableObject, m_cardImage, m_distanceAboveTrack)
};
