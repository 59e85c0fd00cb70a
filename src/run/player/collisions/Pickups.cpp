#include "run/player/collisions/Pickups.h"
#include "progress/powerups/PowerUpsInventory.h"
#include "progress/stats/PlayerStats.h"
#include "progress/stats/StatListener.h"
#include "run/collectables/cards/TrackCardCollectable.h"
#include "run/player/Zolt.h"
#include "run/player/looks/ZoltAudioControl.h"
#include "run/powerups/Powerup.h"
#include "run/powerups/monitors/MagnetMonitor.h"
#include "run/powerups/monitors/ShieldMonitor.h"
#include "run/powerups/monitors/X2PickupMonitor.h"
#include "run/rings/RingPickupMonitor.h"
#include "run/track/objects/SpawnedCollectibleObject.h"
#include "services/analytics/GameAnalyticsCollector.h"

namespace {

using Kind = TrackEntity::Kind;

// Chooses a random kind of power-up, weighted by the spawn chances.
Kind DrawRandomKind() {
    const std::pair<Kind, float> chances[] = {{Kind::MagnetPowerup, MagnetMonitor::Instance()->SpawnChance()},
                                              {Kind::ShieldPowerup, ShieldMonitor::Instance()->SpawnChance()},
                                              {Kind::X2Powerup, X2PickupMonitor::Instance()->SpawnChance()},
                                              {Kind::Ring, PowerUpsInventory::RingPickupChance()}};
    float whole = 0;
    for (const auto& [kind, chance] : chances) whole += chance;
    float drawn = Random::Range(0.0f, whole);
    for (const auto& [kind, chance] : chances) {
        drawn -= chance;
        if (drawn < 0) return kind;
    }
    return Kind::Ring;
}

void Grant(Kind kind) {
    ZoltAudioControl& audio = *Zolt::AudioControl();
    if (kind == Kind::Ring) {
        RingPickupMonitor::Instance()->PickupRings(PowerUpsInventory::GetRingsForRingsPickup(), true);
        audio.PlayPowerUpRingsPickupSFX();
    } else if (kind == Kind::MagnetPowerup) {
        MagnetMonitor::Instance()->Activate();
        audio.PlayPowerUpMagnetPickupSFX();
    } else if (kind == Kind::ShieldPowerup) {
        ShieldMonitor::Instance()->Activate();
        audio.PlayPowerUpShieldPickupSFX();
    } else if (kind == Kind::X2Powerup) {
        X2PickupMonitor::Instance()->Activate();
        audio.PlayPowerUpX2PickupSFX();
    }
}

void PickUp(Powerup& powerup) {
    using enum PlayerStats::StatNames;
    for (const auto stat : {PowerupsPicked_Total, PowerupsPicked_Session, PowerupsPicked_Run})
        PlayerStats::IncreaseStat(stat, 1);
    if (powerup.PowerupType() == Kind::RandomPowerup) powerup.SetPowerupType(DrawRandomKind());

    const Kind kind = powerup.PowerupType();
    Grant(kind);
    GameAnalyticsCollector::PowerUpCollectedEvent(powerup.PowerupTypeName());
    powerup.NotifyCollection();
    StatListener::InvokeStat(StatListener::StatType::CollectPowerUps, kind);
}

}

bool TryPickUp(Object& touched) {
    if (const Ref<Powerup> powerup = touched.Find<Powerup>()) {
        PickUp(*powerup);
        return true;
    }
    Ref<SpawnableObject> item = touched.Find<SpawnedCollectibleObject>();
    if (!item) item = touched.Find<TrackCardCollectable>();
    if (item) item->NotifyCollection();
    return bool(item);
}
