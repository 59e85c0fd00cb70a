/*
 * Builds small content folders with the content builder and checks what comes out: loaded assets
 * and scenes, catalogues, and messages about mistakes. The types, the check and the recipes at the
 * top exist for the YAML texts of these tests. A test passes its files to Build(), which writes
 * them beside the fixture's shared ones, builds the package and starts a new world on it; the test
 * then loads from that package. Files stay between the builds of one test, so a later Build()
 * needs just the changes.
 */
#include "content/Builder.h"
#include "content/Check.h"
#include "content/Descriptions.h"
#include "core/json/JSONRecord.h"
#include "engine/assets/Package.h"
#include "engine/assets/Resources.h"
#include "engine/assets/SceneLoading.h"
#include "engine/assets/TextAsset.h"
#include "engine/io/Crypto.h"
#include "engine/io/Files.h"
#include "engine/io/Folders.h"
#include "engine/scene/WorldSettings.h"
#include "engine/ui/Rectangle.h"
#include "support/WorldTest.h"
#include <atomic>

using namespace engine;
using testing::ContainsRegex, testing::ElementsAre, testing::ElementsAreArray, testing::FieldsAre, testing::HasSubstr,
    testing::IsEmpty, testing::Matcher;

namespace {

struct Bulb {
    ENUMERATION(Socket, Screw, Bayonet)
    Socket socket = Socket::Screw;
    DESCRIBE(Bulb, void, socket)
};

// Content writes the fields without m_, so "watts: 60" sets m_watts. m_spare lets two assets refer
// to each other in a circle.
class LampData : public Asset {
public:
    int m_watts = 0;
    std::vector<Bulb> m_bulbs;
    Colour m_glow;
    Ref<LampData> m_spare;
    DESCRIBE(LampData, Asset, m_watts, m_bulbs, m_glow, m_spare)
};
REGISTER_TYPE(LampData);
DOWNLOADABLE(LampData);

class StreetLamp : public Component {
public:
    // Content can't set m_started, which DESCRIBE leaves out, so a true value proves that the
    // component was started.
    void OnStart() override { m_started = true; }

