/*
 * Builds a package of bundles on disk, boots an asset manager from it and answers its downloads
 * from a map in memory. The constructor writes the files and their catalogue before it boots,
 * since the manager reads them from there. Tests put content on the network with Offer, fetch its
 * catalogue, wait for the bundles and read the result with NoteOf. Both catalogues are filled by
 * List, so hashes and asset names follow the same rules.
 */
#pragma once
#include "common/bundles/AssetManager.h"
#include "common/bundles/AssetManagerConfiguration.h"
#include "common/bundles/FileDownloader.h"
#include "core/json/JSONRecord.h"
#include "engine/assets/TextAsset.h"
#include "engine/io/Crypto.h"
#include "engine/io/Files.h"
#include "engine/io/Folders.h"
#include "engine/io/LocalAnswers.h"
#include "support/CoreTest.h"
#include "support/ExpectedErrors.h"
#include "support/FlowText.h"
#include "support/TemporaryFolder.h"

// Test fixture with an asset manager, a small package and a simulated content network. A bundle such as "fonts.lang_fr"
// holds one asset, "fontsNote". Its text is the full name of the bundle, unless the test gives another.
class BundleTest : public CoreTest {
protected:
    using Type = AssetBundleInfo::AssetBundleType;
    using Catalogue = AssetBundleCatalogue::SerializableAssetBundleCatalogue;

    BundleTest() {
        Folders::SetPackage(m_package.Path());
        Catalogue packaged;
        for (const char* name : {"a", "b", "c", "d", "lost", "fonts.lang_en", "fonts.lang_fr", "voices.lang_de"})
            Files::Write(PackagedPath(name), List(packaged, name, name, Type::InApp)).value();
        // The catalogue still lists this bundle, so it stands for one that is known but has no
        // file.
        Files::Delete(PackagedPath("lost")).value();
        Files::Write(PackagedPath("inapp_catalogue"), JSONRecord::Write(packaged)).value();
        Boot();
    }

    // A test may call this again, for instance with another variant. The package, the served files
    // and the noted requests are kept.
    void Boot(std::string variant = "lang_en") {
        Restart();
        AnswerLocally(m_externalFolder, [this](const LocalRequest& request) {
            const std::string file = request.address.substr(m_externalFolder.size());
            // Noted before the lookup, so requests that end in 404 count too.
            m_requests[file].push_back(int(std::round(Clock::Time())));
            return m_served.contains(file) ? HttpResponse{.code = 200, .body = m_served[file]}
                                           : HttpResponse{.code = 404};
        });
        // The second group mixes a good bundle with one whose file is gone and one that no
        // catalogue lists.
        auto& configuration = Asset::Make<AssetManagerConfiguration>();
        Loader().LoadFields(configuration,
                            FromFlowText("{ assetBundleGroups: [{ GroupName: whole, BundleNames: [a, b] },"
                                         "{ GroupName: holed, BundleNames: [a, lost, unknown] }] }"));
        AssetManager& manager = Make<AssetManager>();
        *static_cast<Ref<AssetManagerConfiguration>*>(FindMember(manager, "config").Field()) = configuration;
        Await(manager.Init(variant, "lang_en"));
    }
    static AssetManager& Manager() { return *AssetManager::Instance(); }
    // A failed ASSERT leaves just this function, so after a timeout the calling test goes on.
    void Await(Routine routine) {
        const Ref<Running> running = Manager().StartRoutine(std::move(routine));
        ASSERT_TRUE(RunUntil([&] { return !running; }));
    }
    void AwaitBundles() { Await(Manager().WaitForAllBundlesToLoad()); }
    // Takes the name without its variant and needs the bundle to be loaded. "fonts" asks for
    // "fontsnote" although the asset is "fontsNote", so the lookup has to ignore case.
    static std::string NoteOf(std::string_view bundle) {
        return Manager().LoadAsset<TextAsset>(fmt::format("{}note", bundle))->Bytes();
    }

    // Makes this the only bundle on the content network.
    void Offer(const std::string& name, const std::string& text) {
        Catalogue external;
        m_served[name] = List(external, name, text, Type::External);
        m_served["external_catalogue"] = JSONRecord::Write(external);
    }
    bool FetchCatalogue(bool useCachingLogic = false) {
        // Stays empty until the callback runs, which tells a missing answer from a failed one;
        // both return false.
        std::optional<bool> success;
        Manager().LoadExternalAssetsCatalogue(m_url, useCachingLogic, [&](bool result) { success = result; }, true);
        EXPECT_TRUE(RunUntil([&] { return success.has_value(); }));
        return success.value_or(false);
    }

    const std::string m_url = FileDownloader::GetCdnExternalAssetBundlesURL();
    // Built from m_url, so it must be declared after it.
    const std::string m_externalFolder = m_url + "android/";
    std::map<std::string, std::string> m_served;        // file contents by file name
    std::map<std::string, std::vector<int>> m_requests; // game seconds of each request, by file name

private:
    // Adds a bundle to the catalogue and returns its bytes. The bundle's file has the same name, as external assets
    // need.
    static std::string List(Catalogue& catalogue, const std::string& name, const std::string& text, Type type) {
        // "fonts.lang_fr" gives the asset "fontsNote" at "notes/fonts.txt", the same as
        // "fonts.lang_en", so variants can replace each other. A name without a dot is used whole.
        const std::string bare = name.substr(0, name.find('.')), asset = bare + "Note", path = "notes/" + bare + ".txt";
        const std::string body = EncodeAuthored(Authored::Map({Authored::Text(text, "m_bytes")}));
        // The hash below is taken from these same bytes, so the catalogue matches the file that
        // the caller stores.
        const std::string bytes = EncodeBundle({name, {{BundleEntry::Kind::Asset, path, asset, "TextAsset", body}}});
        catalogue.m_bundleInfo.push_back({.name = name,
                                          .filename = name,
                                          .hash = Crypto::Md5Hex(bytes),
                                          .assetList = {{asset, path}},
                                          .m_bundleType = type});
        return bytes;
    }
    std::string PackagedPath(std::string_view file) const {
        return m_package / fmt::format("AssetBundles/android/{}", file);
    }

    TemporaryFolder m_package;
};
