/*
 * Checks three small visual helpers by running them for known times: a screen fader, a particle
 * trigger with a rotator beside it, and the scrolling texture of a water plane.
 */
#include "engine/graphics/assets/Material.h"
#include "engine/graphics/assets/Mesh.h"
#include "engine/graphics/renderers/MeshRenderer.h"
#include "engine/scene/NamedMember.h"
#include "run/cameras/Fader.h"
#include "run/effects/MultiAxisRotator.h"
#include "run/effects/ParticleTrigger.h"
#include "run/environment/WaterAlpha.h"
#include "support/CoreTest.h"
#include "support/FlowText.h"

namespace {

using SmallEffectsTest = CoreTest;

TEST_F(SmallEffectsTest, AFlashFadesAndBeginsAnew) {
    Fader& fader = Make<Fader>();
    EXPECT_EQ(fader.Blend(), 0);
    for (int flash = 0; flash < 2; ++flash) {
        fader.Flash(0.5f);
        EXPECT_EQ(fader.Blend(), 1);
        RunSeconds(0.25);
        // Half of the 0.5 seconds has passed, so about half the blend remains.
        EXPECT_NEAR(fader.Blend(), 0.5f, 0.04f);
    }
    RunSeconds(0.3);
    EXPECT_EQ(fader.Blend(), 0);
}

TEST_F(SmallEffectsTest, ATriggerPlaysFromItsSecondEnablingAndARotatorSpinsOnlyThen) {
    Object& object = Object::Make("Sparks");
    const ParticleEffect& effect = AddAuthored<ParticleEffect>(object, "{ automatic: false, loop: true }");
    AddAuthored<MultiAxisRotator>(object, "{ angleVelocity: [0, 90, 0] }");
    ParticleTrigger& trigger = object.Add<ParticleTrigger>();
    RunSeconds(1);
    EXPECT_FALSE(effect.IsPlaying());
    EXPECT_EQ(object.Forward(), Direction::forward);

    // The first enabling, on being added, plays nothing. Enabling it again starts the effect, and
    // one second at 90 degrees turns forward to x = 1.
    trigger.SetEnabled(false);
    trigger.SetEnabled(true);
    RunSeconds(1);
    EXPECT_TRUE(effect.IsPlaying());
    EXPECT_NEAR(object.Forward().x, 1, 0.01f);
}

TEST_F(SmallEffectsTest, PicturesOnTheWaterDriftButDoNotGoAlongWithTheirPlane) {
    MeshRenderer& plane = Make<MeshRenderer>();
    plane.SetMesh(Mesh::Quad());
    plane.SetMaterial(Material::Default());
    Object& object = plane.GetObject();
    object.SetLocalScale(Vector3(10));
    // Stays inactive until the target plane is written, so that the component does not start
    // without it.
    object.SetActive(false);
    NamedMember(AddAuthored<WaterAlpha>(object, "{ scrollSpeedA: [0, 0.1] }"), "m_targetPlane").Write(object);
    object.SetActive(true);
    object.SetPosition({12, 0, 0});
    RunSeconds(1);
    // Moving 12 across a plane 10 wide shifts the texture by -1.2, which wraps to -0.2. One second
    // of scrolling adds 0.1 on the other axis.
    EXPECT_LT(Distance(plane.OwnMaterial().TextureOffset(mainTextureProperty), Vector2(-0.2f, 0.1f)), 0.005f);
}

}
