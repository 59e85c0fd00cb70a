/*
 * Packs small bundles in memory and checks which of them Downloads::Open accepts, while
 * AssetBundle::Open stands for the game's own, unrestricted way in. Items come from TemplateOf and
 * its shorthands, Bundle encodes them, and ErrorOf turns the outcome into text that a test can
 * compare. Lamp is offered to downloads with one of its two operations and Dynamite is not offered
 * at all, so between them they show both sides of the rule.
 */
#include "engine/assets/Downloads.h"
#include "support/WorldTest.h"

using namespace engine;
using testing::HasSubstr;
using Kind = BundleEntry::Kind;

namespace {

class Lamp : public Component {
public:
    void Action_Light() {}
    void Action_Burn() {}

    CallbackList<> m_onLit;
    Ref<Object> m_spare;

    DESCRIBE(Lamp, Component, m_onLit, m_spare, Action_Light, Action_Burn)
};
REGISTER_TYPE(Lamp);
// Burn is described like Light but not listed here, so a downloaded bundle that calls it is
// refused.
DOWNLOADABLE(Lamp, Action_Light);

// Registered, so the game's own bundle can hold it, but without DOWNLOADABLE. A refusal therefore
// comes from the missing offer and not from an unknown type.
class Dynamite : public Component {
    DESCRIBE(Dynamite, Component)
};
REGISTER_TYPE(Dynamite);

struct Item {
    Kind kind;
    std::string className;
    Authored data;
};

// Takes the name first, so that calls read as key and value; Authored::Text wants the two the
// other way round.
Authored Text(std::string name, std::string text) { return Authored::Text(std::move(text), std::move(name)); }

Item TemplateOf(std::string component, std::vector<Authored> fields = {}) {
    // The field map gets the name "0" within a list named after the component, and that list goes
    // into "components".
    Authored written = Authored::List({Authored::Map(std::move(fields), "0")}, std::move(component));
    return {Kind::Template, "", Authored::Map({Authored::List({std::move(written)}, "components")})};
}
Item LampWith(Authored field) { return TemplateOf("Lamp", {std::move(field)}); }
Item PlayerOf(Authored clip) {
    return TemplateOf("ClipPlayer", {Authored::Map({Authored::Map({std::move(clip)}, "wave")}, "clips")});
}
Item TextureOf(std::string side) {
    return {Kind::Asset, "Texture", Authored::Map({Text("width", side), Text("height", side)})};
}

// Encodes the items under paths made of the bundle's name and a number; other items refer to them
// by these paths.
std::string Bundle(std::string name, const std::vector<Item>& items) {
    // A deque leaves references to its elements valid when it grows at the end, so path survives
    // the second emplace_back. In a vector it could dangle.
    std::deque<std::string> texts;
    BundleContents contents{name};
    for (const auto& [kind, className, data] : items) {
        // The number is the count of texts so far, and each item adds two, its path and its data.
        // The items of "game" are thus "game0", "game2", "game4".
        const std::string& path = texts.emplace_back(fmt::format("{}{}", name, texts.size()));
        contents.entries.push_back({kind, path, path, className, texts.emplace_back(EncodeAuthored(data))});
    }
    return EncodeBundle(contents);
}

// Opens the bundle. Returns the error, or an empty text if there is none.
std::string ErrorOf(const std::string& bytes) {
    // The cases of a test reuse one bundle name, so a bundle that opened is unloaded again before
    // the next one comes.
    const Result<Ref<AssetBundle>> bundle = Downloads::Open(bytes);
    if (!bundle) return bundle.error();
    (*bundle)->Unload();
    return "";
}

using DownloadsTest = WorldTest;

TEST_F(DownloadsTest, OpenOnlyWithWhatIsOffered) {
    const Ref<AssetBundle> game =
        AssetBundle::Open(Bundle("game", {TemplateOf("Lamp"), TemplateOf("Dynamite")})).value();
    // Both templates load from the game's bundle, which stays open because the cases below refer
    // to "game0" and "game2".
    ASSERT_TRUE(game->Load<Object>("game0") && game->Load<Object>("game2"));

    const auto call = [](std::string target, std::string operation) {
        return LampWith(
            Authored::Map({Text("target", std::move(target)), Text("call", std::move(operation))}, "onLit"));
    };
    // Puts the operation into a clip as an event at 0.5, a second way to call something by name.
    const auto event = [](std::string operation) {
        return PlayerOf(Authored::Map({Text("0.5", std::move(operation))}, "events"));
    };
    const auto track = [](std::string field) {
        return PlayerOf(Authored::Map({Authored::Map({Text(std::move(field), "true")}, ".")}, "tracks"));
    };
    const struct {
        Item item;
        const char* misuse; // named in the error; null if the bundle opens
    } cases[] = {
        {LampWith(Text("onLit", "Action_Light")), nullptr},
        {LampWith(Text("onLit", "Action_Burn")), "Lamp.Action_Burn"},
        {call("./", "Action_Light"), nullptr},
        {call("./", "Destroy"), "Object.Destroy"},
        // refused, because the call would change the template "game0" for all its copies
        {call("game0", "Action_Light"), "Lamp.Action_Light"},
        {event("Action_Light"), nullptr},
        {event("Action_Burn"), "Action_Burn"},
        {track("Lamp.enabled"), nullptr},
        {track("Dynamite.enabled"), "Dynamite"},
        {LampWith(Text("spare", "game0")), nullptr},
        {LampWith(Text("spare", "game2")), "Dynamite"},
        {TemplateOf("Dynamite"), "Dynamite"},
        {TemplateOf("FromTheFuture"), "FromTheFuture"},
        {{Kind::Asset, "Font", {}}, "Font"},
        {{Kind::Scene, "", {}}, "a scene"},
    };
    for (const auto& [item, misuse] : cases) {
        // The item comes second, after an entry that is accepted, so the check has to go beyond
        // the first entry.
        const std::string error = ErrorOf(Bundle("fair", {{Kind::Asset, "TextAsset", {}}, item}));
        if (misuse) EXPECT_THAT(error, HasSubstr(misuse));
        else EXPECT_EQ(error, "");
    }
}

TEST_F(DownloadsTest, CannotTakeThePlaceOfTheGamesOwn) {
    const Ref<AssetBundle> fair = Downloads::Open(Bundle("own", {TemplateOf("Lamp")})).value();
    // The game's lamp names a path that exists only in the downloaded bundle. That path loads from
    // the download itself, yet the game's reference stays empty.
    const Ref<AssetBundle> game = AssetBundle::Open(Bundle("game", {LampWith(Text("spare", "own0"))})).value();
    EXPECT_TRUE(fair->Load<Lamp>("own0"));
    EXPECT_FALSE(game->Load<Lamp>("game0")->m_spare);
}

TEST_F(DownloadsTest, MayNotTakeMoreMemoryThanAnEventNeeds) {
    // The sizes are only claimed in the data, without any pixels. One picture of 2048 by 2048 fits
    // and so do two, but 99999 by 99999 would be about ten billion pixels.
    EXPECT_EQ(ErrorOf(Bundle("fair", {TextureOf("2048"), TextureOf("99999"), {Kind::Asset, "TextAsset", {}}})),
              "The bundle's pictures take too much memory");
    EXPECT_EQ(ErrorOf(Bundle("fair", {TextureOf("2048"), TextureOf("2048")})), "");
    // Empty nodes take little room in the bundle but each becomes an object when decoded, so their
    // number is limited apart from the pictures.
    const Authored manyNodes = Authored::List(std::vector<Authored>(100'000));
    EXPECT_EQ(ErrorOf(Bundle("fair", {{Kind::Asset, "TextAsset", manyNodes}})), "The bundle holds too much");
}

}
