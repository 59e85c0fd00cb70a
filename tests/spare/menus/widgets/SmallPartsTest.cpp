#include "common/ui/buttons/ButtonState.h"
#include "common/ui/layout/ConstrainedContentSizeFitter.h"
#include "common/ui/layout/ScreenOrientationManager.h"
#include "common/ui/sounds/UISoundEffect.h"
#include "common/ui/sounds/UISoundEffectManager.h"
#include "engine/device/Screen.h"
#include "engine/graphics/Camera.h"
#include "engine/graphics/assets/Material.h"
#include "engine/graphics/assets/Sprite.h"
#include "engine/graphics/renderers/MeshRenderer.h"
#include "engine/sound/SoundSource.h"
#include "engine/ui/Image.h"
#include "engine/ui/layout/LayoutElement.h"
#include "menus/widgets/WidgetTest.h"
#include "progress/store/pictures/StoreEntryAppearanceManager.h"
#include "spare/common/ui/layout/InheritCanvasSortingLayer.h"
#include "spare/common/ui/layout/KeepAbsoluteScale.h"
#include "spare/common/ui/loaders/SharingIconController.h"
#include "spare/common/ui/ornaments/BillboardObject.h"
#include "spare/common/ui/ornaments/MenuObjectMover.h"
#include "spare/common/ui/ornaments/UVScroller.h"
#include "spare/common/ui/ornaments/VriskParticleTwizzler.h"
#include "spare/common/ui/sounds/UIButtonSoundRandom.h"
#include "spare/common/ui/utilities/IPManager.h"
#include "spare/common/ui/utilities/ObjectDisabler.h"
#include "spare/common/ui/utilities/PlatformSpecificContentEnabler.h"
#include "spare/common/ui/utilities/ReplaceUIShaders.h"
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
    Rectangle& m_box = Rectangle::Of(m_object);
};

TEST_F(SmallPartsTest, AConstrainedFitterKeepsWithinItsLimits) {
    LayoutElement& content = m_object.Add<LayoutElement>();
    AddAuthored<ConstrainedContentSizeFitter>(m_object,
                                              "{ width: PreferredSize, minimumSize: [80, 0], maximumSize: [300, 0] }");
    for (const auto [wanted, width] : {std::pair(50, 80), {120, 120}, {500, 300}}) {
        content.SetPreferredSize(Axis::Horizontal, wanted);
        RunFrames(1);
        EXPECT_EQ(m_box.Width(), width);
    }
}

TEST_F(SmallPartsTest, ThePictureOfACharacterHasItsOwnPlaceAndSize) {
    m_box.SetPivot({0, 0});
    Image& image = m_object.Add<Image>();
    AddAuthored<CenterImagePivotOnLocation>(
        m_object, "{ localOffset: [1, 2], characterOffsets: [{ characterID: Zolt, additionalOffset: [10, 20] }] }");
    AddAuthored<CharacterTransformScaleOverride>(
        m_object, "{ globalScaleMultiplier: 2, overrides: [{ characterID: Zolt, scaleMultiplier: 3 }] }");
    image.SetSprite(Package::Load<Sprite>("icon_star"));
    RunFrames(2);
    EXPECT_EQ(m_box.Pivot(), middle);
    EXPECT_EQ(m_box.AnchoredPosition(), Vector2(11, 22));
    EXPECT_EQ(m_object.LocalScale(), Vector3(6));
}

TEST_F(SmallPartsTest, SizesHoldAgainstParentsAndOneOffWrites) {
    Object& parent = Object::Make("Parent");
    parent.SetLocalScale(Vector3(2));
    EXPECT_EQ(Object::Make("Child", parent).Add<KeepAbsoluteScale>().GetObject().LocalScale(), Vector3(0.5f));

    auto& mission = m_object.Add<SetMissionButtonSize>();
    mission.SetToGameFlowHeight();
    mission.SetTransform(300);
    EXPECT_EQ(m_box.Height(), 300);
    RunFrames(1);
    EXPECT_EQ(m_box.Height(), 240);
}

TEST_F(SmallPartsTest, ASafeZoneTellsItsInsetsInCanvasUnits) {
    RunFrames(1);
    m_banner.OnCanvasBoundsChanged({.top = 64, .bottom = 128});
    RunFrames(1);
    const SetCanvasBounds::Offsets insets = m_page.FindBelow<SetCanvasBounds>()->GetSafeAreaOffsets();
    EXPECT_NEAR(insets.top, Rectangle::Of(m_page).Height() / 20, 0.01f);
    EXPECT_NEAR(insets.bottom, Rectangle::Of(m_page).Height() / 10, 0.01f);
    EXPECT_EQ(insets.left + insets.right, 0);
}

TEST_F(SmallPartsTest, ANestedCanvasTakesTheSortingLayerAroundIt) {
    m_page.Get<Canvas>().SetSortingLayer(3);
    const Canvas& nested = AddAuthored<Canvas>(m_object, "{ overrideSorting: true }");
    m_object.Add<InheritCanvasSortingLayer>();
    RunFrames(1);
    EXPECT_EQ(nested.SortingLayer(), 3);
}

