#include "run/rings/RingStreak.h"
#include "app/EventDispatch.h"
#include "player/Zolt.h"
#include "player/looks/ZoltRenderManager.h"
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
