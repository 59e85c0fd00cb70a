/*
 * Checks how an animal chooses, delays, repeats and replaces its clips, and what an extra clip
 * leaves behind until the animal is disabled. Clips and settings are written as flow text and
 * become assets in memory, which later texts refer to by name, so an asset must be made before a
 * text that names it. MakeAnimal() builds an object from them, and the tests let time pass and
 * look at the current clip, the root bone and the renderer.
 */
#include "progress/animals/AnimalFriend.h"
#include "engine/animation/ClipPlayer.h"
#include "engine/graphics/renderers/SkinnedRenderer.h"
#include "engine/particles/ParticleEffect.h"
#include "progress/animals/AnimalFriendData.h"
#include "support/FlowText.h"
#include "support/WorldTest.h"

using testing::ElementsAre;
using testing::HasSubstr;
using Kind = AnimalFriendAnimationType;

namespace {

// Resolves references to assets that the test has made.
struct AssetLoader : Loader {
    // Takes the first asset with the given name. An unknown name becomes a mistake of the loader,
    // which Read() and MakeAsset() turn into a test failure.
    void LoadReference(void* field, const Shape& shape, const Authored& data) override {
        for (const Ref<Asset>& asset : Asset::All())
            if (asset->Name() == data.text) return void(shape.setTarget(field, asset.Get()));
        Mistake(data, "no such asset");
    }
};

// Uses EXPECT_THAT because GoogleTest's ASSERT macros only work in functions that return void.
// After a mistake the test therefore goes on with a partly filled value.
template <class T> T Read(std::string_view text) {
    T value{};
    AssetLoader loader;
    loader.Load(value, FromFlowText(text));
    EXPECT_THAT(loader.Mistakes(), ElementsAre());
    return value;
}

// Unlike Read(), fills an asset that is registered under a name, so that AssetLoader can find it
// for later texts.
template <class T> T& MakeAsset(std::string name, std::string_view fields) {
    T& asset = Asset::Make<T>(std::move(name));
    AssetLoader loader;
    loader.LoadFields(asset, FromFlowText(fields));
    EXPECT_THAT(loader.Mistakes(), ElementsAre());
    return asset;
}

class AnimalFriendTest : public WorldTest {
protected:
    AnimalFriendTest() {
        for (const char* name : {"trick", "cheer", "giggle", "sit"}) MakeAsset<Clip>(name, "{ length: 1 }");
        MakeAsset<Clip>("idle", "{ length: 1, wrap: Loop }");
        // Moves the bone called Root from x = 0 to x = 3 within one second. MakeAnimal() gives its
        // child object the same name, so that the track finds it.
        MakeAsset<Clip>("walk", "{ relative: true, tracks: { Root: { position.x: { 0: 0, 1: 3 } } } }");
        // Comes after the clips because it refers to "sit" by name.
        MakeAsset<AnimalFriendOverriddenAnimation>(
            "sitting", "{ animationOverriddenData: [{ type: Idle, animationClipChances: [sit] }] }");
    }

    // Makes an animal that idles for 3 to 4 seconds. `idleKeys` are added to its idle data.
    AnimalFriend& MakeAnimal(std::string_view idleKeys = "maxStartDelaySeconds: 0") {
        // The doubled braces are literal ones for fmt::format. `idleKeys` ends up inside the Idle
        // entry, and its default lets the idle start without a delay. An action lasts 3 seconds,
        // three loops of a one-second clip.
        const AnimalFriendData& data = MakeAsset<AnimalFriendData>(
            "data", fmt::format("{{ animation: {{ idleMaxDurationSeconds: 4, animationData: ["
                                "{{ type: Idle, animationClipChances: [idle], {} }},"
                                "{{ type: Action, animationClipChances: [{{ animationClip: trick, loopCount: 3 }}] }},"
                                "{{ type: Cheer, animationClipChances: [cheer], minStartDelaySeconds: 0.4, "
                                "maxStartDelaySeconds: 0.5 }},"
                                "{{ type: Interaction, animationClipChances: [{{ animationClip: giggle, "
                                "canBeInterrupted: false }}] }}] }} }}",
                                idleKeys));
        Object& object = Object::Make("Animal");
        Object& root = Object::Make("Root", object);
        AddAuthored<ClipPlayer>(object, "{ returnToRest: true }");
        object.Add<SkinnedRenderer>();
        AnimalFriend& animal = object.Add<AnimalFriend>();

        // Resolves names to parts of this one object instead of to assets. A name that is not in
        // `parts` makes at() throw.
        struct Parts : Loader {
            void LoadReference(void* field, const Shape& shape, const Authored& data) override {
                shape.setTarget(field, parts.at(data.text));
            }
            std::map<std::string, Tracked*> parts;
        } loader;
        loader.parts = {
            {"player", &object.Get<ClipPlayer>()}, {"model", &object.Get<SkinnedRenderer>()}, {"root", &root}};
        loader.LoadFields(animal, FromFlowText("{ animation: player, skinnedMeshRenderer: model, rootBone: root }"));
        animal.Initialise(data);
        return animal;
    }