TEST_F(SmallPartsTest, TheScreenKeepsTheTurnOfTheStartUntilItIsUnlocked) {
    Screen::SetWantedTurn(ScreenTurn::Automatic);
    auto& orientation = Make("ui_orientation").Get<ScreenOrientationManager>();
    RunFrames(1);
    EXPECT_EQ(Screen::WantedTurn(), ScreenTurn::Portrait);
    orientation.UnlockRotation();
    EXPECT_EQ(Screen::WantedTurn(), ScreenTurn::Automatic);
    orientation.LockRotation(DeviceTurn::LandscapeLeft);
    orientation.PerformRotations();
    EXPECT_EQ(Screen::WantedTurn(), ScreenTurn::Automatic) << "it is held upright";
}

TEST_F(SmallPartsTest, AMovedObjectGoesBackAndADisabledOneShowsForOneFrame) {
    AddAuthored<MenuObjectMover>(m_object, "{ activePosition: [0, 40, 0] }");
    m_object.Add<ObjectDisabler>();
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
    eye.SetTag("GameCamera");
    eye.Add<Camera>();
    Object& sign = Object::Make("Sign").Add<BillboardObject>().GetObject();
    sign.SetPosition({5, 0, 0});

    RunSeconds(2);
    EXPECT_NEAR(flowing.Get<MeshRenderer>().OwnMaterial().TextureOffset(mainTextureProperty).x, 0.2f, 0.005f);
    EXPECT_NEAR(flowing.Right().y, 0, 0.01f);
    EXPECT_NEAR(sign.Forward().x, 1, 0.001f);
}

TEST_F(SmallPartsTest, ARandomSoundHeedsItsTriggerAndCoolDownAndLeavesTheGamesChanceAlone) {
    const SoundSource& speaker = *UISoundEffectManager::Instance()->AudioSource();
    auto& sound = AddAuthored<UIButtonSoundRandom>(m_object, "{ audioClips: [ui_tap, ui_back], trigger: OnPress }");
    RunSeconds(1.1);
    Random::Seed(5);
    sound.OnPress(false);
    EXPECT_FALSE(speaker.Playing());
    sound.OnPress(true);
    EXPECT_TRUE(speaker.Playing());
    EXPECT_FALSE(sound.CanPlay());
    EXPECT_EQ(Random::Value(), RandomGenerator(5).NextFloat(0, 1));
}

TEST_F(SmallPartsTest, ASoundThatNeedsToBeActiveIsSilentOtherwise) {
    const SoundSource& speaker = *UISoundEffectManager::Instance()->AudioSource();
    m_object.SetActive(false);
    AddAuthored<UISoundEffect>(m_object, "{ audioClip: ui_tap, playOnAwake: true, playOnlyWhenActive: true }").Play();
    EXPECT_FALSE(speaker.Playing());
    m_object.SetActive(true);
    EXPECT_TRUE(speaker.Playing());
}

TEST_F(SmallPartsTest, AShaderSwapReachesAnInactiveImageAndTakesItsObjectAway) {
    Material& material = Material::Make(Shader::Unlit);
    Object& picture = Object::Make("Picture", m_object);
    picture.Add<Image>().SetMaterial(material);
    picture.SetActive(false);
    const Ref<ReplaceUIShaders> swap = AddAuthored<ReplaceUIShaders>(m_object, "{ optimisedUIImageShader: Additive }");
    RunFrames(1);
    EXPECT_EQ(material.GetShader(), Shader::Additive);
    EXPECT_FALSE(swap);
}

TEST_F(SmallPartsTest, WhatNobodyOffersStaysHidden) {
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
    auto& opener = AddAuthored<ShowHideOverlay>(m_object, "{ Identifier: Hint }");
    opener.Show();
    EXPECT_TRUE(overlay.IsShowing());
    opener.Hide();
    EXPECT_TRUE(overlay.IsHidden());
}

TEST_F(SmallPartsTest, ACanvasIsLiftedAndComesBackToItsOwnLayer) {
    m_object.SetActive(false);
    auto& canvas = m_object.Add<Canvas>();
    canvas.SetOverrideSorting(true);
    canvas.SetSortingOrder(5);
    auto& layer = m_object.Add<MenuLayerDisplay>();
    NamedMember(layer, "m_canvas").Write(canvas);
    m_object.SetActive(true);
    for (int lift = 0; lift < 2; ++lift) layer.SetLayerOffset(10);
    EXPECT_EQ(canvas.SortingOrder(), 15);
    layer.ResetLayerOffset();
    EXPECT_EQ(canvas.SortingOrder(), 5);
}

TEST_F(SmallPartsTest, TheStoreHasIconsForItsCurrenciesAndMakesEachVideoButtonAnew) {
    const auto& store = Make("store_appearance").Get<StoreEntryAppearanceManager>();
    EXPECT_EQ(store.GetVirtualCurrencySprite(PaymentMethod::Gems)->Name(), "icon_gem");
    EXPECT_FALSE(store.GetVirtualCurrencySprite(PaymentMethod::None));
    EXPECT_TRUE(store.GetButtonStateForCurrency(StoreEntryButtonState::VirtualCurrency));
    EXPECT_FALSE(store.GetButtonStateForCurrency(StoreEntryButtonState::Video));
    EXPECT_EQ(store.GetNewVideoInstance(m_object, false, "Revive").GetObject().Parent(), m_object);
    RunFrames(1);
}

TEST(IPManagerTest, KnowsTheLoopbackAddressInItsOwnFamilyOnly) {
    using namespace IPManager;
    EXPECT_THAT(GetAllIPs(ADDRESSFAM::IPv4, false), testing::Contains("127.0.0.1"));
    EXPECT_THAT(GetAllIPs(ADDRESSFAM::IPv6, false), testing::Each(testing::HasSubstr(":")));
}

}
