#pragma once
#include "core/Engine.h"

class RingGenerator;

// Announces each path of rings that the runner has taken whole. On the ring object; its step comes before that of the
// RingRender, which clears the marks that it looks for.
class RingStreak : public Component {
protected:
    void OnStart() override;
    void OnUpdate() override;

private:
    Ref<RingGenerator> m_ringGenerator;

    DESCRIBE(RingStreak, Component)
};
