/*
 * Tries small interface parts one at a time: a part is added to an object, given its settings,
 * left to run for some frames and then read. Plain settings come as text through AddAuthored,
 * while references to other objects are written by field name through NamedMember. Where a part
 * needs such a reference as it wakes, its object stays switched off until the field is filled.
 * SmallPartsTest supplies a fresh object with a rectangle inside the page.
 */
#include "common/ui/sounds/UISoundEffectManager.h"
#include "engine/graphics/Camera.h"
#include "engine/graphics/assets/Material.h"
#include "engine/graphics/assets/Sprite.h"
#include "engine/graphics/renderers/MeshRenderer.h"
#include "engine/sound/SoundSource.h"
#include "engine/ui/Image.h"
#include "menus/widgets/WidgetTest.h"
#include "run/effects/AnimationFunctions.h"
#include "spare/common/ui/layout/InheritCanvasSortingLayer.h"
#include "spare/common/ui/layout/KeepAbsoluteScale.h"
#include "spare/common/ui/loaders/SharingIconController.h"
#include "spare/common/ui/motion/ScaleAnimator.h"
#include "spare/common/ui/ornaments/BillboardObject.h"
#include "spare/common/ui/ornaments/MenuObjectMover.h"
#include "spare/common/ui/ornaments/UVScroller.h"
#include "spare/common/ui/ornaments/VriskParticleTwizzler.h"
#include "spare/common/ui/sounds/UIButtonSoundRandom.h"
#include "spare/common/ui/timing/MenuDelayedEvent.h"
#include "spare/common/ui/utilities/IPManager.h"
#include "spare/common/ui/utilities/ObjectDisabler.h"
#include "spare/common/ui/utilities/PlatformSpecificContentEnabler.h"
#include "spare/common/ui/utilities/ReplaceUIShaders.h"
#include "spare/common/ui/widgets/ProgressBarRectMaskFill.h"
#include "spare/menus/missions/MissionDebug.h"
#include "spare/menus/missions/SetMissionButtonSize.h"
#include "spare/menus/store/StoreOfferwallController.h"
#include "spare/progress/characters/portraits/CenterImagePivotOnLocation.h"
#include "spare/progress/characters/portraits/CharacterTransformScaleOverride.h"
#include "spare/services/platform/identity/VriskServerConnection.h"
#include "spare/shell/openers/ShowHideOverlay.h"
#include "spare/shell/stacks/MenuLayerDisplay.h"
#include <gmock/gmock.h>

