#pragma once
#include "engine/graphics/assets/Material.h"
#include "run/track/obstacles/Obstacle.h"

// A hurdle, beam or block. A runner who hits it without a boost dies, even a runner with rings.
class Wall : public Obstacle {
public:
    void OnDeath(ZoltSplineTracker& runner, bool skipEffects) override;

    // Tells how the runner dies after hitting the wall in a jump. True: the runner only clips the wall, and falls
    // forwards. False: the wall throws the runner back.
    bool IsClippedInJump(const Vector3& runner) const;
    // Returns true if a runner who crashes at this position during a lane change only touches the side of the wall.
    bool IsClippedFromSide(const Vector3& runner, float stumblePenetration) const;

protected:
    void OnCreate() override;
    void OnUpdate() override;

private:
    class WallCollisionResolver;

    // Returns the vector from the runner to the wall, in the wall's local axes.
    Vector3 OffsetFrom(const Vector3& runner) const;
    void SetOpacity(float opacity);

    // Only for walls that fade out behind the runner, so that they don't block the camera's view.
    Ref<Material> m_fadingMaterial;

    Ref<Material> m_solidMaterial;
    float m_opacity = 1;

    DESCRIBE(Wall, Obstacle, m_fadingMaterial)
};
