#pragma once
#include "core/Engine.h"

// Moves one lost ring. The RingExplosion chooses the subclass that suits the device.
class RingBounce : public Tracked {
public:
    // Throws the ring in the direction `forward`. A shorter vector throws it less far.
    virtual void ResetBounce(Vector3 from, float runnerSpeed, Vector3 forward) = 0;
    virtual void UpdateBounce() = 0;
    virtual void EnableBounce(bool /*enabled*/) {}
    virtual Vector3 GetBouncePosition() const = 0;

protected:
    // Returns a random velocity: upwards within this range, and a little to any side.
    static Vector3 RandomEjection(float leastUp, float mostUp);
};
