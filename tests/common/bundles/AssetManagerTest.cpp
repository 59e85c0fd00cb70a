/*
 * Checks the life of asset bundles: queueing, loading, downloading, sharing and unloading, and the
 * catalogue that says which bundle holds an asset. The tests ask the manager for bundles, let
 * frames pass with AwaitBundles, Await or RunUntil, and then compare the text inside a bundle or
 * the order of the answers. Offer and FetchCatalogue put a bundle on the network side and make it
 * known. AssetBundleLoadingUtilities adds owner counts on top of the manager, and the last test
 * works on a catalogue alone.
 */
#include "common/bundles/AssetBundleLoadingUtilities.h"
#include "engine/graphics/assets/Sprite.h"
#include "support/BundleTest.h"

using testing::ElementsAre, testing::HasSubstr;
using Sharing = AssetBundleLoadingUtilities;

namespace {

class Bundles : public BundleTest {
protected:
    // The callback writes into the fixture when a load ends, so m_answers shows the order of the
    // answers and, by the added word, which of them were failures.
    AssetManager::OnDone Note(std::string name) {
        return [this, name](bool success) { m_answers.push_back(success ? name : name + " failed"); };
    }

    std::vector<std::string> m_answers;
};

TEST_F(Bundles, ComeInThePlayersLanguageOrElseInEnglish) {
    // There are no fonts for lang_ja, so the English variant steps in. In both cases the catalogue
    // lists the bundle by its plain name, without the variant.
    for (const auto& [variant, source] : {std::pair("lang_fr", "fonts.lang_fr"), {"lang_ja", "fonts.lang_en"}}) {
        Boot(variant);
        Manager().LoadBundle("fonts");
        AwaitBundles();
        EXPECT_EQ(NoteOf("fonts"), source);
        EXPECT_THAT(Manager().Catalogue().GetBundleNames(), ElementsAre("a", "b", "c", "d", "lost", "fonts"));
    }
}

TEST_F(Bundles, StartOneAFrameTheLatestFirst) {
    for (const char* name : {"a", "b", "c"}) Manager().LoadBundle(name, false, false, {}, Note(name));
    // The second argument sends d to the back of the queue. The others go to the front: b, then c
    // before b, so that c, b, d remain once a is under way.
    Manager().LoadBundle("d", true, false, {}, Note("d"));
    Manager().LoadBundle("fonts", false, false, {}, Note("fonts"));
    // The bundle has not started yet, so it just leaves the queue and its callback gets no answer,
    // not even a failure.
    Manager().UnloadBundle("fonts");
    // This joins the load of a that is already running, and both callbacks are answered in the
    // order in which they were added.
    Manager().LoadBundle("a", false, false, {}, Note("a again"));
    EXPECT_THAT(Manager().GetInProgressBundleNames(), ElementsAre("a"));
    AwaitBundles();
    EXPECT_THAT(m_answers, ElementsAre("a", "a again", "c", "b", "d"));
}

TEST_F(Bundles, TheWaitForAllCountsThoseInTheQueue) {
    const ExpectedErrors errors;
    Manager().LoadBundle("unknown"); // fails at once, but the next bundle is only started in the next frame
    Manager().LoadBundleGroup("whole");
    // Nothing is in progress at this moment, so the answer is yes although a and b are still
    // queued. A wait that relied on it would end too early.
    EXPECT_TRUE(Manager().AreAllBundlesLoaded());
    AwaitBundles();
    EXPECT_EQ(NoteOf("a") + NoteOf("b"), "ab");
    EXPECT_TRUE(Manager().HasBundleFailedToLoad("unknown"));
}

TEST_F(Bundles, AWaitForSomeLeavesTheOthersWaiting) {
    // The list is not made unique: a comes up twice.
    EXPECT_THAT(Manager().Config().GetAllBundlesInAllGroups(), ElementsAre("a", "b", "a", "lost", "unknown"));
    Manager().LoadBundle("d", true);
    Manager().LoadBundleList(std::vector<std::string>{"a", "b"}, true);
    // The locations are flags that combine. While d is loading, b is known to the catalogue and
    // queued, but not loaded.
    EXPECT_EQ(Manager().GetBundleAvailability("b"),
              AssetManager::BundleAssetLocations::Catalogue | AssetManager::BundleAssetLocations::Queued);
    Await(Manager().WaitForBundleToLoad("d"));
    EXPECT_FALSE(Manager().IsBundleLoaded("b"));
    Await(Manager().WaitForBundlesToLoad({"a", "b"}));
    EXPECT_TRUE(Manager().IsBundleLoaded("b"));
}

TEST_F(Bundles, GoOnlyWhenTheyMay) {
    Manager().LoadBundle("a");
    // Unloading a bundle in the middle of its load turns that load into a failure, which is why a
    // is listed below.
    Manager().UnloadBundle("a");
    Manager().LoadBundle("b", false, true);
    Manager().LoadBundle("c");
    Manager().LoadBundle("d");
    AwaitBundles();
    EXPECT_THAT(Manager().GetLoadingFailedBundleNames(), ElementsAre("a"));

    const Ref<TextAsset> note = Manager().LoadAsset<TextAsset>("bNote");
    // The asset outlives this call. It goes with the unloading of all bundles, which spares only
    // c, the one named as an exception.
    Manager().UnloadBundle("b", false);
    EXPECT_TRUE(note);
    Await(Manager().UnloadAllBundles({"c"}));
    EXPECT_FALSE(note);
    for (const std::string name : {"a", "b", "c", "d"}) EXPECT_EQ(Manager().IsBundleLoaded(name), name == "c");
}

TEST_F(Bundles, ACallerThatFailsHoldsNobodyUp) {
    const ExpectedErrors errors;
    // The exception must neither keep the second callback from its answer nor get lost: its text
    // ends up among the logged errors.
    Manager().LoadBundle("a", false, false, {}, [](bool) { throw std::runtime_error("out of order"); });
    Manager().LoadBundle("a", false, false, {}, Note("a"));
    AwaitBundles();
    EXPECT_THAT(m_answers, ElementsAre("a"));
    EXPECT_THAT(errors.Texts(), testing::Contains("out of order"));
}

TEST_F(Bundles, WhoeverAsksForALoadGetsMoreThanADownload) {
    Offer("fair", "spring");
    FetchCatalogue();
    Manager().DownloadBundleWithoutLoading("fair", false, {}, Note("downloaded"));
    AwaitBundles();
    EXPECT_THAT(m_answers, ElementsAre("downloaded"));
    EXPECT_FALSE(Manager().IsBundleLoaded("fair"));

    Manager().DownloadBundleWithoutLoading("fair");
    // The load is asked for while the download is still pending, and the stronger wish wins: the
    // bundle ends up loaded.
    Manager().LoadBundle("fair");
    AwaitBundles();
    EXPECT_EQ(NoteOf("fair"), "spring");

    Manager().UnloadBundle("fair");
    // Here the wish to load comes from inside the callback of the download, when that request is
    // just being finished.
    Manager().DownloadBundleWithoutLoading("fair", false, {}, [](bool) { Manager().LoadBundle("fair"); });
    AwaitBundles();
    EXPECT_EQ(NoteOf("fair"), "spring");
    // All the loads so far were served by a single request, because the downloaded copy stays on
    // the device after unloading. Clearing the local copies below forces the second request.
    EXPECT_EQ(m_requests["fair"].size(), 1u);

    Manager().UnloadBundle("fair");
    AssetManager::ClearLocalAssetBundles();
    Manager().DownloadBundleWithoutLoading("fair");
    AwaitBundles();
    EXPECT_EQ(m_requests["fair"].size(), 2u);
}

TEST_F(Bundles, AssetsThatCannotBeHadAreReported) {
    Manager().LoadBundle("a");
    AwaitBundles();
    // One call names the object and its bundle, the other finds the bundle through the catalogue.
    // Both ignore case and give the same object.
    EXPECT_EQ(Manager().LoadObject<TextAsset>("A", "a"), Manager().LoadAsset<TextAsset>("ANOTE"));
    EXPECT_FALSE(Manager().LoadAsset<TextAsset>("nothing", {}, true));

    const ExpectedErrors errors;
    EXPECT_FALSE(Manager().LoadAsset<TextAsset>("bNote", {}, true));
    EXPECT_FALSE(Manager().LoadAsset<TextAsset>("bNote", "a"));
    EXPECT_FALSE(Manager().LoadAsset<Sprite>("aNote"));
    EXPECT_FALSE(Manager().LoadObject<TextAsset>("a"));
    EXPECT_FALSE(Manager().LoadObject<Sprite>("aNote"));
    // Five calls leave six errors, in call order: the last one reports both the type and the path.
    EXPECT_THAT(errors.Texts(),
                ElementsAre(HasSubstr("bNote in bundle b which is not loaded"), HasSubstr("bNote in specific bundle a"),
                            HasSubstr("asset notes/a.txt in bundle a"), HasSubstr("specify bundle name"),
                            "failed to load asset of type: Sprite", HasSubstr("at path notes/a.txt")));
}

TEST_F(Bundles, ASharedGroupStaysUntilItsLastOwnerLetsGo) {
    bool success = true;
    EXPECT_TRUE(Sharing::StartLoadRefCountedBundleGroup("whole"));
    // Now a has two owners, the group and this call, while b has one. Letting go of the group
    // therefore removes b and keeps a.
    Sharing::LoadRefCountedBundle("a");
    EXPECT_FALSE(Sharing::HasBundleGroupFinishedLoading("whole", success));
    ASSERT_TRUE(RunUntil([&] { return Sharing::HasBundleGroupFinishedLoading("whole", success); }));
    EXPECT_TRUE(success);

    Sharing::UnloadRefCountedBundleGroup("whole");
    EXPECT_TRUE(Manager().IsBundleLoaded("a"));
    EXPECT_FALSE(Manager().IsBundleLoaded("b"));
    EXPECT_TRUE(Sharing::UnloadRefCountedBundle("a"));
    // No owner is left to let go, so the call returns false.
    EXPECT_FALSE(Sharing::UnloadRefCountedBundle("a"));
    EXPECT_FALSE(Manager().IsBundleLoaded("a"));
}

TEST_F(Bundles, AGroupWithHolesFinishesWithoutSuccess) {
    const ExpectedErrors errors;
    for (const char* group : {"holed", "not configured"}) {
        // It starts as true, so the false below must have been written by the call. Both groups
        // have to finish, or a caller that waits for them would hang.
        bool success = true;
        Sharing::StartLoadRefCountedBundleGroup(group);
        EXPECT_TRUE(RunUntil([&] { return Sharing::HasBundleGroupFinishedLoading(group, success); }));
        EXPECT_FALSE(success);
    }
}

TEST_F(Bundles, ASharedBundleThatWasUnknownIsAskedForAgain) {
    {
        // The expected errors end with this block, before the bundle becomes known. The failed
        // first request must not pass for a load that is still on its way.
        const ExpectedErrors errors;
        Sharing::LoadRefCountedBundle("fair");
    }
    Offer("fair", "spring");
    FetchCatalogue();
    Sharing::LoadRefCountedBundle("fair");
    AwaitBundles();
    EXPECT_EQ(NoteOf("fair"), "spring");
}

TEST_F(Bundles, AnExternalAssetIsSharedAndRenewedWithItsCatalogue) {
    // Each run waits until the callback has delivered the asset and adds one owner, so two runs
    // need two calls to UnloadExternalAsset.
    const auto load = [this] {
        Ref<TextAsset> note;
        Sharing::LoadExternalAsset<TextAsset>("fair", {}, [&](Ref<TextAsset> loaded) { note = loaded; });
        EXPECT_TRUE(RunUntil([&] { return bool(note); }));
        return note;
    };
    Offer("fair", "spring");
    FetchCatalogue();
    const Ref<TextAsset> old = load();
    Offer("fair", "summer");
    FetchCatalogue();
    // An asset already handed out stays readable with its old content after the catalogue has
    // changed.
    EXPECT_EQ(old->Bytes(), "spring");

    const Ref<TextAsset> renewed = load();
    Sharing::UnloadExternalAsset("fair");
    EXPECT_EQ(renewed->Bytes(), "summer");
    Sharing::UnloadExternalAsset("fair");
    EXPECT_FALSE(renewed);
}

TEST_F(Bundles, TheNetworkReplacesNoneOfThePackage) {
    const ExpectedErrors errors;
    Offer("a", "hostile");
    // The catalogue as a whole is accepted. Only its entry for a, a name the package already has,
    // is refused with an error.
    EXPECT_TRUE(FetchCatalogue());
    EXPECT_THAT(errors.Texts(), ElementsAre(HasSubstr("own bundles: a")));
    Manager().LoadBundle("a");
    AwaitBundles();
    EXPECT_EQ(NoteOf("a"), "a");
}

TEST(BundleCatalogues, ANetworkOneMayOnlyAddAndTakesOnlyItsOwnAlong) {
    using Catalogue = AssetBundleCatalogue;
    using enum AssetBundleInfo::AssetBundleType;
    const auto listing = [](std::string bundle, std::string asset, AssetBundleInfo::AssetBundleType type) {
        return Catalogue::SerializableBundleInfo{.name = bundle, .assetList = {{asset}}, .m_bundleType = type};
    };
    const CatalogueAddress package{"package"}, network{"network"};
    const Catalogue::Variants english{"lang_en", "lang_en"};
    Catalogue catalogue;
    catalogue.LoadCatalogue({{listing("common", "Logo", InApp), listing("voices", "Hello", InApp)}}, package, english,
                            Catalogue::CatalogueLoadTypes::StreamingAssets);
    const auto refused = catalogue.LoadCatalogue(
        {{listing("common", "x", External), listing("voices.lang_en", "x", External), listing("posing", "x", InApp),
          listing("fair", "LOGO", External), listing("market", "Stall", External)}},
        network, english, Catalogue::CatalogueLoadTypes::Internet);
    // Two names belong to the package, one of them recognised after its variant ending is cut off:
    // voices.lang_en counts as voices. The third is refused for its type, as the network may not
    // announce an InApp bundle.
    EXPECT_THAT(refused, ElementsAre("common", "voices", "posing"));
    // Both common and fair have this asset, with different case. Without a bundle name the
    // package's entry stands, and fair is reached only by naming it.
    EXPECT_EQ(catalogue.GetAssetInfo("logo")->bundleName, "common");
    EXPECT_EQ(catalogue.GetAssetInfo("logo", "fair")->bundleName, "fair");
    EXPECT_EQ(catalogue.GetAssetInfo("stall")->bundleName, "market");

    // Only what came from this address goes, so logo is still found and stall is not.
    catalogue.UnloadCatalogue(network);
    EXPECT_EQ(catalogue.GetAssetInfo("logo")->bundleName, "common");
    EXPECT_FALSE(catalogue.GetAssetInfo("stall"));
}

}