    int m_height = 0, m_width = 0;
    Ref<LampData> m_data;
    Ref<Object> m_switch;
    Ref<StreetLamp> m_twin;
    bool m_started = false;
    DESCRIBE(StreetLamp, Component, m_height, m_width, m_data, m_switch, m_twin)
};
REGISTER_TYPE(StreetLamp);

const content::Check heightRule(+[](const StreetLamp& lamp, content::Findings& findings) {
    if (lamp.m_height < 0) findings.Mistake("m_height", "lamps stand above the ground");
});

// Counts how often the recipe lampCatalogue has run.
std::atomic<int> catalogueRuns;
// The test's recipe `lampCatalogue: FILE` makes an asset, a part and a plain file from the text in FILE. The text
// itself becomes a valid "lamp name".
const content::Recipe lampCatalogues(
    "lampCatalogue",
    [](content::Job& job) {
        ++catalogueRuns;
        // The source is a file name such as _names.txt. Reading it through the job makes that file
        // an input of the recipe, so a change in it runs the recipe again.
        const std::string text = job.ReadFile(job.Source().text).value_or("");
        job.AddAsset(job.Name(), "TextAsset", Authored::Map({content::Field("m_bytes", text)}));
        // In lamps.yaml, this part is reached as lamps/Bulb. Its watts are the length of the text:
        // "Arc" gives 3.
        job.AddPart(job.Name(), "Bulb", "LampData", Authored::Map({content::Field("m_watts", text.size())}));
        job.AddFile(job.Name() + ".list", text);
        job.Declare("lamp name", text);
    },
    content::Recipe::Slow{});
// Orders and catalogues meet under the key "lamp name": an order for a name that no catalogue
// declares is a mistake at the order's line.
const content::Recipe lampOrders("lampOrder", [](content::Job& job) { job.Mention("lamp name", job.Source()); });
const content::MentionCheck lampNames("lamp name");

// This struct and the next two mirror the JSON of the catalogues, so their field names have to
// equal its keys. In the tests, isGO is 1 for a lamp object and 0 for a text.
struct ListedAsset {
    std::string name, path;
    int isGO = 0;
    DESCRIBE(ListedAsset, void, name, path, isGO)
};
struct ListedBundle {
    std::string name, filename, hash;
    std::vector<std::string> dependencies;
    std::vector<ListedAsset> assetList;
    DESCRIBE(ListedBundle, void, name, filename, hash, dependencies, assetList)
};
struct ListedBundles {
    std::vector<ListedBundle> m_bundleInfo;
    DESCRIBE(ListedBundles, void, m_bundleInfo)
};

using Texts = std::map<std::string, std::string>;

class ContentBuilder : public WorldTest {
protected:
    // The star in a bundle's name stands for the folder or file it holds: towns/Saltmere goes into
    // "Saltmere", voices/lang_fr into "voices.lang_fr" and external/fair.yaml into "fair". Files
    // that no other entry holds go into common.
    ContentBuilder() {
        Put({{"settings.yaml",
              "{ tags: [Movable], layers: [{ number: 0, name: Default }, { number: 9, name: Street }] }"},
             {"palette.yaml", "amber: '#FF8000'"},
             {"bundles.yaml", R"(
package: [scenes, resources]
bundles:
- { name: early, group: preboot, holds: [early] }
- { name: common, group: appload, holds: [.] }
- { name: "*", holds: [towns/*] }
- { name: "voices.*", holds: [voices/*] }
- { name: "*", holds: [external/*], external: true })"}});
    }

    void Put(const Texts& files) {
        for (const auto& [path, text] : files) ASSERT_TRUE(Files::Write(m_folder / ("content/" + path), text));
    }
    // Builds the content and returns the mistakes. Afterwards, a new world uses the built package.
    std::vector<std::string> Build(const Texts& files = {}) {
        Put(files);
        // emplace() would destroy the old world too, but only after the build. Here it is gone
        // before the package changes.
        m_world.reset();
        std::vector<std::string> mistakes = content::Build(m_folder / "content", m_folder / "package");
        m_world.emplace();
        Folders::SetPackage(m_folder / "package");
        return mistakes;
    }
    ListedBundle Listed(std::string_view name,
                        std::string_view catalogue = "package/AssetBundles/android/inapp_catalogue") const {
        const auto bundles =
            JSONRecord::Read<ListedBundles>(Files::Read(m_folder / catalogue).value()).value().m_bundleInfo;
        // For an unknown name, find() gives the end, the index equals the size, and at() throws
        // instead of reading past the list.
        return bundles.at(std::ranges::find(bundles, name, &ListedBundle::name) - bundles.begin());
    }
    std::string FileOf(std::string_view bundle) const {
        return m_folder / ("package/AssetBundles/android/" + Listed(bundle).filename);
    }

    // GoogleTest makes a new fixture for each test, so no test sees the content or the package of
    // another.
    TemporaryFolder m_folder;
};

TEST_F(ContentBuilder, TemplatesBuildOnTemplates) {
    ASSERT_THAT(Build({{"parts/lamp.yaml", R"(
layer: Street
components:
- StreetLamp: { height: 3, width: 1, switch: ./Post/Switch, twin: "./#2" }
- StreetLamp: { height: 9 }
children:
- { name: Post, children: [{ name: Switch }] })"},
                       {"street.yaml", R"(
children:
- { name: First, like: parts/lamp }
- name: Second
  like: lamp
  tag: Movable
  position: [1, 2, 3]
  change:
    ./: { StreetLamp: { height: 4, twin: ./First }, StreetLamp#2: { switch: ./ } }
    ./Post: { name: Pole, active: false, children: [{ name: Sign }] })"}}),
                IsEmpty());

    Object& street = Package::Load<Object>("street")->Copy();
    Object &first = *street.FindChild("First"), &second = *street.FindChild("Second");
    EXPECT_EQ(first.Get<StreetLamp>().m_switch, first.FindChild("Post/Switch"));
    EXPECT_EQ(first.Get<StreetLamp>().m_twin->m_height, 9);

    const PooledList<Ref<StreetLamp>> lamps = second.FindAll<StreetLamp>();
    // The change sets only the height, so 4 replaces 3 while the width keeps the template's 1.
    EXPECT_EQ(std::pair(lamps[0]->m_height, lamps[0]->m_width), std::pair(4, 1));
    // Paths used as values in a change start at the file that holds the change: ./First is a child
    // of street, and ./ is street itself. The keys of the change start at the copied lamp instead.
    EXPECT_EQ(lamps[0]->m_twin, first.Find<StreetLamp>());
    EXPECT_EQ(lamps[0]->m_switch->Path(), "street(Clone)/Second/Pole/Switch");
    EXPECT_EQ(lamps[1]->m_switch.Get(), &street);
    // Sign is inactive only through its parent Pole, and takes layer 9 from the template it was
    // added to.
    EXPECT_FALSE(second.FindChild("Pole/Sign")->Active());
    EXPECT_EQ(second.FindChild("Pole/Sign")->Layer(), 9);
    EXPECT_EQ(second.Tag(), "Movable");
    EXPECT_EQ(second.LocalPosition(), Vector3(1, 2, 3));
}

TEST_F(ContentBuilder, ARectIsTheFirstComponentAndMergesWithAnInheritedOne) {
    ASSERT_THAT(Build({{"signs.yaml", R"(
assets:
  sign: { components: [StreetLamp], rect: { at: centre, size: [40, 20] } }
  low_sign: { like: sign, rect: { at: bottom centre } })"}}),
                IsEmpty());
    const Ref<Object> sign = Package::Load<Object>("low_sign");
    // Two components, not three, because the second rect merges into the inherited one: it
    // replaces the place, so the pivot becomes (0.5, 0), and keeps the size of 40 by 20. The
    // Rectangle comes first although the file writes the components before the rect.
    ASSERT_EQ(sign->Components().size(), 2u);
    const Rectangle& rectangle = dynamic_cast<Rectangle&>(*sign->Components()[0]);
    EXPECT_EQ(rectangle.Pivot(), Vector2(0.5f, 0));
    EXPECT_EQ(rectangle.SizeDelta(), Vector2(40, 20));
}

TEST_F(ContentBuilder, AnAssetIsOneObjectHoweverItIsReached) {
    ASSERT_THAT(Build({{"data.yaml", R"(
_usual: &usual { watts: 60, glow: $amber/0.2 }
assets:
  bright: { LampData: { <<: *usual, watts: 100, spare: dim } }
  dim: { LampData: { <<: *usual, spare: bright } })"},
                       {"towns/Saltmere/harbour_lamp.yaml", "components: [StreetLamp: { data: bright }]"}}),
                IsEmpty());
    // harbour_lamp lies in the bundle Saltmere and bright in common, so this reference crosses
    // bundles and must still give the same object as a load by name.
    const Ref<LampData> bright = Package::Load<StreetLamp>("harbour_lamp")->m_data;
    EXPECT_EQ(bright, Package::Load<LampData>("bright"));
    // bright and dim name each other, so two steps along m_spare lead back to the start.
    EXPECT_EQ(bright->m_spare->m_spare, bright);
    EXPECT_EQ(std::pair(bright->m_watts, bright->m_spare->m_watts), std::pair(100, 60));
    // $amber/0.2 takes #FF8000 from the palette, where FF is a red of 1, and sets the alpha to
    // 0.2.
    EXPECT_FLOAT_EQ(bright->m_glow.r, 1);
    EXPECT_FLOAT_EQ(bright->m_glow.a, 0.2f);
}

TEST_F(ContentBuilder, AReferenceIntoABundleThatIsNotLoadedIsNoneAndCopiesOutliveTheirBundle) {
    ASSERT_THAT(Build({{"dim.yaml", "LampData: {}"},
                       {"towns/Saltmere/lamp.yaml", "components: [StreetLamp: { data: dim, height: 2 }]"}}),
                IsEmpty());
    // Has to exist before the load below, which logs a line about dim because common isn't open.
    const ExpectedErrors log;
    const Ref<AssetBundle> bundle = AssetBundle::Open(Files::Read(FileOf("Saltmere")).value()).value();
    ASSERT_THAT(bundle->AssetPaths(), ElementsAre("towns/saltmere/lamp.yaml"));
    const Ref<StreetLamp> original = bundle->Load<StreetLamp>("towns/saltmere/lamp.yaml");
    EXPECT_FALSE(original->m_data);
    EXPECT_THAT(log.OtherLines(), ElementsAre(HasSubstr("dim")));

    // The copy is made before Unload(), which destroys the original. The Ref to the original then
    // tests as false.
    const Ref<StreetLamp> copy = CopyOf(*original);
    bundle->Unload();
    RunFrames(1);
    EXPECT_FALSE(original);
    EXPECT_EQ(copy->m_height, 2);
}

TEST_F(ContentBuilder, ScenesLoadOnALaterFrameAndUnloadTogether) {
    ASSERT_THAT(Build({{"lamp.yaml", "components: [StreetLamp]"},
                       {"scenes/s_empty.yaml", "objects: []"},
                       {"scenes/s_town.yaml", R"(
objects:
- { name: North, like: lamp, change: { ./: { StreetLamp: { twin: ./South, switch: ./ } } } }
- { name: South, like: lamp })"}}),
                IsEmpty());
    // The loads only start here. The scene can be found at once, but its objects are checked only
    // after Done() holds.
    const SceneOperation town = LoadScene("s_town"), empty = LoadScene("s_empty");
    EXPECT_EQ(LayerNamed("Street"), 9);
    EXPECT_EQ(Scene::Find("s_town"), town.GetScene());
    EXPECT_FALSE(town.Done());
    ASSERT_TRUE(RunUntil([&] { return town.Done(); }));
    const Ref<StreetLamp> north = town.GetScene()->Roots()[0]->Find<StreetLamp>();
    EXPECT_TRUE(north->m_started);
    // A scene has no single root object, so ./South names another root, and ./ means the listed
    // object itself.
    EXPECT_EQ(north->m_twin->Name(), "South");
    EXPECT_EQ(north->m_switch->Name(), "North");
    ASSERT_TRUE(RunUntil([&] { return empty.Done(); }));

    // Index 0 is s_town, which was loaded first. The reload drops the loaded scenes, s_empty
    // included, so north refers to a destroyed object and a new North stands in the active scene.
    const SceneOperation afresh = ReloadScene(0);
    ASSERT_TRUE(RunUntil([&] { return afresh.Done(); }));
    EXPECT_FALSE(north || Scene::Find("s_empty"));
    EXPECT_EQ(Scene::FindByName("North")->GetScene().Get(), &Scene::ActiveScene());

    const SceneOperation unloading = UnloadScene("s_town").value();
    ASSERT_TRUE(RunUntil([&] { return unloading.Done(); }));
    // The second UnloadScene() finds nothing to unload and returns an empty result.
    EXPECT_FALSE(Scene::FindByName("North") || UnloadScene("s_town"));

    const ExpectedErrors errors;
    // A load that fails still becomes done, so code that waits for it doesn't hang. The failure
    // shows as one logged error.
    const SceneOperation missing = LoadScene("s_nowhere");
    EXPECT_TRUE(RunUntil([&] { return missing.Done(); }));
    EXPECT_THAT(errors.Texts(), ElementsAre(HasSubstr("s_nowhere")));
}

TEST_F(ContentBuilder, ResourcesAreFoundByPathAndClass) {
    ASSERT_THAT(Build({{"resources/Legal/version.txt", "7"}, {"resources/Old Legal/version.txt", "6"}}), IsEmpty());
    // The name is the path below resources/ without the extension. "Old Legal/version" ends in the
    // same letters but must not match, so the text is 7 and not 6.
    const Ref<TextAsset> version = Resources::Load<TextAsset>("Legal/version");
    EXPECT_EQ(version->Text(), "7");
    EXPECT_FALSE(Resources::Load<LampData>("Legal/version") || Resources::Load<TextAsset>("Legal/ver"));
    EXPECT_EQ(Resources::LoadAll<TextAsset>().size(), 2u);
    Resources::Unload(version);
    EXPECT_FALSE(version);
    EXPECT_EQ(Resources::Load<TextAsset>("Legal/version")->Text(), "7");
}

TEST_F(ContentBuilder, TellsAllMistakesWithTheirLinesAndBuildsTheRest) {
    // The cases stand in the order of their paths, because the mistakes are compared one by one in
    // the order in which Build() returns them. Each case causes exactly one, so a new case belongs
    // at its sorted place.
    const struct {
        const char *file, *text, *mistake;
    } cases[] = {
        {"a.yaml", "components:\n- StreetLump", ":2: .*did you mean \"StreetLamp\""},
        {"b.yaml", "components:\n- StreetLamp:\n    heigth: 1", ":3: .*did you mean \"height\""},
        {"c.yaml", "LampData:\n  spare: soond", ":2: .*did you mean \"sound\""},
        {"d.yaml", "LampData:\n  spare: post", ":2: .*\"post\" is no .*LampData"},
        {"e.yaml", "components: [StreetLamp: { switch: ./A }]\nchildren: [name: A, name: A]", ":1: .*fits 2 objects"},
        {"early/f.yaml", "LampData: { spare: sound }", ":1: .*not loaded yet"},
        {"external/expo.yaml",
         "assets:\n  expo: { Texture: &large { width: 4096, height: 4096 } }\n  poster: { Texture: *large }",
         ":2: .*too much memory"},
        {"external/fair.yaml", "components:\n- StreetLamp", ":2: .*may not use StreetLamp"},
        {"g.yaml", "\ntag: Moveable", ":2: .*did you mean \"Movable\""},
        {"h.yaml", "layer: Sky", ":1: .*no layer \"Sky\""},
        {"i.yaml", "like: i", ":1: .*builds on itself"},
        {"j.yaml", "like: post\nchange:\n  ./Lamb: {}", ":3: .*did you mean \"Lamp\""},
        {"k.yaml", "childern: []", ":1: .*did you mean \"children\""},
        {"l.yaml", "a: [\nb", ":[12]: .*no valid YAML"},
        {"m.yaml", "LampData: { glow: $ambre }", ":1: .*did you mean \"amber\""},
        {"n.yaml", "components:\n- StreetLamp:\n    width: 1\n    height: -1", ":4: .*above the ground"},
        {"o.yaml", "lampOrder: Gaslight", ":1: .*no lamp name \"Gaslight\""},
        {"p.yaml", "LampData: { spare: far }", ":1: .*bundle \"Saltmere\""},
        {"q.yaml", "tag: Movable\ntag: Movable", ":2: .*twice"},
        {"r.doc", "", ":1: no recipe"},
        {"r.yaml", "components:\n- Text\n- VriskPropertyBinding: { source: Text.text, target: Text.size }",
         ":3: .*does not fit"},
        {"scenes/s_boot.yaml", "objects:\n- { name: A, components: [StreetLamp: { data: sound }] }",
         ":2: .*not loaded yet"},
        {"towns/Saltmere/Post.yaml", "LampData: {}", ":1: .*taken by post.yaml"},
    };
    // These files cause no mistakes but serve the cases: "soond" is close to sound, and "Lamb" to
    // the Lamp in post.yaml. victim.yaml builds on the broken l.yaml; it is left out of the
    // package without a mistake of its own.
    Put({{"sound.yaml", "LampData: { watts: 5 }"},
         {"post.yaml", "children: [name: Lamp]"},
         {"towns/Saltmere/far.yaml", "LampData: {}"},
         {"victim.yaml", "like: l"}});
    std::vector<Matcher<std::string>> expected;
    for (const auto& [file, text, mistake] : cases) {
        Put({{file, text}});
        expected.push_back(ContainsRegex(fmt::format("^{}{}", file, mistake)));
    }
    EXPECT_THAT(Build(), ElementsAreArray(expected));
    EXPECT_EQ(Package::Load<LampData>("sound")->m_watts, 5);
    EXPECT_FALSE(Package::LoadAnything("b") || Package::LoadAnything("victim"));
}

TEST_F(ContentBuilder, ASlowRecipeRunsAgainOnlyWhenAnInputHasChanged) {
    // The counter is shared by the whole program, so earlier builds could have left it above 0.
    catalogueRuns = 0;
    const Texts files{{"shop/lamps.yaml", "lampCatalogue: _names.txt"},
                      {"shop/_names.txt", "Arc"},
                      {"order.yaml", "lampOrder: Arc"},
                      {"user.yaml", "LampData: { spare: lamps/Bulb }"}};
    ASSERT_THAT(Build(files), IsEmpty());
    const std::string firstFile = FileOf("common");
    ASSERT_THAT(Build({{"shop/lamps.yaml", "# moved down\nlampCatalogue: _names.txt"}}), IsEmpty());
    EXPECT_EQ(catalogueRuns, 1);
    EXPECT_EQ(FileOf("common"), firstFile);
    EXPECT_EQ(Package::Load<LampData>("user")->m_spare->m_watts, 3);

    // order.yaml has to change too, or it would ask for Arc, which no catalogue declares any more.
    ASSERT_THAT(Build({{"shop/_names.txt", "Torch"}, {"order.yaml", "lampOrder: Torch"}}), IsEmpty());
    EXPECT_EQ(Package::Load<TextAsset>("lamps")->Text(), "Torch");
    EXPECT_EQ(Files::Read(m_folder / "package/lamps.list").value(), "Torch");
    // New bytes give the bundle a new file name, and the build removes the old file.
    EXPECT_FALSE(Files::Exists(firstFile));
}

TEST_F(ContentBuilder, TheCataloguesDescribeTheBundleFiles) {
    ASSERT_THAT(Build({{"dim.yaml", "LampData: {}"},
                       {"towns/Saltmere/Lamp.yaml", "{ byComponent: true, components: [StreetLamp: { data: dim }] }"},
                       {"voices/lang_en/hello.txt", "hello"},
                       {"voices/lang_fr/hello.txt", "salut"},
                       {"external/fair.yaml", "LampData: {}"}}),
                IsEmpty());
    const ListedBundle town = Listed("Saltmere");
    const std::string bytes = Files::Read(FileOf("Saltmere")).value();
    EXPECT_EQ(town.filename, fmt::format("Saltmere-{}", Crypto::Crc32(bytes)));
    EXPECT_EQ(town.hash, Crypto::Md5Hex(bytes));
    // The lamp's data is dim, which lies in common, hence the dependency.
    EXPECT_THAT(town.dependencies, ElementsAre("common"));
    EXPECT_THAT(town.assetList, ElementsAre(FieldsAre("Lamp", "towns/saltmere/lamp.yaml", 1)));
    // The variant's folder drops out of the path, so hello.txt has the same path in each language.
    EXPECT_THAT(Listed("voices.lang_fr").assetList, ElementsAre(FieldsAre("hello", "voices/hello.txt", 0)));
    // An external bundle is listed in a catalogue of its own, and its file name has no checksum.
    EXPECT_EQ(Listed("fair", "package-release/assetBundles/external/android/external_catalogue").filename, "fair");

    ASSERT_TRUE(Files::DeleteFolder(m_folder / "content/voices/lang_en"));
    EXPECT_THAT(Build(), ElementsAre(HasSubstr("needs the variant lang_en")));
}

// The build packs the content again only when the text of content::Descriptions() changes. So this text must describe
// everything that content can use.
TEST(Descriptions, TellWhateverChangesWhatContentMaySay) {
    // The text has to tell the base class, the downloadable mark, the field types and the
    // enumeration values. [^:]* allows no other colon before "Bulb: ", so the part's description
    // must directly follow that of LampData. Bulb has no base, so its first line ends after the
    // colon.
    EXPECT_THAT(content::Descriptions(), ContainsRegex("LampData: Asset\n  is downloadable\n  m_watts int\n  m_bulbs "
                                                       "[^\n]*\n[^:]*Bulb: \n  socket [^\n]*\n  Screw = 0\n"));
}

}