    // Adds one extra clip to the actions and plays it at once. With `onlyAdditional` set, the
    // animal's own trick cannot be drawn instead. A failed ASSERT_TRUE leaves only this function,
    // not the test that calls it.
    static void Teach(AnimalFriend& animal, std::string_view extra) {
        const std::array extras{Read<AdditionalAnimationClipChance>(extra)};
        animal.IncreaseAnimationClipChances(Kind::Action, extras);
        ASSERT_TRUE(animal.PlayRandomAnimation(Kind::Action, /*onlyAdditional=*/true));
    }

    // Returns for how many seconds the current clip goes on, at most 10.
    double SecondsUntilNextClip(const AnimalFriend& animal) {
        // Time advances in whole frames, so the result can be up to a frame too long. A clip that
        // follows itself is not noticed as a new one.
        const double start = Clock::Time();
        for (const Ref<Clip> clip = animal.CurrentClip(); animal.CurrentClip() == clip && Clock::Time() < start + 10;)
            RunFrames(1);
        return Clock::Time() - start;
    }
    static std::string Playing(const AnimalFriend& animal) {
        return animal.CurrentClip() ? animal.CurrentClip()->Name() : "";
    }
};

}

TEST_F(AnimalFriendTest, ClipsAreChosenByWeight) {
    const auto data = Read<AnimalFriendAnimationData>(
        "{ type: Action, animationClipChances: [trick, cheer, { animationClip: giggle, chance: 2 }] }");
    // Weighs as much as the three clips above together, 1 + 1 + 2 = 4, so the extra clip takes the
    // upper half of the draws.
    const std::array extra{Read<AdditionalAnimationClipChance>("{ animationClip: walk, chance: 4 }")};
    const std::array<Ref<Clip>, 1> middle{data.animationClipChances[1].animationClip},
        last{data.animationClipChances[2].animationClip};
    // A draw from 0 to 1 is scaled to the sum of the weights, and a draw on a border belongs to
    // the next clip. Without extras the borders are at 0.25 and 0.5. Without the middle clip the
    // sum is 3, so 0.34 is just past trick's third and gives giggle. With the extra clip the sum
    // is 8, so 0.49 x 8 = 3.92 is still giggle and 0.5 x 8 = 4 is walk. A draw of 1 gives the last
    // clip that is not excluded, and `onlyExtras` without extras falls back to the normal clips.
    const struct {
        float draw;
        std::span<const AdditionalAnimationClipChance> extras;
        bool onlyExtras;
        std::span<const Ref<Clip>> excluded;
        const char* chosen;
    } cases[] = {
        {0, {}, false, {}, "trick"},  {0.25f, {}, false, {}, "cheer"},      {0.5f, {}, false, {}, "giggle"},
        {1, {}, false, {}, "giggle"}, {0.34f, {}, false, middle, "giggle"}, {1, {}, false, last, "cheer"},
        {0, {}, true, {}, "trick"},   {0.49f, extra, false, {}, "giggle"},  {0.5f, extra, false, {}, "walk"},
        {0, extra, true, {}, "walk"},
    };
    for (const auto& row : cases) {
        const auto choice = data.GetRandomAnimationClipBase(row.draw, row.extras, row.onlyExtras, row.excluded);
        ASSERT_TRUE(choice.clip);
        EXPECT_EQ(choice.clip->animationClip->Name(), row.chosen) << "row " << &row - cases;
    }
}

TEST_F(AnimalFriendTest, ItIdlesActsAndIdlesAgain) {
    const AnimalFriend& animal = MakeAnimal();
    // An idle of 3 to 4 seconds is 3.5 give or take 0.5, with 0.05 more for the length of frames.
    EXPECT_NEAR(SecondsUntilNextClip(animal), 3.5, 0.55);
    EXPECT_EQ(Playing(animal), "trick");
    // The idle starts to fade in before the third loop ends, so the action is current for less
    // than its 3 seconds.
    EXPECT_NEAR(SecondsUntilNextClip(animal), 3 - AnimalFriend::CrossFadeLength, 0.05);
    EXPECT_EQ(Playing(animal), "idle");
}

TEST_F(AnimalFriendTest, AClipThatCannotBeInterruptedGivesWayToADelayedIdle) {
    AnimalFriend& animal = MakeAnimal("minStartDelaySeconds: 0.5, maxStartDelaySeconds: 0.6");
    RunSeconds(0.7);
    EXPECT_EQ(Playing(animal), "idle");

    // The result is the clip's length in seconds. Until giggle ends, other requests get no result,
    // as the next line shows.
    EXPECT_EQ(animal.PlayRandomAnimation(Kind::Interaction), 1.0f);
    EXPECT_FALSE(animal.PlayRandomAnimation(Kind::Action));
    RunSeconds(1.5);
    EXPECT_EQ(Playing(animal), "idle");
    EXPECT_TRUE(animal.PlayRandomAnimation(Kind::Action));
}

