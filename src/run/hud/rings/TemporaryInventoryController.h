#pragma once
#include "common/ui/widgets/AnimatedCounter.h"
#include "core/Engine.h"
#include "engine/animation/ClipPlayer.h"

// The counter of the rings that the runner holds. It hops with each ring, and warns while the next hit would be his
// last. Lives on the HUD, beside its AnimatedCounter.
// Stand-in: it neither fades for springs nor shows another amount than the true one.
class TemporaryInventoryController : public Component {
public:
    Ref<AnimatedCounter> Counter() const { return GetObject().Get<AnimatedCounter>(); }
    Ref<Object> RingIconRectTransform() const { return m_ringIconRectTransform; }
    static bool IsVulnerable();

protected:
    void OnStart() override;
    void OnUpdate() override;

private:
    void ResetForNewRun() { Counter()->UnpauseCounter(0); }

    // Authored
    Ref<ClipPlayer> m_animation; // clips "hop", "pulse" and "restore"
    Ref<Object> m_ringIconRectTransform;

    int m_lastHeld = 0;
    bool m_pulsing = false;

    DESCRIBE(TemporaryInventoryController, Component, m_animation, m_ringIconRectTransform)
};
