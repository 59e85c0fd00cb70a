/*
 * Checks saving and loading of the player's progress through real files in the data folder. Purse
 * stands for a game system: it takes its rings from the load event and stores them when a save is
 * requested. SaveStore restarts the game between the two, so a value returned by Boot has gone
 * through the file. The other tests disturb this path with failing disk steps, damaged or missing
 * files, throwing listeners and broken texts from the server, and check which progress survives.
 */
#include "common/saves/PropertyStore.h"
#include "common/events/LoadEvent.h"
#include "common/saves/SaveFile.h"
#include "common/time/Utilities.h"
#include "core/QVCRC32.h"
#include "engine/io/Disk.h"
#include "engine/io/Files.h"
#include "engine/io/Folders.h"
#include "engine/io/Paths.h"
#include "support/CoreTest.h"
#include "support/EventLog.h"
#include "support/ExpectedErrors.h"
#include "support/TemporaryFolder.h"

using testing::ElementsAre, testing::HasSubstr, testing::IsEmpty, testing::MatchesRegex, testing::SizeIs;

namespace {

struct Purse : Tracked {
    Purse() {
        LoadEvent::RegisterInterest(this, &Purse::Load);
        EventDispatch::RegisterInterest("OnGameDataSaveRequest", this, &Purse::Save);
    }
    void Load(const ActiveProperties& properties) { rings = properties.GetInt("RingsHeld"); }
    void Save() { PropertyStore::Store("RingsHeld", rings); }

    // Stays -1 until a load event arrives, which differs from the 0 of a new game.
    int rings = -1;
};

// Throws on each load and save request. The highest priority puts it ahead of Purse when saving,
// so Purse is reached only if the dispatcher carries on after an exception.
struct Failing : Tracked {
    Failing() {
        LoadEvent::RegisterInterest(this, &Failing::Load);
        EventDispatch::RegisterInterest("OnGameDataSaveRequest", this, &Failing::Fail,
                                        EventDispatch::Priority::Highest);
    }
    void Load(const ActiveProperties&) { Fail(); }
    void Fail() { throw std::runtime_error("out of order"); }
};

class SaveStore : public CoreTest {
protected:
    // Uses an empty content package, so that no packaged file can affect the tests.
    SaveStore() {
        Folders::SetPackage(m_emptyPackage.Path());
        Restart();
    }

    // Restarts the game and loads the save. Returns the number of rings that were loaded.
    int Boot() {
        // The order matters. The old purse goes before the restart that ends its game, and the new
        // one must be registered before Load, or it would miss the event and keep -1.
        m_purse.reset();
        Restart();
        PropertyStore::SetTuningInitialised();
        m_purse.emplace();
        PropertyStore::Load();
        return m_purse->rings;
    }
    void SaveRings(int rings) {
        m_purse->rings = rings;
        PropertyStore::SaveImmediate();
        // The file is written in the background, so without this wait a test could read it too
        // early.
        BackgroundWriter::Finish();
    }
    static const ActiveProperties& Active() { return PropertyStore::GetActiveProperties(); }
    static std::string FileText() { return Files::Read(SaveFile::Path()).value_or("no file"); }
    static std::string DamagedText() {
        return Files::Read(Paths::Join(Folders::Data(), "save.damaged.txt")).value_or("no file");
    }

