/*
 * Tests the content of clips: easing curves, values between keys, the fields that tracks can
 * reach, clips built on others, and messages about mistakes. Most tests write a clip as text, pose
 * the figure at one exact time and compare the result, so no frame has to run. Expected numbers
 * can be worked out by hand from the keys.
 */
#include "engine/animation/ClipFixture.h"

using namespace engine;
using testing::ElementsAre;
using testing::HasSubstr;

// Registered in a single source file, because the header with the component is included by
// several.
REGISTER_TYPE(Puppet);

namespace {

class ClipTest : public ClipFixture {
protected:
    static void Pose(ClipPlayer& player, std::string_view clip, float time) {
        // Play comes first, so that the written time replaces the clip's start and the sample
        // shows exactly this moment.
        player.Play(clip);
        player.State(clip)->SetTime(time);
        player.Sample();
    }
};

TEST(EasingTest, CurvesRunFromZeroToOneThroughKnownPoints) {
    // Going through the enumeration's own members covers curves added later as well.
    for (const Enumeration::Member& member : EnumerationOf<Easing>().Members()) {
        EXPECT_NEAR(Eased(Easing(member.value), 0), 0, 1e-6) << member.name;
        EXPECT_NEAR(Eased(Easing(member.value), 1), 1, 1e-6) << member.name;
    }
    using enum Easing;
    // Values below 0 differ by curve: InQuad goes on and gives 0.25 at -0.5, while InSine stays at
    // 0. The others follow from their formulas, for example OutCubic at 0.5 is 1 - 0.5 * 0.5 * 0.5
    // = 0.875.
    const struct {
        Easing easing;
        float t, eased;
    } cases[] = {
        {InQuad, -0.5f, 0.25f},
        {OutCubic, 0.5f, 0.875f},
        {InOutQuint, 0.75f, 0.984375f},
        {InSine, -0.5f, 0},
        {OutExpo, 0.1f, 0.5f},
        {OutElastic, 0.15f, 1.353553f},
        {InOutElastic, 0.6125f, 1.105112f},
        {OutBounce, 0.5f, 0.765625f},
        {InOutBounce, 0.25f, 0.1171875f},
        {OutSmallBounce, 0.8f, 0.96f},
        {InBack, 0.5f, -0.0876975f},
        {InOutBack, 0.75f, 1.099682f},
    };
    for (const auto& [easing, t, eased] : cases) EXPECT_NEAR(Eased(easing, t), eased, 1e-5) << NameOf(easing);
}

TEST_F(ClipTest, KeysGiveTheValuesBetweenThem) {
    // The fourth row has its keys out of order and must sort them; its smooth curve gives 8 *
    // 0.15625 = 1.25. A delay of 1 leaves half a second at 1.5, so x is 4. In the second loop,
    // 2.25 lies three quarters of the way from 8 at 1.5 back to 0 at 2.5, which gives 2.
    const struct {
        const char *options, *keys;
        float time, x;
    } cases[] = {
        {"", "{ 0: 0, 1 Linear: 8 }", 0.25f, 2},
        {"ease: InQuad,", "{ 0: 0, 1: 8 }", 0.5f, 2},
        {"", "{ 0: 0, 1: 8, ease: Step }", 0.99f, 0},
        {"", "{ 1: 8, 0: 0 }", 0.25f, 1.25f},             // smooth: starts and ends slowly
        {"", "{ 0: 0, 1: 1, 2: 2, 3: 3 }", 1.25f, 1.25f}, // doesn't slow down at keys in between
        {"", "{ 0: 0, 1: 5, 2: 5, 3: 0 }", 1.5f, 5},      // doesn't overshoot between equal keys
        {"", "{ 0: 0, 1 Linear: 8, delay: 1 }", 1.5f, 4},
        {"length: 2, wrap: Loop, ease: Linear,", "{ 0: 0, 1: 8 }", 1.75f, 2}, // a loop returns to its first value
        {"length: 2, wrap: Loop, ease: Linear,", "{ 0.5: 0, 1.5: 8 }", 2.25f, 2},
        {"relative: true,", "3", 0, 13},
    };
    for (const auto& [options, keys, time, x] : cases) {
        // The figure is put back for each row. The relative row adds its 3 to this 10, and the 7
        // shows that a track for x leaves y alone.
        m_figure.SetLocalPosition({10, 7, 0});
        Pose(PlayerWith(fmt::format("a: {{ {} tracks: {{ .: {{ position.x: {} }} }} }}", options, keys)), "a", time);
        EXPECT_NEAR(X(), x, 1e-4) << options << keys;
        EXPECT_EQ(m_figure.LocalPosition().y, 7);
    }
}

TEST_F(ClipTest, MovesPlacementFieldsAndFlags) {
    m_hips.SetLocalScale(Vector3(2));
    // Halfway, the relative scale is 2 and multiplies the 2 set above. The turn is 450 degrees,
    // which looks like 90, so it has to run through the full angle and not take the shortest way.
    // Mood has passed its key at 0.4, but the caption's key at 0.6 is still ahead.
    Pose(PlayerWith(R"(a: { ease: Linear, tracks: {
        Hips: { scale: { 0: 1, 1: 3, relative: true }, rotation.y: { 0: 0, 1: 900 } },
        Hips/LegLeft: { active: { 0: true, 0.5: false } },
        .: { Puppet.colour.a: { 0: 1, 1: 0 }, Puppet.frame: { 0: 0, 1: 6 }, Puppet.mood: { 0: Calm, 0.4: Wild },
             Puppet.caption: { 0: Ready, 0.6: Go } } } })"),
         "a", 0.5f);
    EXPECT_EQ(m_hips.LocalScale(), Vector3(4));
    EXPECT_LT(Angle(m_hips.LocalRotation(), FromEuler(0, 90, 0)), 0.1f);
    EXPECT_FALSE(m_left.SwitchedOn());
    EXPECT_EQ(m_puppet.colour, Colours::white.WithAlpha(0.5f));
    EXPECT_EQ(m_puppet.frame, 3);
    EXPECT_EQ(m_puppet.mood, Puppet::Mood::Wild);
    EXPECT_EQ(m_puppet.caption, "Ready");
    // Four fields of the puppet were written, but it is told just once, after the pose.
    EXPECT_EQ(m_puppet.timesTold, 1);
}

