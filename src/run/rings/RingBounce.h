#pragma once
#include "core/Engine.h"

// The flight of one lost ring. The RingExplosion owns them, and chooses the kind that the device can afford.
class RingBounce : public Tracked {
public:
    // `forward` is the way in which it is thrown, with a length of 1 for a full throw.
    virtual void ResetBounce(Vector3 from, float runnerSpeed, Vector3 forward) = 0;
    virtual void UpdateBounce() = 0;
    virtual void EnableBounce(bool /*enabled*/) {}
    virtual Vector3 GetBouncePosition() const = 0;

protected:
    // Up by an amount in this range, and a little to any side.
    static Vector3 RandomEjection(float leastUp, float mostUp);
};
