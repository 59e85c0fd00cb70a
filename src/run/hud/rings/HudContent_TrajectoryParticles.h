#pragma once
#include "core/Engine.h"

namespace engine {
class Image;
}

// Lets small images fly from the runner to an element of the HUD. Subclasses decide when, and set the shape of the
// path.
class HudContent_TrajectoryParticles : public Component {
protected:
    struct PoolEntry {
        Ref<Image> m_image;
        bool m_free = true;
        float m_timeTravelling = 0;
        Vector3 m_origin, m_destiny;
        // Centre of the ellipse along which the image flies to the HUD.
        Vector3 m_center;
        // Half axes of the image's elliptical path, its tilt in radians, and the image's speed in radians per second.
        float m_a = 0, m_b = 0, m_phi = 0, m_speed = 0;
    };

    void OnStart() override;
    void OnUpdate() override;

    virtual void CheckItemsToRelease() = 0;
    virtual void BuildTrajectory(PoolEntry& entry) const = 0;

    int m_poolSize = 20;
    float m_travelSpeed = 1.5f; // each image flies for 1 / m_travelSpeed seconds

    float m_itemsToRelease = 0;

private:
    Ref<Object> Target() const;
    void ReleaseDueItems();
    void Launch(PoolEntry& entry, const Object& bone, const Object& target);
    void Move(PoolEntry& entry, const Object& target);
    void Land(PoolEntry& entry);
    void SetVisible(bool visible);

    void Event_PrepareHudNewGame();
    void Event_PauseGameState(bool paused) { SetVisible(!paused); }
    void Event_OnZoltDeath(std::string_view /*reason*/) { SetVisible(false); }
    void Event_OnZoltResurrection() { SetVisible(true); }

    Ref<Image> m_sourceObject;  // the image that flies to the HUD; copied, so that several can fly at once
    Ref<Object> m_targetObject; // destination; if not set, m_referenceObjectID names it
    std::string m_referenceOverlayID = "s_overlay_ring_banking", m_referenceObjectID = "BankingTarget";
    std::string m_boneID;
    float m_bankingSpeed = 50; // how many images, for example of rings, start to fly to the HUD per second

    std::vector<PoolEntry> m_itemsPool;
    std::size_t m_currentEntry = 0;
    int m_flying = 0;

    DESCRIBE(HudContent_TrajectoryParticles, Component, m_poolSize, m_travelSpeed, m_sourceObject, m_targetObject,
             m_referenceOverlayID, m_referenceObjectID, m_boneID, m_bankingSpeed)
};
