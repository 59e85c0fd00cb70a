/*
 * Gives the builder tests a running game and short ways to the site that is loaded at the moment.
 * The accessors look up their singletons on each call, so they keep no reference across a change
 * of zone, but they dereference the result unchecked. Wait for BuilderSceneSpawner::IsReady before
 * using them after a reset or a restart.
 */
#pragma once
#include "menus/builder/BuilderLocation.h"
#include "menus/builder/BuilderPin.h"
#include "menus/builder/BuilderPinManager.h"
#include "menus/builder/BuilderSceneSpawner.h"
#include "play/PlayedGameTest.h"
#include "progress/animals/AnimalFriendManager.h"
#include "progress/animals/AnimalFriendStorage.h"
#include "progress/levels/ProgressionManager.h"
#include "progress/levels/XpSystem.h"
#include "progress/wallets/GemStorage.h"
#include "progress/zones/HappinessSystem.h"
#include "run/track/zones/TrackDatabaseAccessor.h"
#include "run/track/zones/ZoneInfo.h"

class BuilderTest : public PlayedGameTest {
protected:
    static BuilderPinManager& Site() { return *BuilderPinManager::Instance(); }
    static BuilderPin& Pin(int index) { return *Site().Pins()[index]; }
    static HappinessSystem& Happiness() { return *HappinessSystem::Instance(); }
    // Gives the pins on offer as indices into Pins(), in the order of the offer and not sorted.
    static std::vector<int> Offered() {
        std::vector<int> indices;
        for (const Ref<BuilderPin>& pin : Site().ActivePins())
            indices.push_back(int(std::ranges::find(Site().Pins(), pin) - Site().Pins().begin()));
        return indices;
    }

    // Starts a new game and waits for the main menu, with the site of the first zone behind it.
    void Begin(std::vector<std::string> arguments = {}) {
        ASSERT_TRUE(Install(1, std::move(arguments)));
        ASSERT_TRUE(RunUntil(&BuilderSceneSpawner::IsReady));
    }
    static void OpenAllZones() {
        // The event zone also has to be made available, in addition to the unlocking that all
        // zones get below.
        ProgressionManager::Instance()->SetEventZoneAvailable(TrackZone::Fungmoor, true);
        for (TrackDatabase::ZoneInfo& zone : TrackDatabaseAccessor::Instance()->Database().Zones()) zone.Unlock();
    }
    static void ResetTo(TrackZone zone) {
        // The start zone has to be set before the event goes out, because the event itself does
        // not name a zone.
        TrackDatabaseAccessor::Instance()->SetStartZone(int(zone));
        EventDispatch::GenerateEvent("ResetTrackState");
    }
    static void Give(int tweelos, int gems) {
        // The number is added to the animals already held, so Give(0, 10) changes only the gems.
        AnimalFriendManager::Instance()->Storage().AlterAnimalCount(AnimalFriendType::Tweelo, tweelos);
        if (gems > 0) GemStorage::Instance()->AwardGems(gems, "Test", "", /*sendAnalytics=*/false);
    }
};