    TemporaryFolder m_emptyPackage;
    std::optional<Purse> m_purse;
};

TEST_F(SaveStore, ValuesOfEveryKindComeBackAfterARestart) {
    Boot();
    EXPECT_TRUE(Active().freshSavegame);
    const DateTime date = DateTime::FromParts(2024, 3, 5, 13, 7, 9).value();
    PropertyStore::Store("Coins", 1);
    PropertyStore::Store("Gone", 1);
    PropertyStore::Store("Title", "春🌸\r\nfair");
    // Names are compared without regard to case, so this removes "Gone".
    PropertyStore::Remove("GONE");
    // Replaces the value of "Coins" but keeps the place and spelling of the first store, as the
    // file below shows.
    PropertyStore::Store("coins", 5'000'000'000);
    PropertyStore::Store("Share\nof it", 0.5f);
    PropertyStore::Store("Seen", true);
    PropertyStore::Store("When", Utilities::DateTimeToString(date));
    SaveRings(20);
    // The second line counts the pairs. Each line break within a name or value has become a space,
    // because the format has one item per line. RingsHeld comes last, since Purse stores it only
    // once the save is requested.
    const std::string lines = "-3\n6\nCoins\n5000000000\nTitle\n春🌸  fair\nShare of it\n0.5\nSeen\nTrue\n"
                              "When\n3/5/2024 1:07:09 PM\nRingsHeld\n20\n";
    // The checksum covers the lines plus a constant text that is not in the file itself.
    EXPECT_EQ(FileText(), lines + ToText(QVCRC32::Generate(lines + "Saltmere Tide", QVCRC32::Case::AsIs)) + "\n");

    EXPECT_EQ(Boot(), 20);
    EXPECT_FALSE(Active().freshSavegame);
    EXPECT_EQ(Active().GetLong("COINS"), 5'000'000'000);
    // Five billion does not fit an int, so the default is returned instead of a truncated number.
    EXPECT_EQ(Active().GetIntWithDefault("Coins", 7), 7);
    EXPECT_EQ(Active().GetPropertyCount("coins"), 0);
    EXPECT_EQ(Active().GetFloat("Share\nof it"), 0.5f);
    EXPECT_TRUE(Active().GetBool("Seen"));
    EXPECT_EQ(Active().GetDateTime("When"), date);
    EXPECT_EQ(Active().GetDateTime("Title"), DateTime::Min());
}

TEST_F(SaveStore, ALoadMayTakeTheProgressFromElsewhere) {
    Boot();
    const PropertyStore::LoadDelegateCallBack deliver = [] {
        PropertyStore::Store("RingsHeld", 70);
        return true;
    };
    // Returning true tells Load that the delegate has supplied the progress.
    PropertyStore::AddLoadDelegateEvent(deliver);
    PropertyStore::Load(/*loadDelegates=*/true);
    EXPECT_EQ(m_purse->rings, 70);
    EXPECT_EQ(Active().MetadataString(),
              "Origin: Remote, Fresh Game: False, Data ever got from cloud: True, Number of elements: 1");
    PropertyStore::RemoveLoadDelegateEvent(deliver);
    PropertyStore::Load(/*loadDelegates=*/true);
    // Nothing was saved to a file, so without the delegate a new game begins and the 70 rings are
    // gone.
    EXPECT_EQ(m_purse->rings, 0);
}

TEST_F(SaveStore, ManyRequestsGiveOneSaveAtTheEndOfTheFrame) {
    Boot();
    const EventLog events;
    // The second round shows that a finished save does not block later requests.
    for (int saves = 0; saves < 2; ++saves) {
        for (int i = 0; i < 20; ++i) PropertyStore::SaveDelayed();
        EXPECT_EQ(events.Count("OnGameDataSaveRequest"), saves);
        RunFrames(1);
        EXPECT_EQ(events.Count("OnGameDataSaveRequest"), saves + 1);
    }
}

TEST_F(SaveStore, NothingIsSavedTooEarlyOrOnceDisabled) {
    PropertyStore::Load();
    PropertyStore::SaveImmediate(); // must not save, because the tuning has not been loaded
    PropertyStore::SetTuningInitialised();
    PropertyStore::Reset();
    PropertyStore::SaveImmediate(); // must not save, because no save has been loaded
    PropertyStore::Load();
    PropertyStore::PermanentDisablePropertyStore();
    PropertyStore::Load();
    PropertyStore::Store("Coins", 1);
    PropertyStore::SaveImmediate();
    EXPECT_EQ(Active().GetPropertyCount(), 0);
    EXPECT_FALSE(Files::Exists(SaveFile::Path()));
}

TEST_F(SaveStore, SurvivesAFailureAtAnyWrite) {
    Boot();
    SaveRings(10);
    int failAt = 0;
    // Fails one disk step later in each round until the save gets through without reaching the
    // fault. With four steps, rounds 0 to 3 fail, round 4 succeeds and failAt ends at 5.
    for (bool struck = true; struck; ++failAt) {
        {
            const ExpectedErrors errors;
            const Disk::Fault fault(Disk::Step::Any, failAt);
            SaveRings(20);
            struck = fault.Struck();
            EXPECT_THAT(errors.Texts(), SizeIs(struck));
        }
        EXPECT_EQ(PropertyStore::GetState(), PropertyStore::State::Idle);
        // A failed save must leave the earlier 10 intact; half a file or a new game would show
        // here.
        ASSERT_EQ(Boot(), struck ? 10 : 20) << "at step " << failAt;
    }
    EXPECT_GT(failAt, 4); // opening, writing, flushing and renaming can all fail
}

TEST_F(SaveStore, NeverWritesWhatTheNextStartWouldRefuse) {
    Boot();
    SaveRings(10);
    // Makes the text larger than a load accepts. The save is refused with an error and the file
    // keeps its 10 rings, until the property is removed and saving works again.
    PropertyStore::Store("Event", std::string(4'500'000, 'e'));
    {
        const ExpectedErrors errors;
        SaveRings(20);
        EXPECT_THAT(errors.Texts(), ElementsAre(HasSubstr("so large")));
    }
    PropertyStore::Remove("Event");
    EXPECT_EQ(PropertyStore::GetPropertiesFromFileContents(FileText())->Find("RingsHeld")->value, "10");
    SaveRings(30);
    EXPECT_EQ(Boot(), 30);
}

TEST_F(SaveStore, ADamagedSaveIsCopiedAndThePreviousOneStandsIn) {
    constexpr int previous = 10;
    const struct {
        std::string text;
        // What can be rescued from the damaged text itself when there is no previous save. A wrong
        // count or a missing checksum still yields the 7, but a previous save is preferred to it.
        int rings, ringsWithoutPrevious;
        // False only for the last case: mixed line ends, the first line "-x" and a checksum that
        // does not match are all accepted.
        bool isDamaged = true;
    } cases[] = {
        {"", previous, 0},
        {"+3\n1\nRingsHeld\n7\n1\n", previous, 0},
        {"-3\nl\nRingsHeld\n7\n1\n", previous, 0},
        {"-3\n2\nRingsHeld\n7\nringsheld\n8\n1\n", previous, 0},
        {"-3\n0\nRingsHeld\n7\n1\n", previous, 0},
        {"-3\n4000000000\nRingsHeld\n7\n1\n", previous, 7},
        {"-3\n1\nRingsHeld\n7", previous, 7},
        {"-3\n1\nRingsHeld\n7" + std::string(5'000'000, '\n'), previous, 0},
        {"-x\r\n1\rRingsHeld\r\n7\nanother checksum\n", 7, 7, false},
    };
    for (const auto& damaged : cases)
        for (const bool hasPrevious : {true, false}) {
            SCOPED_TRACE(damaged.text.substr(0, 40));
            Files::DeleteFolder(Folders::Data()).value();
            Boot();
            SaveRings(previous);
            // The second save turns the first, with 10 rings, into the previous one.
            if (hasPrevious) SaveRings(20);
            Files::Write(SaveFile::Path(), damaged.text).value();

            const ExpectedErrors errors;
            EXPECT_EQ(Boot(), hasPrevious ? damaged.rings : damaged.ringsWithoutPrevious);
            EXPECT_THAT(errors.Texts(), SizeIs(damaged.isDamaged));
            // Comparing inside EXPECT_TRUE keeps five megabytes of text out of a failure message.
            EXPECT_TRUE(DamagedText() == (damaged.isDamaged ? damaged.text : "no file"));
            EXPECT_TRUE(FileText() == damaged.text) << "without a file, a killed game would begin anew";
            SaveRings(30);
            EXPECT_EQ(Boot(), 30);
        }
}

TEST_F(SaveStore, ASaveThatCannotBeOpenedJustNowIsLeftAlone) {
    Boot();
    SaveRings(10);
    {
        const ExpectedErrors errors;
        // Being denied access says nothing about the content. The file must not count as damaged,
        // and the save of 1 ring that follows must not replace it.
        const Disk::Fault unreadable(Disk::Step::Open, 0, EACCES);
        PropertyStore::Load();
        SaveRings(1);
    }
    EXPECT_EQ(DamagedText(), "no file");
    EXPECT_EQ(Boot(), 10);
}

TEST_F(SaveStore, ADamagedSaveThatCannotBeCopiedIsNotOverwritten) {
    Files::Write(SaveFile::Path(), "damaged").value();
    const std::string copy = Paths::Join(Folders::Data(), "save.damaged.txt");
    // A folder that is not empty occupies the path of the copy, so copying fails.
    Files::CreateFolder(copy + "/in the way").value();
    const ExpectedErrors errors;
    Boot();
    SaveRings(1);
    EXPECT_EQ(FileText(), "damaged");
    Files::DeleteFolder(copy).value();
    // With the path free again, the save first makes the copy and then overwrites the damaged
    // file.
    SaveRings(2);
    EXPECT_EQ(DamagedText(), "damaged");
    EXPECT_EQ(Boot(), 2);
}

TEST_F(SaveStore, WithoutAFileANewGameBegins) {
    Boot();
    SaveRings(10);
    SaveRings(20);
    Files::Delete(SaveFile::Path()).value();
    // The previous save with 10 rings exists but is not used, since it stands in only for a
    // damaged file and not for a missing one.
    EXPECT_EQ(Boot(), 0);
    EXPECT_TRUE(Active().freshSavegame);
}

TEST_F(SaveStore, AFailingListenerKeepsNobodyFromLoadingOrSaving) {
    PropertyStore::SetTuningInitialised();
    // Created before the purse, so its load handler is registered first.
    const Failing failing;
    m_purse.emplace();
    const ExpectedErrors errors;
    PropertyStore::Load();
    SaveRings(10);
    SaveRings(20);
    m_purse->rings = 0;
    PropertyStore::Load();
    EXPECT_EQ(m_purse->rings, 20);
    // Two loads and two saves report one error each.
    EXPECT_EQ(std::ranges::count(errors.Texts(), "out of order"), 4);
}

TEST_F(SaveStore, OnlyASaveOrNothingFromTheServerReplacesTheProgress) {
    Boot();
    SaveRings(10);
    const std::string fromServer = PropertyStore::GetSaveContentsString();
    SaveRings(20);
    // A text from the server is judged more strictly than the local file: a count that is too high
    // or a missing checksum is refused here, though the same faults in a file still yield the
    // rings.
    for (const char* broken : {"<html>", "-3\nmany\n", "-", "-3\n40\nRingsHeld\n7\n", "-3\n1\nRingsHeld\n12",
                               "-3\n1\nRingsHeld\n", "-3\n1\nA\n1\nRingsHeld\n7\n99\n"}) {
        const ExpectedErrors errors;
        const EventLog events;
        EXPECT_FALSE(PropertyStore::ProcessSaveString(broken));
        EXPECT_THAT(errors.Texts(), ElementsAre(HasSubstr("no save")));
        // A refused text must not even raise a load event, or listeners would drop their progress.
        EXPECT_THAT(events.Lines(), IsEmpty());
        EXPECT_EQ(Active().GetInt("RingsHeld"), 20);
    }
    EXPECT_EQ(Boot(), 20);

    EXPECT_TRUE(PropertyStore::ProcessSaveString(fromServer));
    EXPECT_EQ(m_purse->rings, 10);
    EXPECT_EQ(FileText(), fromServer);

    // Empty text means that the server has no save. The progress starts anew and the previous save
    // is deleted too, so it cannot come back later.
    EXPECT_TRUE(PropertyStore::ProcessSaveString(""));
    EXPECT_THAT(Files::List(Folders::Data(), "save*").value(), ElementsAre(SaveFile::Path()));
    EXPECT_EQ(m_purse->rings, 0);
    EXPECT_THAT(FileText(), MatchesRegex("-3\n0\n[0-9]+\n"));
}

}