TEST_F(AnimalFriendTest, AForcedClipStartsAfterItsDelayAndLoopsUntilTheAnimalIsDisabled) {
    AnimalFriend& animal = MakeAnimal();
    ASSERT_TRUE(animal.ForcePlayRandomAnimation(Kind::Cheer, /*crossFadeFromPreviousAnimation=*/true));
    // Refused although the forced cheer is still waiting for its start delay.
    EXPECT_FALSE(animal.PlayRandomAnimation(Kind::Interaction));
    RunSeconds(9);
    // The cheer starts after at most 0.5 seconds, so about 8.5 of the 9 seconds remain for it. The
    // clip is only one second long, so such a time shows that it loops.
    EXPECT_GT(animal.GetObject().Get<ClipPlayer>().State("cheer")->Time(), 8.4f);

    animal.GetObject().SetActive(false);
    animal.GetObject().SetActive(true);
    EXPECT_EQ(Playing(animal), "idle");
    // The same kind, now not forced, plays once: at most 0.5 seconds of delay and 1 second of clip
    // are over after 2 seconds.
    ASSERT_TRUE(animal.PlayRandomAnimation(Kind::Cheer));
    RunSeconds(2);
    EXPECT_EQ(Playing(animal), "idle");
}

TEST_F(AnimalFriendTest, AfterATeleportItStaysWhereItWalkedAndDoesNotWalkAgain) {
    AnimalFriend& animal = MakeAnimal();
    const Object& root = *animal.GetObject().FindChild("Root");
    // The weight of 1000 against the trick's 1 makes it almost certain that a later action would
    // be the walk again, if the animal could still draw it.
    Teach(animal, "{ animationClip: walk, chance: 1000, resolutionAtEnd: Teleport }");
    EXPECT_NEAR(SecondsUntilNextClip(animal), 1, 0.05);
    // Long enough for several idles and actions. The walk is relative, so a second one would take
    // the root on to about x = 6.
    RunSeconds(20);
    EXPECT_NEAR(root.Position().x, 3, 0.02);

    // The badge is made at x = 0 and attached while the root is at 3, which puts it 3 behind the
    // root. When the root returns to 0, the badge lands at -3.
    Object& badge = Object::Make("Badge");
    animal.ParentTransformUnderRoot(badge);
    animal.GetObject().SetActive(false);
    animal.GetObject().SetActive(true);
    EXPECT_EQ(root.Position().x, 0);
    EXPECT_NEAR(badge.Position().x, -3, 0.02) << "it moves with the animal";
}

TEST_F(AnimalFriendTest, WhatAnExtraClipLeavesBehindLastsUntilTheAnimalIsDisabled) {
    const struct {
        const char *extra, *afterwards;
        bool seen;
    } cases[] = {
        {"{ animationClip: walk, resolutionAtEnd: Hide }", "idle", false},
        {"{ animationClip: walk, overrideAnimationAfterwards: sitting }", "sit", true},
        {"{ animationClip: walk, forceAnimationClipAfterwards: { animationClip: cheer } }", "cheer", true},
    };
    for (const auto& row : cases) {
        SCOPED_TRACE(row.extra);
        AnimalFriend& animal = MakeAnimal();
        Teach(animal, row.extra);
        // The walk takes one second, and an idle after it lasts at least 3, so no further action
        // has started when the clip is checked.
        RunSeconds(2.5);
        EXPECT_EQ(Playing(animal), row.afterwards);
        EXPECT_EQ(animal.SkinnedMeshRenderer()->Enabled(), row.seen);

        animal.GetObject().SetActive(false);
        animal.GetObject().SetActive(true);
        EXPECT_EQ(Playing(animal), "idle");
        EXPECT_TRUE(animal.SkinnedMeshRenderer()->Enabled());
    }
}

TEST_F(AnimalFriendTest, AFaultySetIsTold) {
    AnimationMistakes mistakes;
    // The text loads without mistakes, since only Validate() objects to the values. ElementsAre()
    // also demands this order and no further messages: first the durations, then the faults of the
    // first entry, then those of the second, which repeats the type Idle.
    Read<AnimalFriendAnimation>("{ idleMinDurationSeconds: 8, animationData: ["
                                "{ type: Idle, animationClipChances: [idle, { animationClip: idle, loopCount: 0 }] },"
                                "{ type: Idle, animationClipChances: [{ chance: -1 }], minStartDelaySeconds: 1 }] }")
        .Validate(mistakes);
    EXPECT_THAT(mistakes, ElementsAre(HasSubstr("idle durations"), HasSubstr("loop count"), HasSubstr("by element 0"),
                                      HasSubstr("used twice"), HasSubstr("not assigned"), HasSubstr("negative"),
                                      HasSubstr("start delays")));

    // Validate() adds to the list, so the messages from above would otherwise still be in it.
    mistakes.clear();
    Read<AdditionalAnimationClipChance>(
        "{ animationClip: walk, forceAnimationClipAfterwards: { animationClip: cheer }, "
        "overrideAnimationAfterwards: sitting }")
        .Validate(mistakes);
    EXPECT_THAT(mistakes, ElementsAre(HasSubstr("different actions")));
}
