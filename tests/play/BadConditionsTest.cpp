#include "common/AppModes.h"
#include "common/audio/Audio.h"
#include "common/saves/PropertyStore.h"
#include "common/saves/SaveFile.h"
#include "common/saves/SaveText.h"
#include "engine/device/Fatal.h"
#include "engine/io/Disk.h"
#include "engine/io/Files.h"
#include "engine/io/Folders.h"
#include "engine/io/Paths.h"
#include "play/PlayedGameTest.h"
#include "progress/stats/PlayerStats.h"
#include "progress/wallets/RingStorage.h"
#include "shell/stacks/DialogStack.h"
#include "support/LoseBundle.h"
#include <filesystem>

using testing::HasSubstr;

namespace {

using BadConditionsTest = PlayedGameTest;

TEST_F(BadConditionsTest, ASecondGameOnTheSameDataIsTurnedAway) {
    {
        const FolderLock first(Folders::Data());
        EXPECT_THAT([&] { Start(); }, testing::ThrowsMessage<std::runtime_error>(HasSubstr("running already")));
        m_game.reset();
    }
    EXPECT_TRUE(Boot());
}

TEST_F(BadConditionsTest, ClosingTheWindowKeepsTheBankedRingsOnce) {
    enum Moment { Running, ReviveOffer, Declined, Results };
    for (const Moment moment : {Running, ReviveOffer, Declined, Results}) {
        SCOPED_TRACE(int(moment));
        ASSERT_TRUE(Install(1));
        ASSERT_TRUE(PressPlay());
        ASSERT_TRUE(FlyUntil([] { return RingStorage::RunBankedRings() > 0; }, 90));
        if (moment >= ReviveOffer) ASSERT_TRUE(Die());
        const int earned = RingStorage::TotalBankedRings() + RingStorage::RunBankedRings();
        if (moment >= Declined) ASSERT_TRUE(Tap("DeclineButton") && RunUntilEvent("OnContinueGameCancel"));
        if (moment >= Results) ASSERT_TRUE(PassTheAnimals());
        ASSERT_TRUE(ComeBack());
        EXPECT_EQ(RingStorage::TotalBankedRings(), earned);
    }
}

TEST_F(BadConditionsTest, ARunThatLosesTheFocusAtItsStartPausesAsSoonAsItMay) {
    ASSERT_TRUE(Install(1));
    ASSERT_TRUE(PressPlay());
    World::SetFocus(false);
    EXPECT_TRUE(AppModes::InGame());
    EXPECT_TRUE(RunUntilEvent("OnGamePause", 5));
}

TEST_F(BadConditionsTest, LostProgressAndFailingSavesAreEachToldOnce) {
    const ExpectedErrors errors;
    Files::Write(SaveFile::Path(), "").value();
    ASSERT_TRUE(Boot());
    for (const bool isTold : {true, true, false}) {
        EXPECT_EQ(RunUntil([] { return bool(DialogStack::GetDialogShownOrQueued("General Info Dialog")); }, 3), isTold);
        DialogStack::HideDialog();
        const Disk::Fault full(Disk::Step::Open, 0, ENOSPC);
        PropertyStore::SaveImmediate();
        BackgroundWriter::Finish();
    }
}

TEST_F(BadConditionsTest, ImpossibleValuesInASaveAreMended) {
    PropertyList properties;
    properties.Set("Banked Rings Total", "-500");
    properties.Set("MusicVolume", "NaN");
    properties.Set("NumberOfRuns_Total", "2147483647");
    properties.Set("Jumps_Total", "-7");
    std::string text;
    SaveText::Write(properties, text);
    Files::Write(SaveFile::Path(), text).value();
    ASSERT_TRUE(Boot());
    PropertyStore::SaveImmediate();
    EXPECT_EQ(RingStorage::TotalBankedRings(), 0);
    EXPECT_EQ(PropertyStore::GetActiveProperties().GetString("MusicVolume"), "1");

    using enum PlayerStats::StatNames;
    EXPECT_EQ(PlayerStats::GetStat(Jumps_Total), 0);
    PlayerStats::IncreaseStat(NumberOfRuns_Total, 1);
    EXPECT_EQ(PlayerStats::GetStat(NumberOfRuns_Total), std::numeric_limits<int>::max());
}

TEST_F(BadConditionsTest, ADamagedInstallationIsSaidWithItsFile) {
    namespace fs = std::filesystem;
    const std::string whole = Folders::Package();
    for (const std::string_view name : {"common-", "shaders-", "inapp_catalogue", "English"}) {
        const TemporaryFolder package;
        fs::copy(whole, package.Path(), fs::copy_options::recursive);
        for (const fs::directory_entry& file : fs::recursive_directory_iterator(package.Path()))
            if (file.path().filename().string().starts_with(name)) fs::resize_file(file, file.file_size() / 2);

        const ExpectedErrors errors;
        Launch({"--set", "package=" + package.Path(), "--set", "country=gb"});
        ASSERT_TRUE(RunUntil([this] { return m_game->HasQuit(); }, 20)) << name;
        EXPECT_THAT(Fatal::Reason().value_or(""), AllOf(HasSubstr("installation is damaged"), HasSubstr(name)));
        m_events.reset();
        m_game.reset();
    }
}

TEST_F(BadConditionsTest, WithoutABundleThatOnlyARunNeedsTheMenusStillWork) {
    LoseBundle("boss_thrudd-");
    const ExpectedErrors errors;
    ASSERT_TRUE(Boot());
    Play("tap PlayButton");
    ASSERT_TRUE(RunUntil(&DialogStack::IsDialogShown));
    Play("0.5 tap Confirm");
    EXPECT_TRUE(AppModes::InMenu());
}

}
