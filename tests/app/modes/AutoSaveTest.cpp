#include "app/modes/AutoSave.h"
#include "common/saves/PropertyStore.h"
#include "support/CoreTest.h"
#include "support/EventLog.h"

namespace {

using AutoSaveTest = CoreTest;

TEST_F(AutoSaveTest, SavesAtTheEndOfTheFrameInWhichThereIsMuchToLose) {
    const AutoSave autoSave;
    PropertyStore::SetTuningInitialised();
    PropertyStore::Load();
    const EventLog events;
    void (*const moments[])() = {[] { EventDispatch::GenerateEvent("MainMenuActive"); },
                                 [] { EventDispatch::GenerateEvent("OnRingsBanking"); },
                                 [] { EventDispatch::GenerateEvent("OnZoltDeath", "Fall"); },
                                 [] { EventDispatch::GenerateEvent("OnGameFinished"); }};
    int saves = 0;
    for (const auto moment : moments) {
        moment();
        EXPECT_EQ(events.Count("OnGameDataSaveRequest"), saves);
        RunFrames(1);
        EXPECT_EQ(events.Count("OnGameDataSaveRequest"), ++saves);
    }
}

}
