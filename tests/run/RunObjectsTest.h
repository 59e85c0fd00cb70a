#pragma once
#include "core/systems/ProcessManager.h"
#include "progress/characters/CharacterSaveDataManager.h"
#include "progress/powerups/PowerUpsInventory.h"
#include "progress/wallets/GemStorage.h"
#include "progress/wallets/RingStorage.h"
#include "run/powerups/monitors/HeadstartMonitor.h"
#include "run/powerups/monitors/MagnetMonitor.h"
#include "run/powerups/monitors/ShieldMonitor.h"
#include "run/powerups/monitors/VriskMeter.h"
#include "run/powerups/monitors/VriskMonitor.h"
#include "run/powerups/monitors/X2PickupMonitor.h"
#include "run/rings/RingGenerator.h"
#include "support/CoreTest.h"
#include "support/EventLog.h"
#include "support/FlowText.h"

// Test fixture with the wallets, the boost meter and the power-up monitors of a run, but without a runner or a track.
// There is no tuning, so power-ups last a second.
class RunObjectsTest : public CoreTest {
protected:
    RunObjectsTest() {
        ProcessManager::RegisterSystem<CharacterSaveDataManager>();
        Make<RingGenerator>().GetObject().Add<RingStorage>();
        AddAuthored<VriskMeter>(Object::Make("Meter"), "{ perRingPickUpValue: [0.25, 0.5] }");
        Make<VriskMonitor>();
        Make<HeadstartMonitor>();
        Make<MagnetMonitor>();
        Make<ShieldMonitor>();
        Make<X2PickupMonitor>();
        Make<PowerUpsInventory>();
        Make<GemStorage>();
        RunFrames(1);
        Raise("OnNewGameStarted");
    }

    static void Raise(EventName name, const auto&... arguments) { EventDispatch::GenerateEvent(name, arguments...); }
    static void Give(PowerUpType type, int count) {
        PowerUpsInventory::ModifyPowerUpCount(type, "Zolt", count, "Test", {}, false);
    }
    static int Owned(PowerUpType type) { return PowerUpsInventory::GetPowerUpCount(type, "Zolt"); }

    EventLog m_events;
};
