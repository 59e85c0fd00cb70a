#include "app/loading/SplashScreenHandler.h"
#include "common/bundles/AssetDownloadCatalogues.h"
#include "common/saves/PropertyStore.h"
#include "core/systems/ProcessManager.h"
#include "engine/graphics/assets/Texture.h"
#include "support/BundleTest.h"
#include "support/EventLog.h"

using testing::ElementsAre, testing::HasSubstr;

namespace {

class ContentNetwork : public BundleTest {
protected:
    Ref<SplashScreenHandler> StartSplashHandler() {
        const Ref<SplashScreenHandler> handler = ProcessManager::GetSystemAutoCreate<SplashScreenHandler>();
        for (int i = 0; i < 2; ++i) ProcessManager::ProcessSystemAction(handler, Quovell::SystemAction::Initialise);
        RunFrames(10);
        return handler;
    }
    Result<std::string> Download() {
        const FileDownloader downloader(FileDownloader::Files::Time, true);
        EXPECT_TRUE(RunUntil([&] { return !downloader.Loading(); }));
        return downloader.Text();
    }
};

TEST_F(ContentNetwork, TheCatalogueIsAskedForEveryMinuteUntilItIsIn) {
    const ExpectedErrors errors;
    const EventLog events;
    AssetDownloadCatalogues catalogues;
    catalogues.DownloadCatalogues(true, false);
    catalogues.DownloadCatalogues(true, false);
    RunSeconds(30);
    m_served["external_catalogue"] = "<html>Welcome to our hotel</html>";
    RunSeconds(60);
    EXPECT_FALSE(catalogues.AreCataloguesOfTypeDownLoaded(Type::External, true));
    Offer("fair", "spring");
    RunSeconds(200);

    EXPECT_THAT(m_requests["external_catalogue"], ElementsAre(0, 60, 120));
    EXPECT_TRUE(catalogues.AreCataloguesOfTypeDownLoaded(Type::External, false));
    EXPECT_EQ(events.Count("CatalogueStatusUpdated"), 2);
    EXPECT_THAT(errors.Texts(), ElementsAre(HasSubstr("Webrequest error"), HasSubstr("Failed to deserialise")));
}

TEST_F(ContentNetwork, AWebPageOrAnEndlessListHarmsNeitherTheCatalogueNorItsCopy) {
    Offer("fair", "spring");
    EXPECT_TRUE(FetchCatalogue());
    const ExpectedErrors errors;
    const std::string pages[] = {"<html>Welcome to our hotel</html>", R"({"error":"log in first"})",
                                 R"({"m_bundleInfo":[)" + std::string(4 << 20, ' ') + "]}"};
    for (const std::string& page : pages) {
        m_served["external_catalogue"] = page;
        EXPECT_FALSE(FetchCatalogue());
        EXPECT_TRUE(Manager().Catalogue().GetBundleInfo("fair"));
    }

    Boot();
    EXPECT_FALSE(FetchCatalogue());
    EXPECT_TRUE(FetchCatalogue(true));
    EXPECT_EQ(Manager().GetExternalAssetsCatalogueStatus(m_url), AssetManager::CatalogueLoadTypes::LocalCache);
    Manager().LoadBundle("fair");
    AwaitBundles();
    EXPECT_EQ(NoteOf("fair"), "spring");
}

TEST_F(ContentNetwork, ASplashPictureIsRememberedUntilItsEventEnds) {
    Offer("fair", "");
    const std::string body = EncodeAuthored(Authored::Map({}));
    m_served["fair"] = EncodeBundle({"fair", {{BundleEntry::Kind::Asset, "fair/fair.svg", "fair", "Texture", body}}});
    FetchCatalogue();
    Ref<SplashScreenHandler> handler = StartSplashHandler();
    handler->SetupLoadingScreenEffect("fair");
    RunFrames(10);
    const Ref<Texture> picture = handler->ActiveSplashScreen();
    handler->SetupLoadingScreenEffect("fair");
    RunFrames(10);
    EXPECT_TRUE(picture);

    Boot();
    handler = StartSplashHandler();
    EXPECT_TRUE(handler->ActiveSplashScreen());
    EXPECT_EQ(m_requests["fair"].size(), 1u);
    EventDispatch::GenerateEvent("EventAction", Event(), Event::EventActions::Destroyed);
    EXPECT_FALSE(handler->ActiveSplashScreen());

    Boot();
    EXPECT_FALSE(StartSplashHandler()->ActiveSplashScreen());
}

TEST_F(ContentNetwork, ASplashNameCannotLeaveItsFolder) {
    const ExpectedErrors errors;
    StartSplashHandler()->SetupLoadingScreenEffect("../../other");
    RunFrames(10);
    EXPECT_TRUE(m_requests.empty());
    EXPECT_THAT(errors.Texts(), ElementsAre(HasSubstr("no name of a bundle")));
}

TEST_F(ContentNetwork, AFileFallsBackOnItsLocalCopyIfThatIsWhole) {
    std::optional<HttpResponse> answer = HttpResponse{.code = 200, .body = "noon"};
    AnswerLocally(FileDownloader::GetUrl(FileDownloader::Files::Time), [&](const LocalRequest&) { return answer; });
    PropertyStore::Load();
    EXPECT_EQ(Download().value(), "noon");
    answer.reset();
    EXPECT_EQ(Download().value(), "noon");

    const std::string copy = Files::List(Folders::Data()).value().at(0);
    Files::Write(copy, "6D" + Files::Read(copy).value().substr(2)).value();
    EXPECT_EQ(Download().error(), "Wrong CRC of local file.");
}

}
