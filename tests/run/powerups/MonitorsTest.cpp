/*
 * Drives the ring meter and the timed pick-ups with held rings, raised events and simulated time,
 * then reads their state and the events they sent. The monitors are reached through their
 * singletons, so within a test the state left by one step carries into the next. The order of
 * raised events and elapsed time is therefore part of what is tested.
 */
#include "run/RunObjectsTest.h"
#include "support/CharacterTuning.h"

namespace {

class MonitorsTest : public RunObjectsTest {
protected:
    static VriskMeter& Meter() { return *VriskMeter::Instance(); }
    // Adds to the rings already held, so repeated calls build up. The frame lets the run react to
    // the new count.
    void TakeRings(int count) {
        RingStorage::SetHeldRings(RingStorage::HeldRings() + count);
        RunFrames(1);
    }
    // Four rings fill the meter. The gauge needs more than 0.6 and at most 0.7 seconds to rise, so
    // the trigger must not be raised earlier.
    void FillAndStartMeter() {
        TakeRings(4);
        RunSeconds(0.7);
        Raise("OnVriskAutoTrigger");
    }
    static void ActivateAll() {
        MagnetMonitor::Instance()->Activate();
        ShieldMonitor::Instance()->Activate();
        X2PickupMonitor::Instance()->Activate();
    }
    // The letters keep a fixed order, so "MX" means magnet and X2 without a shield, and an empty
    // text means that nothing runs.
    static std::string Running() {
        return fmt::format("{}{}{}", MagnetMonitor::IsMagnetised() ? "M" : "", ShieldMonitor::IsShielded() ? "S" : "",
                           X2PickupMonitor::IsPickupActive() ? "X" : "");
    }
};

TEST_F(MonitorsTest, TheGaugeRisesSmoothlyAndIsFilledOnce) {
    TakeRings(6);
    RunSeconds(0.6);
    EXPECT_FALSE(Meter().CanVriskMeterBeTriggered());
    RunSeconds(0.1);
    EXPECT_TRUE(Meter().CanVriskMeterBeTriggered());
    // Of the six rings taken, only the four that fit are counted.
    EXPECT_EQ(Meter().IncrementedRings(), 4);

    Raise("OnRingBankRequest");
    RunSeconds(1);
    EXPECT_EQ(Meter().Value(), 1);
    EXPECT_EQ(m_events.Count("OnVriskMeterFilled"), 1);
}

TEST_F(MonitorsTest, ALevelBeyondTheTableFillsNothing) {
    TuneCharacters(1, /*maxLevel=*/7);
    PowerUpsInventory::QZUpgrade(PowerUpType::VriskLength, "Zolt", 7);
    TakeRings(1);
    RunSeconds(1);
    EXPECT_EQ(Meter().Value(), 0);
}

// A stopped burn leaves the boost running, so "stops" is also the expected IsVrisking() after two
// seconds in the spring. In the other two cases the boost runs out meanwhile.
TEST_F(MonitorsTest, OnlyAnOrdinarySpringBeforeTheWarningStopsTheBurning) {
    const struct {
        SpringTV::Type spring;
        double after;
        bool stops;
    } cases[] = {
        {SpringTV::Type::Random, 0.2, true}, {SpringTV::Type::Boss, 0.2, false}, {SpringTV::Type::Random, 0.8, false}};
    for (const auto& [spring, after, stops] : cases) {
        FillAndStartMeter();
        RunSeconds(after);
        Raise("OnSpringStart", spring);
        RunSeconds(2);
        EXPECT_EQ(VriskMeter::IsVrisking(), stops);
        Raise("OnSpringEnd");
        RunSeconds(1);
        EXPECT_FALSE(VriskMeter::IsVrisking());
    }
    EXPECT_EQ(m_events.Count("OnVriskFinishingSoon"), 3);
    EXPECT_EQ(m_events.Count("OnVriskFinished"), 3);
}

TEST_F(MonitorsTest, NoBoostStartsInASpringOrAfterADeath) {
    Raise("OnSpringStart", SpringTV::Type::Random);
    FillAndStartMeter();
    Raise("OnSpringEnd");
    // The request is still pending here. The death comes before the next frame could turn it into
    // a start.
    Meter().Trigger_VriskMeterSelected();
    ASSERT_TRUE(VriskMeter::RequestingVrisk());
    Raise("OnZoltDeath", "Fall");
    RunFrames(1);
    EXPECT_FALSE(m_events.Has("OnVriskStarted"));
}

// A pick-up lasts between 0.9 and 1.1 seconds. The shield taken again after 0.9 therefore still
// runs at 1.8, and the magnet outlasts 1.4 seconds when a revive's head start comes between.
TEST_F(MonitorsTest, PickUpsEndByTheirOwnRules) {
    const struct {
        const char* what;
        std::function<void()> happen;
        const char* left;
    } cases[] = {
        {"little time", [&] { RunSeconds(0.9); }, "MSX"},
        {"their time", [&] { RunSeconds(1.1); }, ""},
        {"a second helping", [&] { RunSeconds(0.9), ShieldMonitor::Instance()->Activate(), RunSeconds(0.9); }, "S"},
        {"a stumble", [] { Raise("OnZoltStumble"); }, "MX"},
        {"two stumbles", [] { Raise("OnZoltStumble"), Raise("OnZoltStumble"); }, "X"},
        {"a death", [] { Raise("OnZoltDeath", "Fall"); }, ""},
        {"a revive's head start", [&] { RunSeconds(0.5), Raise("ReviveHeadStartActivated"), RunSeconds(0.9); }, "M"},
        {"a spring", [&] { Raise("OnSpringStart", SpringTV::Type::Random), RunSeconds(2); }, "MS"},
        {"their time, in the run after one that ended in a spring", [&] { RunSeconds(1.1); }, ""},
        {"one taken after the run", [] { Raise("OnGameFinished"), ActivateAll(); }, ""},
    };
    // The rows share one run object and must stay in order: the row after the spring checks that
    // time counts again in a new run.
    for (const auto& [what, happen, left] : cases) {
        Raise("OnNewGameStarted");
        ActivateAll();
        happen();
        EXPECT_EQ(Running(), left) << what;
    }
}

// The first magnet lowers its chance from 30 to 20, and a second lowers it no further.
TEST_F(MonitorsTest, APickUpIsRarerForTheRestOfTheRun) {
    for (int i = 0; i < 2; ++i) {
        MagnetMonitor::Instance()->Activate();
        EXPECT_EQ(MagnetMonitor::Instance()->SpawnChance(), 20);
    }
    EXPECT_EQ(ShieldMonitor::Instance()->SpawnChance(), 30);
    Raise("OnNewGameStarted");
    EXPECT_EQ(MagnetMonitor::Instance()->SpawnChance(), 30);
}

TEST_F(MonitorsTest, ADeadRunnerGetsOnlyTheFreeHeadStartOfARevive) {
    Give(PowerUpType::HeadStart, 1);
    Raise("OnZoltDeath", "Fall");
    Raise("HeadStartActivated", false);
    RunFrames(2);
    EXPECT_FALSE(HeadstartMonitor::IsHeadstarting());

    Raise("ReviveHeadStartActivated");
    RunSeconds(0.5);
    EXPECT_TRUE(HeadstartMonitor::IsHeadstartNearlyFinished());
    RunSeconds(0.6);
    EXPECT_EQ(m_events.Count("HeadStartFinished"), 1);
    // The revive's head start is not taken from the stock, so the one given above is left.
    EXPECT_EQ(Owned(PowerUpType::HeadStart), 1);
}

}