TEST_F(ClipTest, BuildsOnAnotherAndMirrorsIt) {
    ClipPlayer& player = PlayerWith(R"(
        left: { ease: Linear, tracks: { LegLeft: { position: { 0: [0, 0, 0], 1: [-2, 2, 2] } } }, events: { 1: { Note: a } } },
        right: { base: left, mirror: true, length: 4, tracks: { LegRight: { position.z: 9 } } },
        run: { length: 2, wrap: Loop, otherSide: 0.5, tracks: { LegLeft: { position: { 0: [-1, 0, 0], 1: [-1, 5, 0] } } } })");
    // The base of one second is stretched to 4, so time 2 is its middle, (-1, 1, 1). Mirroring
    // moves that to the right leg with x turned round, and the clip's own track then sets z to 9.
    // The base's event moves from 1 to 4 in the same way.
    Pose(player, "right", 2);
    EXPECT_EQ(m_right.LocalPosition(), Vector3(1, 1, 9));
    EXPECT_EQ(m_left.LocalPosition(), Vector3());
    EXPECT_EQ(player.FindClip("right")->Events()[0].time, 4);

    // The other leg runs half a loop ahead: at time 0 it shows the left leg's pose from second 1,
    // (-1, 5, 0), with x turned round.
    Pose(player, "run", 0);
    EXPECT_EQ(m_left.LocalPosition(), Vector3(-1, 0, 0));
    EXPECT_EQ(m_right.LocalPosition(), Vector3(1, 5, 0));
}

TEST_F(ClipTest, TellsWhatIsWrong) {
    // These mistakes can be seen in the clip alone, so loading reports them without a figure. Each
    // row must give exactly one.
    const struct {
        const char *line, *mistake;
    } cases[] = {
        {"place: 1", "neither position"},       {"position.w: 1", "no such part"},
        {"Puppet.height: 1", "names no field"}, {"scale: { soon: 1 }", "is no time"},
        {"scale: { 1 OutBak: 1 }", "OutBack"},  {"Puppet.mood: Sad", "Sad"},
    };
    for (const auto& [line, mistake] : cases) {
        Loader loader;
        loader.LoadFields(Asset::Make<Clip>(), FromFlowText(fmt::format("{{ tracks: {{ .: {{ {} }} }} }}", line)));
        EXPECT_THAT(loader.Mistakes(), ElementsAre(HasSubstr(mistake))) << line;
    }

    // These can only be found on the figure: a missing part, a component the hips don't have, an
    // unknown function, a call without its amount, and an event after the end. Tail is missing
    // too, but its question mark makes it optional.
    const ClipPlayer& player = PlayerWith(R"(a: { length: 1, events: { 0: Bow, 0.5: Count, 2: { Count: 1 } },
        tracks: { Arm: { scale: 1 }, Tail?: { scale: 1 }, Hips: { Puppet.weight: 1 } } })");
    EXPECT_THAT(player.Misfits(), ElementsAre(HasSubstr("Arm: scale"), HasSubstr("Hips: Puppet.weight"),
                                              HasSubstr("Bow"), HasSubstr("hears \"Count"), HasSubstr("past the end")));
}

}
