#pragma once
#include "engine/graphics/assets/Material.h"
#include "run/track/obstacles/Obstacle.h"

// A hurdle, beam or block. Rings do not help against it: whoever runs into it unboosted is out.
class Wall : public Obstacle {
public:
    void OnDeath(ZoltSplineTracker& runner, bool skipEffects) override;

    // Whether a runner there falls on past it rather than flat against it: in a jump, and in a lane change.
    bool IsClippedInJump(const Vector3& runner) const;
    bool IsClippedFromSide(const Vector3& runner, float stumblePenetration) const;

protected:
    void OnCreate() override;
    void OnUpdate() override;

private:
    class WallCollisionResolver;

    // From the runner to the wall, in the wall's own axes.
    Vector3 OffsetFrom(const Vector3& runner) const;
    void SetOpacity(float opacity);

    Ref<Material> m_fadingMaterial; // authored: with it, it fades behind the runner, before the camera gets to it

    Ref<Material> m_solidMaterial;
    float m_opacity = 1;

    DESCRIBE(Wall, Obstacle, m_fadingMaterial)
};
