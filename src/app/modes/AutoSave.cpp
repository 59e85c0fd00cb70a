#include "app/modes/AutoSave.h"
#include "common/events/EventDispatch.h"
#include "common/saves/PropertyStore.h"
#include "engine/base/StartupTask.h"

namespace {

const StartupTask listen(StartupTask::BeforeFirstScene, [] { Shared<AutoSave>(); });

}

AutoSave::AutoSave() {
    // Save before all other listeners are called: an exception in one of them would prevent saving.
    constexpr auto first = EventDispatch::Priority::Highest;
    EventDispatch::RegisterInterest("MainMenuActive", this, &AutoSave::Save, first);
    EventDispatch::RegisterInterest("OnRingsBanking", this, &AutoSave::Save, first);
    EventDispatch::RegisterInterest("OnZoltDeath", this, &AutoSave::Event_OnZoltDeath, first);
    EventDispatch::RegisterInterest("OnGameFinished", this, &AutoSave::Save, first);
}

void AutoSave::Save() { PropertyStore::SaveDelayed(); }
