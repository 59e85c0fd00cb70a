#include "CharactersTest.h"
#include "common/bundles/AssetManager.h"
#include "common/messages/schema/RunEffectMessages.h"
#include "engine/sound/SoundClip.h"
#include "menus/characters/CharacterSelection.h"
#include "progress/characters/CharacterContentManager.h"
#include "progress/characters/CharacterSaveDataManager.h"
#include "progress/store/StoreContent.h"
#include "run/bosses/BossState.h"
#include "run/content/AudioContentManager.h"
#include "run/content/BossContentManager.h"
#include "run/content/ContentRequirements.h"
#include "run/track/generation/TrackGenerator.h"
#include "services/tuning/CharacterSections.h"
#include "support/ExpectedErrors.h"
#include "support/LiveEvents.h"
#include "support/LoseBundle.h"

using testing::ElementsAre;

namespace {

class CharacterContentTest : public CharactersTest {
protected:
    std::vector<std::string> Loads() const {
        return m_events->Lines({"CharacterUnloadStart", "CharacterUnloaded", "CharacterLoaded"});
    }
    static bool IsLoaded(std::string_view bundle) { return AssetManager::Instance()->IsBundleLoaded(bundle); }
    void Load(const std::string& id) {
        CharacterState::Instance()->LoadCharacter(id);
        ASSERT_TRUE(RunUntil([] { return CharacterState::Instance()->IsDone(); }));
    }
    void LoadSetFor(TrackZone zone) {
        ContentRequirements& content = *ContentRequirements::Instance();
        const Ref<Running> loading =
            content.StartRoutine(content.LoadContentSet(content.GetContentSetID("Zolt", zone), zone));
        ASSERT_TRUE(RunUntil([&] { return !loading; }));
    }
    static int ObjectCount() {
        int count = 0;
        Scene::WalkAll(Include::Inactive, [&](Object&) { return ++count; });
        return count;
    }
};

TEST_F(CharacterContentTest, TheChosenOneRunsAndIsLoadedOnce) {
    Choose("Brinza");
    m_events->Clear();
    ASSERT_TRUE(PressPlay());
    EXPECT_EQ(CharacterState::Instance()->ActiveCharacterID(), "Brinza");
    EXPECT_THAT(Loads(), ElementsAre("CharacterUnloadStart", "CharacterUnloaded", "CharacterLoaded"));
    EXPECT_TRUE(FlyUntilEvent("OnSpringStart"));

    m_events->Clear();
    Load("Brinza");
    EXPECT_THAT(Loads(), ElementsAre());
}

TEST_F(CharacterContentTest, ABoughtHeroIsFetchedInAdvance) {
    const StoreEntry* brinza = StoreContent::GetStoreEntryForCharacter("Brinza");
    EventDispatch::GenerateEvent("OnStorePurchaseCompleted", brinza, StorePurchases::Result::Success);
    EXPECT_TRUE(RunUntil([] { return CharacterContentManager::GetIsInMemory("Brinza"); }));
    EXPECT_EQ(CharacterState::Instance()->ActiveCharacterID(), "Zolt");
}

TEST_F(CharacterContentTest, PlayWaitsForTheTrackUnlessItIsTakenBack) {
    for (const bool takenBack : {true, false}) {
        EventDispatch::GenerateEvent("ResetTrackState");
        The<CharacterSelection>().Trigger_OnPlaySelected();
        EXPECT_TRUE(CharacterSelection::PlayPendingTrackGeneration() && IsBlocked());
        if (takenBack) Play("key Escape");
        EXPECT_EQ(RunUntilEvent("OnNewGameStarted", 5), !takenBack);
        EXPECT_TRUE(RunUntil([] { return !IsBlocked(); })) << takenBack;
    }
}

// The chosen hero can be locked: a save from another device may have replaced the local one.
TEST_F(CharacterContentTest, ALockedHeroIsOfferedInPlaceOfARunAndCannotBeBought) {
    Choose("Ottel");
    CharacterState::GetCharacterSaveDataManager().SetCharacterUnlockState("Ottel", false);
    Play("tap PlayButton");
    ASSERT_TRUE(RunUntil([] { return DialogStack::GetDialogShown() == "Character Confirmation Dialog"; }));
    Play("0.5 tap Confirm");
    RunSeconds(2);
    EXPECT_FALSE(CharacterState::CharacterUnlocked("Ottel"));
    EXPECT_FALSE(m_events->Has("OnNewGameAboutToStart"));

    Carousel::SetFrontCharacterID("Zolt");
    EXPECT_TRUE(PressPlay());
}

TEST_F(CharacterContentTest, FiftyChangesLeaveOneCharacterAndOneBundle) {
    const std::vector<std::string> roster = Characters::Tuning().CharacterIDs();
    Load("Ottel");
    ASSERT_TRUE(RunUntil([] { return TrackGenerator::Instance()->IsTrackGenerated(); }));
    RunFrames(5);
    const int objects = ObjectCount();
    const std::size_t scenes = Scene::All().size(), templates = Scene::Templates().size();
    for (int change = 2; change < 52; ++change) {
        Load(roster[change % roster.size()]);
        ASSERT_EQ(CharacterState::Instance()->Error(), "");
    }
    Load("Ottel");
    RunFrames(5);

    EXPECT_EQ(ObjectCount(), objects);
    EXPECT_EQ(Scene::All().size(), scenes);
    EXPECT_EQ(Scene::Templates().size(), templates);
    for (const std::string& id : roster) EXPECT_EQ(CharacterContentManager::GetIsInMemory(id), id == "Ottel") << id;
}

TEST_F(CharacterContentTest, ABrokenBundleLeavesZoltAndAUsableMenu) {
    Choose("Yurra");
    PropertyStore::SaveImmediate();
    const ExpectedErrors missingFile;
    Launch({"--data", DataFolder()});
    LoseBundle("character_yurra");
    ASSERT_TRUE(ReachMenu());
    Settle();
    EXPECT_EQ(CharacterState::Instance()->ActiveCharacterID(), "Zolt");

    m_events->Clear();
    Play("tap PlayButton");
    ASSERT_TRUE(RunUntil(&DialogStack::IsDialogShown));
    EXPECT_THAT(Loads(), ElementsAre("CharacterLoaded")); // Zolt is already in the scene, and isn't loaded again
    EXPECT_EQ(DialogStack::GetDialogShown(), "General Info Dialog");
    Play("0.5 tap Confirm");
    RunSeconds(1);
    Carousel::SetFrontCharacterID("Zolt");
    EXPECT_TRUE(PressPlay());
}

TEST_F(CharacterContentTest, WithoutZoltsBundleTheMenusGoOnAndAnotherHeroRuns) {
    const ExpectedErrors missingFile;
    Launch({"--data", DataFolder()});
    LoseBundle("character_zolt");
    ASSERT_TRUE(ReachMenu());
    Settle();

    Play("tap PlayButton");
    ASSERT_TRUE(RunUntil(&DialogStack::IsDialogShown));
    EXPECT_EQ(DialogStack::GetDialogShown(), "General Info Dialog");
    Play("0.5 tap Confirm");
    RunSeconds(1);
    EXPECT_FALSE(IsBlocked());
    Choose("Yurra");
    EXPECT_TRUE(PressPlay());
}

TEST_F(CharacterContentTest, ASetOfOneZoneTakesWhatItLeavesOutFromTheDefault) {
    ContentRequirements& content = *ContentRequirements::Instance();
    using Sets = std::vector<ContentRequirements::ContentSet>;
    static_cast<Sets*>(content.GetType().FindMember("contentSetDefinitions", &content).Field())
        ->push_back({"tin_toys", TrackZone::Temple, {{ContentRequirements::ContentType::Enemy, {"Kreblo"}}}});
    StartEvent({.id = "takeover", .effects = {GameServerAPI::EventEffectContentSet{"tin_toys"}}});

    EXPECT_THAT(content.GetBundleNamesForSubSet(content.GetContentSubSets("tin_toys").front()), ElementsAre("kreblo"));
    LoadSetFor(TrackZone::Temple);
    EXPECT_TRUE(content.IsActiveContentSet("tin_toys"));
    EXPECT_TRUE(IsLoaded("kreblo") && !IsLoaded("drubo"));
    EXPECT_TRUE(BossContentManager::IsAnyActiveBosses());
    EXPECT_TRUE(AudioContentManager::GetAudioClip(AudioContentManager::OverridableClips::game_death));

    LoadSetFor(TrackZone::Saltmere);
    EXPECT_TRUE(IsLoaded("drubo"));
    EXPECT_EQ(content.DownloadProgress(), 1);
}

TEST_F(CharacterContentTest, TheTurnOfTheBossesOutlastsSessionsWithoutABattle) {
    const Ref<Running> loading = BossState::Instance()->StartRoutine(BossState::LoadBoss());
    ASSERT_TRUE(RunUntil([&] { return !loading; }));
    EXPECT_EQ(BossState::CurrentBossName(), "Thrudd");
    for (int session = 0; session < 2; ++session) {
        PropertyStore::SaveImmediate();
        ASSERT_TRUE(ComeBack());
    }
    EXPECT_EQ(BossState::NextBossName(), "Hexmor");
}

}
