#pragma once
#include "run/hud/inventory/InventoryType.h"

namespace engine {
class ClipPlayer;
}

// A counter of the run's top bar, which is active only while it shows. The PermanentInventoryController directs it.
class PermanentInventoryItem : public Component {
public:
    // At the start of every run. It may never have been active yet.
    virtual void Initialise(InventoryType type) { m_inventoryType = type; }
    virtual void Intro(bool instant);
    virtual void Outro(bool instant);
    bool OutroInProgress() const { return m_outroInProgress && Active(); }

    virtual void Action_OutroFinished();

protected:
    void PlayIntro(bool instant) const;

    InventoryType m_inventoryType = InventoryType::None;

private:
    Ref<ClipPlayer> m_animation; // authored: clips "intro" and "outro", which ends with Action_OutroFinished
    bool m_outroInProgress = false;

    DESCRIBE(PermanentInventoryItem, Component, m_animation, Action_OutroFinished)
};
