#pragma once
#include "run/hud/inventory/InventoryType.h"

namespace engine {
class ClipPlayer;
}

// Base class of the counters in the run's top bar. Active only while visible. Controlled by the
// PermanentInventoryController.
class PermanentInventoryItem : public Component {
public:
    // Called at the start of each run, even if this counter's object is inactive.
    virtual void Initialise(InventoryType type) { m_inventoryType = type; }
    virtual void Intro(bool instant);
    virtual void Outro(bool instant);
    bool OutroInProgress() const { return m_outroInProgress && Active(); }

    virtual void Action_OutroFinished();

protected:
    void PlayIntro(bool instant) const;

    InventoryType m_inventoryType = InventoryType::None;

private:
    // Needs the clips "intro" and "outro". At its end, "outro" must call Action_OutroFinished.
    Ref<ClipPlayer> m_animation;
    bool m_outroInProgress = false;

    DESCRIBE(PermanentInventoryItem, Component, m_animation, Action_OutroFinished)
};
