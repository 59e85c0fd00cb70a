#pragma once
#include "run/rings/RingSequence.h"
#include "run/track/entities/TrackEntity.h"

// The entry for one ring in the TrackInfo.
class TrackRing : public TrackEntity {
public:
    TrackRing(RingID id, Track::Lane lane) : TrackEntity(Kind::Ring, lane), m_id(id) {}

    const RingID& ID() const { return m_id; }
    std::string ToString() const override { return "ring of " + TrackEntity::ToString(); }
    bool IsValid() const override {
        return m_id.IsValid() && m_id.GetRing().occupied && !m_id.GetRing().forceCollection;
    }

private:
    RingID m_id;
};
