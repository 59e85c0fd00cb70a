#include "run/track/objects/Spring.h"
#include "common/events/EventDispatch.h"
#include "run/powerups/Boosters.h"

REGISTER_TYPE(Spring);

void Spring::OnCreate() {
    SpawnableObject::OnCreate();
    // The collider must be on a direct child, because RunnerContacts looks for the spring on the collider's parent.
    m_collider = GetObject().FindBelow<Collider>();
    EventDispatch::RegisterInterest("OnNewGameStarted", this, &Spring::RefreshBoosterAura);
}

void Spring::SetTV(SpringTV& tv) {
    m_tv = tv;
    tv.GetObject().SetParent(GetObject());
}

void Spring::Arm() {
    SetTouchable(true);
    RefreshBoosterAura();
}

void Spring::SetTouchable(bool touchable) {
    if (m_collider) m_collider->SetEnabled(touchable);
}

void Spring::RefreshBoosterAura() {
    if (Active() && m_boosterParticles) StartRoutine(ShowBoosterAura());
}

Routine Spring::ShowBoosterAura() {
    co_await NextFrame(); // wait until the boosters of a new run have been activated
    const bool boosted = Boosters::IsBoosterActive(PowerUpType::Booster_SpringBonus);
    m_boosterParticles->GetObject().SetActive(boosted);
    if (boosted) m_boosterParticles->Play();
    else m_boosterParticles->StopAndClear();
}
