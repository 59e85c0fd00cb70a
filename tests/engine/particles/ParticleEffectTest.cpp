/*
 * Plays particle effects described by short field texts and checks how long they last, how many
 * particles live, and where and with which part of a texture they are drawn. MakeEffect builds an
 * effect from such a text; Play or Emit brings forth particles, running frames ages them, and
 * Drawn then collects the mesh to be measured. Sixty frames make up one second, so positions and
 * counts can be worked out by hand.
 */
#include "engine/particles/ParticleEffect.h"
#include "support/AllocationCounter.h"
#include "support/FlowText.h"
#include "support/WorldTest.h"

using namespace engine;

namespace {

class ParticleEffectTest : public WorldTest {
protected:
    static ParticleEffect& MakeEffect(std::string_view fields, Ref<Object> parent = {}) {
        return AddAuthored<ParticleEffect>(Object::Make("Effect", parent), fields);
    }
    // Returns the bounds of all particles, as drawn for a camera that looks along z.
    Bounds Drawn(ParticleEffect& effect) {
        // Shrinks the world a thousandfold, so that a particle at x = 106 lands at 0.106 and stays
        // in view.
        const Matrix wideProjection = MakeMatrix({}, noRotation, Vector3(0.001f));
        m_list.Begin({.projection = wideProjection}, nullptr);
        effect.AddDraws(m_list);
        const std::span<const DrawList::Batch> batches = m_list.BatchesAsAdded();
        return batches.empty() ? Bounds() : batches[0][0]->mesh->GetBounds();
    }