namespace {

class SmallPartsTest : public WidgetTest {
protected:
    Object& m_object = Object::Make("Part", m_content);
    // Taken from m_object, so it must stay declared after it.
    Rectangle& m_box = Rectangle::Of(m_object);
};

TEST_F(SmallPartsTest, ThePictureOfACharacterHasItsOwnPlaceAndSize) {
    // Starts from a corner, so that the move of the pivot to the middle can be seen.
    m_box.SetPivot({0, 0});
    Image& image = m_object.Add<Image>();
    AddAuthored<CenterImagePivotOnLocation>(
        m_object, "{ localOffset: [1, 2], characterOffsets: [{ characterID: Zolt, additionalOffset: [10, 20] }] }");
    AddAuthored<CharacterTransformScaleOverride>(
        m_object, "{ globalScaleMultiplier: 2, overrides: [{ characterID: Zolt, scaleMultiplier: 3 }] }");
    image.SetSprite(Package::Load<Sprite>("icon_star"));
    RunFrames(2);
    EXPECT_EQ(m_box.Pivot(), middle);
    // The character's offset is added to the general one, 1 + 10 and 2 + 20, while the scales
    // below are multiplied, 2 times 3.
    EXPECT_EQ(m_box.AnchoredPosition(), Vector2(11, 22));
    EXPECT_EQ(m_object.LocalScale(), Vector3(6));
}

TEST_F(SmallPartsTest, SizesHoldAgainstParentsAndOneOffWrites) {
    Object& parent = Object::Make("Parent");
    parent.SetLocalScale(Vector3(2));
    // Half of the parent's 2 gives a scale of 1 in the world. It holds at once, without a frame.
    EXPECT_EQ(Object::Make("Child", parent).Add<KeepAbsoluteScale>().GetObject().LocalScale(), Vector3(0.5f));

    auto& mission = m_object.Add<SetMissionButtonSize>();
    mission.SetToGameFlowHeight();
    // A height set by hand lasts until the next frame, when the chosen game flow height of 240
    // comes back.
    mission.SetTransform(300);
    EXPECT_EQ(m_box.Height(), 300);
    RunFrames(1);
    EXPECT_EQ(m_box.Height(), 240);
}

TEST_F(SmallPartsTest, ANestedCanvasTakesTheSortingLayerAroundIt) {
    m_page.Get<Canvas>().SetSortingLayer(3);
    // The nested canvas sorts for itself but is given no layer, so the 3 can only come from the
    // page's canvas.
    const Canvas& nested = AddAuthored<Canvas>(m_object, "{ overrideSorting: true }");
    m_object.Add<InheritCanvasSortingLayer>();
    RunFrames(1);
    EXPECT_EQ(nested.SortingLayer(), 3);
}

TEST_F(SmallPartsTest, AMovedObjectGoesBackAndADisabledOneShowsForOneFrame) {
    AddAuthored<MenuObjectMover>(m_object, "{ activePosition: [0, 40, 0] }");
    m_object.Add<ObjectDisabler>();
    // The second round shows that the move works again after a switch-off. The object stands at
    // its active place as soon as it is on, the disabler puts it out within two frames, and that
    // sends it back to zero.
    for (int showing = 0; showing < 2; ++showing) {
        m_object.SetActive(true);
        EXPECT_EQ(m_box.AnchoredPosition(), Vector2(0, 40));
        RunFrames(2);
        EXPECT_FALSE(m_object.Active());
        EXPECT_EQ(m_box.AnchoredPosition(), Vector2());
    }
}

TEST_F(SmallPartsTest, ThingsInTheSceneScrollLevelOutAndFaceTheCamera) {
    Object& flowing = Object::Make("Flowing");
    flowing.Add<MeshRenderer>().SetMaterial(Material::Default());
    AddAuthored<UVScroller>(flowing, "{ uvAnimationRate: [0.1, 0] }");
    flowing.SetRotation(FromEuler(0, 0, 30));
    flowing.Add<VriskParticleTwizzler>();
    Object& eye = Object::Make("Eye");
    // The sign is given no camera.
    eye.SetTag("GameCamera");
    eye.Add<Camera>();
    Object& sign = Object::Make("Sign").Add<BillboardObject>().GetObject();
    sign.SetPosition({5, 0, 0});

    RunSeconds(2);
    // 0.1 a second for two seconds gives 0.2, with room for one frame more or less. The offset is
    // read from the renderer's own material, not from the shared default one.
    EXPECT_NEAR(flowing.Get<MeshRenderer>().OwnMaterial().TextureOffset(mainTextureProperty).x, 0.2f, 0.005f);
    // The roll of 30 degrees must be gone, which leaves the object's right side level.
    EXPECT_NEAR(flowing.Right().y, 0, 0.01f);
    // The sign stands at x = 5 and the camera at zero, so its forward direction points away from
    // the camera.
    EXPECT_NEAR(sign.Forward().x, 1, 0.001f);
}

TEST_F(SmallPartsTest, ARandomSoundHeedsItsTriggerAndCoolDownAndLeavesTheGamesChanceAlone) {
    const SoundSource& speaker = *UISoundEffectManager::Instance()->AudioSource();
    auto& sound = AddAuthored<UIButtonSoundRandom>(m_object, "{ audioClips: [ui_tap, ui_back], trigger: OnPress }");
    // Lets more than a second pass first, so that a cool-down counted from the start cannot hold
    // back the press below.
    RunSeconds(1.1);
    Random::Seed(5);
    // False means that the press ends, which is not the trigger chosen here.
    sound.OnPress(false);
    EXPECT_FALSE(speaker.Playing());
    sound.OnPress(true);
    EXPECT_TRUE(speaker.Playing());
    EXPECT_FALSE(sound.CanPlay());
    // The game's generator must still give its first number for seed 5. Choosing between the two
    // clips may not draw from it.
    EXPECT_EQ(Random::Value(), RandomGenerator(5).NextFloat(0, 1));
}

TEST_F(SmallPartsTest, AShaderSwapReachesAnInactiveImageAndTakesItsObjectAway) {
    Material& material = Material::Make(Shader::Unlit);
    Object& picture = Object::Make("Picture", m_object);
    picture.Add<Image>().SetMaterial(material);
    // Switched off before the swap is added, so a search among active objects alone would miss it.
    picture.SetActive(false);
    // Held as a Ref because the component goes away during the frame. The Ref then reads as false,
    // where a plain reference would dangle.
    const Ref<ReplaceUIShaders> swap = AddAuthored<ReplaceUIShaders>(m_object, "{ optimisedUIImageShader: Additive }");
    RunFrames(1);
    EXPECT_EQ(material.GetShader(), Shader::Additive);
    EXPECT_FALSE(swap);
}

TEST_F(SmallPartsTest, WhatNobodyOffersStaysHidden) {
    // Tells whether a part is switched off once its holder wakes. The holder sleeps while the
    // field is written, so the component finds the part on waking. The add functions must return a
    // reference, as the component itself is written to.
    const auto hides = [](std::string_view field, auto add) {
        Object& part = Object::Make("Hidden");
        Object& holder = Object::Make("Holder");
        holder.SetActive(false);
        NamedMember(add(holder), field).Write(part);
        holder.SetActive(true);
        return !part.Active();
    };
    EXPECT_TRUE(hides("m_buttonRoot", [](Object& o) -> auto& { return o.Add<MissionDebug>(); }));
    EXPECT_TRUE(hides("m_offerwallStoreSection", [](Object& o) -> auto& { return o.Add<StoreOfferwallController>(); }));
    m_object.Add<VriskServerConnection>();
    // This component has no field for a part and switches off the object it sits on.
    EXPECT_FALSE(m_object.Active());
}

TEST_F(SmallPartsTest, ContentForThisStoreReplacesTheDefault) {
    for (const std::string platform : {"google", "ios"}) {
        Object& usual = Object::Make("Usual");
        Object& holder = Object::Make("Holder");
        holder.SetActive(false);
        auto& enabler = AddAuthored<PlatformSpecificContentEnabler>(
            holder, "{ objectActivationList: [{ platform: " + platform + " }] }");
        NamedMember(enabler, "m_defaultObject").Write(usual);
        holder.SetActive(true);
        EXPECT_EQ(usual.Active(), platform == "ios");
    }
}

TEST_F(SmallPartsTest, AServiceShowsItsIconElseTheCommonOneAndNoServiceNone) {
    auto& icons = Object::Make("Icons").Add<SharingIconManager>();
    // Just these two icons are filled in. Facebook has none and so gets the common one, and None
    // switches the whole object off.
    NamedMember(icons, "smallGooglePlayIcon").Write(Package::Load<Sprite>("icon_gem"));
    NamedMember(icons, "fallbackIcon").Write(Package::Load<Sprite>("icon_star"));
    const Image& image = m_object.Add<Image>();
    auto& icon = m_object.Add<SharingIconController>();
    EXPECT_EQ(image.GetSprite()->Name(), "icon_gem");
    icon.SetCustomSharingServiceIcon(SharingIconManager::SharingService::Facebook);
    EXPECT_EQ(image.GetSprite()->Name(), "icon_star");
    icon.SetCustomSharingServiceIcon(SharingIconManager::SharingService::None);
    EXPECT_FALSE(m_object.Active());
}

TEST_F(SmallPartsTest, AnOverlayIsOpenedAndClosedByItsName) {
    const auto& overlay = MakeScreen<OverlayRoot>("identifier: Hint");
    // The opener has no reference to the overlay. The equal identifier is their only link.
    auto& opener = AddAuthored<ShowHideOverlay>(m_object, "{ Identifier: Hint }");
    opener.Show();
    EXPECT_TRUE(overlay.IsShowing());
    opener.Hide();
    EXPECT_TRUE(overlay.IsHidden());
}

TEST_F(SmallPartsTest, ACanvasIsLiftedAndComesBackToItsOwnLayer) {
    // Off until m_canvas is filled in below, so that the layer wakes with its canvas known.
    m_object.SetActive(false);
    auto& canvas = m_object.Add<Canvas>();
    canvas.SetOverrideSorting(true);
    canvas.SetSortingOrder(5);
    auto& layer = m_object.Add<MenuLayerDisplay>();
    NamedMember(layer, "m_canvas").Write(canvas);
    m_object.SetActive(true);
    // The offset counts from the canvas's own order of 5, not from the lifted one, so the second
    // call gives 15 again and not 25.
    for (int lift = 0; lift < 2; ++lift) layer.SetLayerOffset(10);
    EXPECT_EQ(canvas.SortingOrder(), 15);
    layer.ResetLayerOffset();
    EXPECT_EQ(canvas.SortingOrder(), 5);
}

TEST_F(SmallPartsTest, ADelayedEventWaitsAnewWhenItIsSwitchedOnAgain) {
    m_object.SetActive(false);
    m_object.Add<AnimationFunctions>();
    AddAuthored<MenuDelayedEvent>(m_object, "{ wait: 1, OnWaitOver: { call: GenerateEvent, with: BossMusicStart } }");
    // Each round waits 0.8 seconds of the 1 needed. If the clock ran on through the switch-off,
    // 1.6 seconds would have passed and the event would be out. The waiting of the first round
    // must also be dropped, or the count at the end would be 2.
    for (int showing = 0; showing < 2; ++showing) {
        m_object.SetActive(false);
        m_object.SetActive(true);
        RunSeconds(0.8);
    }
    EXPECT_FALSE(m_events.Has("BossMusicStart"));
    RunSeconds(2);
    EXPECT_EQ(m_events.Count("BossMusicStart"), 1);
}

TEST_F(SmallPartsTest, AMaskUncoversChildrenThatKeepTheirSize) {
    Rectangle& mask = Rectangle::Of(Object::Make("Mask", m_content));
    mask.FillParent();
    Rectangle& picture = Rectangle::Of(Object::Make("Picture", mask.GetObject()));
    picture.FillParent();
    // Measured before the mask shrinks, as this is the size that the picture has to keep.
    const Rect whole = picture.WorldBounds();
    auto& fill = AddAuthored<ProgressBarRectMaskFill>(mask.GetObject(), "{ fillDirection: RightToLeft }");
    // Goes through zero first. A size worked out from the mask's former width would be lost there
    // and could not come back at a quarter.
    for (const float share : {0.0f, 0.25f}) fill.SetFillAmount(share);
    EXPECT_EQ(mask.Width(), whole.width / 4);
    EXPECT_EQ(picture.WorldBounds(), whole);
}

TEST_F(SmallPartsTest, ScalingBackAndForthBearsADurationBelowTheFrameTime) {
    // The duration is far shorter than a frame, and PingPong keeps turning, so many turns fit into
    // one frame and the animation must still hand control back.
    auto& animator = AddAuthored<ScaleAnimator>(
        Object::Make("Star"),
        "{ scaleAnimation: [[0, 0], [1, 1]], endScale: [2, 2, 2], animateDuration: 0.001, loop: PingPong }");
    animator.Action_ScaleForwards();
    RunFrames(5);
    animator.Action_ScaleBackwards();
    RunFrames(2);
    // Going backwards ends at the starting scale and leaves no routine running, although the loop
    // has no end of its own.
    EXPECT_EQ(animator.GetObject().LocalScale(), Vector3(1));
    EXPECT_FALSE(animator.HasRoutines());
}

TEST(IPManagerTest, KnowsTheLoopbackAddressInItsOwnFamilyOnly) {
    using namespace IPManager;
    EXPECT_THAT(GetAllIPs(ADDRESSFAM::IPv4, false), testing::Contains("127.0.0.1"));
    // Each also holds for an empty list, so a machine without IPv6 passes too.
    EXPECT_THAT(GetAllIPs(ADDRESSFAM::IPv6, false), testing::Each(testing::HasSubstr(":")));
}

}
