#pragma once
#include "core/Engine.h"

namespace engine {
class Image;
}

// Lets small pictures fly from a bone of the runner to an element of the HUD, each along half an ellipse. The subclass
// says when, and shapes the way. They are only to be seen.
class HudContent_TrajectoryParticles : public Component {
protected:
    struct PoolEntry {
        Ref<Image> m_image;
        bool m_free = true;
        float m_timeTravelling = 0;
        Vector3 m_origin, m_destiny;
        // The ellipse: its half axes and its tilt, and radians a second.
        Vector3 m_center;
        float m_a = 0, m_b = 0, m_phi = 0, m_speed = 0;
    };

    void OnStart() override;
    void OnUpdate() override;

    virtual void CheckItemsToRelease() = 0;
    virtual void BuildTrajectory(PoolEntry& entry) const = 0;

    // Authored
    int m_poolSize = 20;
    float m_travelSpeed = 1.5f; // flights a second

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

    // Authored
    Ref<Image> m_sourceObject;  // the first picture; the others are copies
    Ref<Object> m_targetObject; // else the named reference of an overlay
    std::string m_referenceOverlayID = "s_overlay_ring_banking", m_referenceObjectID = "BankingTarget";
    std::string m_boneID;
    float m_bankingSpeed = 50; // released a second

    std::vector<PoolEntry> m_itemsPool;
    std::size_t m_currentEntry = 0;
    int m_flying = 0;

    DESCRIBE(HudContent_TrajectoryParticles, Component, m_poolSize, m_travelSpeed, m_sourceObject, m_targetObject,
             m_referenceOverlayID, m_referenceObjectID, m_boneID, m_bankingSpeed)
};