    DrawList m_list;
};

TEST_F(ParticleEffectTest, PlaysUntilTheLastParticleHasDied) {
    const struct {
        const char* fields;
        int atHalfASecond;
        double ends;
    } cases[] = {
        {"{ burst: 10, duration: 0.1, life: 1 }", 10, 1},
        {"{ burst: 10, duration: 2, life: 0.2 }", 0, 2},
        {"{ burst: 10, duration: 0, life: 1, delay: 1 }", 0, 2},
        {"{ rate: 10, duration: 1, life: 1 }", 5, 2},
        {"{ bursts: [{ at: 0.25, count: 3 }, { at: 1, count: 1 }], duration: 1, life: 0.5 }", 3, 1.5},
        {"{ rate: 1000, limit: 20, duration: 0.6, life: 3 }", 20, 3.02},
    };
    // An effect ends when its duration is over and its last particle is dead. In the last case 20
    // particles fill the limit within 0.02 seconds and die by about 3.02; the duration of 0.6 is
    // over by then, so none replaces them.
    for (const auto& [fields, atHalfASecond, ends] : cases) {
        ParticleEffect& effect = MakeEffect(fields);
        const double start = Clock::Time();
        effect.Play();
        RunSeconds(0.52);
        effect.Play(); // has no effect while it plays
        EXPECT_EQ(effect.ParticleCount(), atHalfASecond) << fields;
        EXPECT_TRUE(RunUntil([&] { return !effect.IsPlaying(); }));
        EXPECT_NEAR(Clock::Time() - start, ends, 0.02) << fields;
    }
}

TEST_F(ParticleEffectTest, StoppingClearingAndDeactivatingActOnAllBelow) {
    ParticleEffect& root = MakeEffect("{ duration: 0, automatic: true }");
    const ParticleEffect& below = MakeEffect("{ loop: true, duration: 0.4, burst: 2, life: 1 }", root.GetObject());
    root.GetObject().SetActive(false);
    root.GetObject().SetActive(true);
    RunSeconds(0.9);
    // Bursts of 2 at 0, 0.4 and 0.8 seconds make 6, each younger than 1 second.
    EXPECT_EQ(below.ParticleCount(), 6);

    root.Stop();
    RunSeconds(0.6);
    // At 1.5 seconds the bursts of 0 and 0.4 have died and that of 0.8 lives on. The root has no
    // particles of its own but counts as playing while the effect below has some.
    EXPECT_EQ(below.ParticleCount(), 2);
    EXPECT_TRUE(root.IsPlaying());
    root.Clear();
    EXPECT_FALSE(root.IsPlaying());

    root.Play();
    RunFrames(1);
    EXPECT_EQ(below.ParticleCount(), 2);
    root.GetObject().SetActive(false);
    EXPECT_FALSE(root.IsPlaying());
}

TEST_F(ParticleEffectTest, ParticlesAreDrawnWhereTheirFlightHasTakenThem) {
    // The effect has the scale 2. After its particle has flown off upwards, the effect moves by 100 along x.
    const struct {
        const char* fields;
        Vector3 centre;
        Vector2 size;
    } cases[] = {
        {"speed: 3", {100, 6, 0}, {2, 2}},
        {"speed: 3, world: true", {0, 6, 0}, {2, 2}},
        {"speed: 3, gravity: 4", {100, 2, 0}, {2, 2}},
        {"speed: 3, drag: 1", {100, 3.793f, 0}, {2, 2}},
        {"speed: 3, stretch: 0.5, source: { direction: [1, 0, 0] }", {106, 0, 0}, {5, 2}},
        {"speed: 0, sizeOverLife: { 0: 0, 1 Linear: 1 }", {100, 0, 0}, {1, 1}},
        {"speed: 0, spin: 45", {100, 0, 0}, {2.828f, 2.828f}},
        {"speed: 0, facing: Flat", {100, 0, 0}, {2, 0}},
    };
    // The expected values hold after 1 second, half of the life. Speed 3 at scale 2 climbs 6;
    // gravity 4 takes off 2 * 4 / 2 = 4, leaving 2; drag 1 gives 6 * (1 - 1/e) = 3.793. Stretch
    // adds 0.5 * 3 to the length of 1, and the scale makes 5 of that 2.5.
    for (const auto& [fields, centre, size] : cases) {
        ParticleEffect& effect = MakeEffect(fmt::format("{{ life: 2, size: 1, {} }}", fields));
        effect.GetObject().SetLocalScale(Vector3(2));
        effect.Emit(1);
        effect.GetObject().SetPosition({100, 0, 0});
        RunFrames(60);
        const Bounds drawn = Drawn(effect);
        EXPECT_LT(Distance(drawn.centre, centre), 0.01f) << fields;
        EXPECT_LT(Distance(Vector2(drawn.Size()), size), 0.01f) << fields;
    }
}

TEST_F(ParticleEffectTest, ASheetIsShownFromItsTopLeftAndSpritesTakeItsPlace) {
    ParticleEffect& effect = MakeEffect("{ sheet: [2, 2], animated: true, life: 1 }");
    const auto shown = [&] {
        Drawn(effect);
        const std::vector<Vertex>& corners = m_list.BatchesAsAdded()[0][0]->mesh->Data().vertices;
        return Rect::FromMinMax(corners.front().uv, corners.back().uv);
    };
    // One second of life runs through 4 pictures. Texture coordinates grow upwards, so the first,
    // at the top left, starts at v = 0.5. After 50 frames, 0.83 * 4 = 3.3 selects the last, at the
    // bottom right.
    effect.Emit(1);
    EXPECT_EQ(shown(), (Rect{0, 0.5f, 0.5f, 0.5f}));
    RunFrames(50);
    EXPECT_EQ(shown(), (Rect{0.5f, 0, 0.5f, 0.5f}));

    Texture& texture = Texture::MakeCoverage(4, 4);
    effect.SetFirstSprite(Sprite::Covering(texture));
    EXPECT_EQ(shown(), (Rect{0, 0, 1, 1}));
    EXPECT_EQ(m_list.BatchesAsAdded()[0][0]->texture, &texture);
}

TEST_F(ParticleEffectTest, NoRateOrLimitFromABundleStopsTheGame) {
    ParticleEffect& few = MakeEffect("{ rate: 1e9, limit: 5 }");
    ParticleEffect& many = MakeEffect("{ burst: 2000000000, limit: 2000000000 }");
    few.Play();
    many.Play();
    RunFrames(2);
    EXPECT_EQ(many.ParticleCount(), 10'000);
    EXPECT_EQ(few.ParticleCount(), 5);
}

TEST_F(ParticleEffectTest, TakesNeitherMemoryNorTheGamesChance) {
    ParticleEffect& effect = MakeEffect("{ automatic: true, loop: true, rate: 200, life: [0.3, 0.5], limit: 60, "
                                        "source: { form: Ball, spread: 180 } }");
    Random::Seed(7);
    const float first = Random::Value();
    // Seeds again, so that the value read at the end equals `first` unless the particles have
    // drawn from the shared source.
    Random::Seed(7);
    const auto play = [&] {
        for (int frame = 0; frame < 120; ++frame) {
            RunFrames(1);
            Drawn(effect);
        }
    };
    play();
    const AllocationCounter allocations;
    play();
    EXPECT_EQ(allocations.Count(), 0u);
    EXPECT_EQ(Random::Value(), first);
}

}
