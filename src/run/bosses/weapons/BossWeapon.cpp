#include "run/bosses/weapons/BossWeapon.h"
#include "run/bosses/Boss.h"
#include "run/bosses/looks/BossAudioController.h"
#include "run/player/collisions/CollisionResolver.h"

REGISTER_TYPE(BossWeapon);

namespace {

class BossWeaponCollisionResolver final : public CollisionResolver {
public:
    BossWeaponCollisionResolver() : CollisionResolver(ResolutionType::ZoltDeath) {}

private:
    void ProcessMotionState(const MotionState&, bool heldRings, bool ghosted) override {
        using enum ResolutionType;
        SetResolution(ghosted ? Nothing : heldRings ? ZoltStumble : ZoltDieForwards);
    }
};

}

void BossWeapon::OnCreate() {
    Hazard::OnCreate();
    SetCollisionResolver(std::make_unique<BossWeaponCollisionResolver>());
}

void BossWeapon::OnDisable() { m_tracker.reset(); }

void BossWeapon::PlayHitSound() {
    if (const Ref<Boss> boss = Boss::GetInstance()) boss->AudioController()->PlayHitCharacterSFX();
}
