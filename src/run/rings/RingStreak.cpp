#include "run/rings/RingStreak.h"
#include "common/events/EventDispatch.h"
#include "run/player/Zolt.h"
#include "run/player/looks/ZoltRenderManager.h"
#include "run/rings/RingGenerator.h"

REGISTER_TYPE(RingStreak);

void RingStreak::OnStart() { m_ringGenerator = GetObject().Get<RingGenerator>(); }

void RingStreak::OnUpdate() {
    for (const auto& sequence : m_ringGenerator->GetSequences()) {
        if (!sequence->StreakCompleted()) continue;
        sequence->GenerateStreakEvent("OnRingStreakCompleted");
        if (const Ref<ZoltRenderManager> effects = Zolt::RenderManager()) effects->PlayRingStreakParticles();
    }
}
