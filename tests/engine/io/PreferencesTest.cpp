/*
 * Changes preferences, lets saves fail and restarts the world, then checks which values come back
 * from the file. Restart() ends one world and begins another, so what is read afterwards has been
 * through the disk.
 */
#include "engine/io/Preferences.h"
#include "engine/io/Disk.h"
#include "engine/io/Files.h"
#include "engine/io/Folders.h"
#include "support/WorldTest.h"

using namespace engine;

namespace {

class PreferencesTest : public WorldTest {
protected:
    static std::string Path() { return Folders::Data() + "/preferences"; }
};

TEST_F(PreferencesTest, AreWrittenOnQuitWithAnyKey) {
    // The length keeps the zero byte, and the other characters could be mistaken for separators in
    // a file.
    const std::string odd("a=b\n\0::c", 8);
    Preferences::SetText(odd, odd);
    Preferences::SetInt("Runs", -3);
    Preferences::SetInt("Gone", 1);
    Preferences::Delete("Gone");
    // Saving must come after the quit handlers, or this value would be lost.
    World::OnQuit().Add([] { Preferences::SetInt("Late", 1); });
    Restart();
    EXPECT_EQ(Preferences::GetText(odd), odd);
    EXPECT_EQ(Preferences::GetInt("Runs"), -3);
    EXPECT_EQ(Preferences::GetText("Runs", "no text"), "no text");
    EXPECT_EQ(Preferences::GetInt("Gone", 9), 9);
    EXPECT_TRUE(Preferences::Has("Late"));

    Preferences::DeleteAll();
    Restart();
    EXPECT_FALSE(Preferences::Has("Runs"));
}

TEST_F(PreferencesTest, AFailedSaveIsMadeUpFor) {
    Preferences::SetInt("Runs", 1);
    const Disk::Fault fault(Disk::Step::Flush, 0);
    EXPECT_FALSE(Preferences::Save());
    // The fault strikes once. The failed save must leave the change marked as unsaved, or this one
    // would have nothing to write.
    EXPECT_TRUE(Preferences::Save());
    EXPECT_EQ(Preferences::Decode(Files::Read(Path()).value()).value(), (Preferences::Values{{"Runs", 1}}));
}

TEST_F(PreferencesTest, EveryCutAndEveryChangedByteIsNoticed) {
    const std::string sound = Preferences::Encode({{"Language", "fr"}, {"Runs", 7}});
    for (std::size_t at = 0; at < sound.size(); ++at) {
        std::string changed = sound;
        // Flips one bit of each byte in turn.
        changed[at] ^= 0x10;
        EXPECT_FALSE(Preferences::Decode(changed) || Preferences::Decode(sound.substr(0, at))) << at;
    }
}

TEST_F(PreferencesTest, ADamagedFileIsReplacedButAnUnreadableOneIsKept) {
    ASSERT_TRUE(Files::Write(Path(), "rubbish"));
    Preferences::SetInt("Runs", 1);
    Restart();

    const Disk::Fault fault(Disk::Step::Open, 0, EACCES);
    Preferences::SetInt("Runs", 2);
    EXPECT_FALSE(Preferences::Save());
    // The fault is used up, so saving on quit could work. It must not, since the old values were
    // never read and would be overwritten.
    Restart();
    EXPECT_EQ(Preferences::GetInt("Runs"), 1);
}

}
