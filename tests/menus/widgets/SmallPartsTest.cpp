/*
 * Checks small components that have little to do with each other, one or two in each test. Some
 * are added with authored fields to m_object, a bare child of the page's content, and others come
 * from the game's assets or from the fixture's page. The tests change one input, such as a wanted
 * size, a banner or the active state, and read the effect directly or after a frame.
 */
#include "common/ui/buttons/ButtonState.h"
#include "common/ui/layout/ConstrainedContentSizeFitter.h"
#include "common/ui/layout/ScreenOrientationManager.h"
#include "common/ui/sounds/UISoundEffect.h"
#include "common/ui/sounds/UISoundEffectManager.h"
#include "engine/device/Screen.h"
#include "engine/graphics/assets/Sprite.h"
#include "engine/sound/SoundSource.h"
#include "engine/ui/Rectangle.h"
#include "engine/ui/layout/LayoutElement.h"
#include "menus/widgets/WidgetTest.h"
#include "progress/store/pictures/StoreEntryAppearanceManager.h"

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
    // 50 is raised to the minimum of 80, 120 is within the limits and stays, and 500 is cut to the
    // maximum of 300.
    for (const auto [wanted, width] : {std::pair(50, 80), {120, 120}, {500, 300}}) {
        content.SetPreferredSize(Axis::Horizontal, wanted);
        RunFrames(1);
        EXPECT_EQ(m_box.Width(), width);
    }
}

TEST_F(SmallPartsTest, ASafeZoneTellsItsInsetsInCanvasUnits) {
    RunFrames(1);
    m_banner.OnCanvasBoundsChanged({.top = 64, .bottom = 128});
    RunFrames(1);
    const SetCanvasBounds::Offsets insets = m_page.FindBelow<SetCanvasBounds>()->GetSafeAreaOffsets();
    // The banner's insets are pixels of a window 1280 high, so 64 is a twentieth and 128 a tenth
    // of it. The expected values take the same shares of the page's height, which is in canvas
    // units.
    EXPECT_NEAR(insets.top, Rectangle::Of(m_page).Height() / 20, 0.01f);
    EXPECT_NEAR(insets.bottom, Rectangle::Of(m_page).Height() / 10, 0.01f);
    EXPECT_EQ(insets.left + insets.right, 0);
}

TEST_F(SmallPartsTest, TheScreenKeepsTheTurnOfTheStartUntilItIsUnlocked) {
    Screen::SetWantedTurn(ScreenTurn::Automatic);
    auto& orientation = Make("ui_orientation").Get<ScreenOrientationManager>();
    RunFrames(1);
    EXPECT_EQ(Screen::WantedTurn(), ScreenTurn::Portrait);
    orientation.UnlockRotation();
    EXPECT_EQ(Screen::WantedTurn(), ScreenTurn::Automatic);
    // A lock to landscape must not turn the screen while the device is upright, so the wanted turn
    // stays as UnlockRotation left it.
    orientation.LockRotation(DeviceTurn::LandscapeLeft);
    orientation.PerformRotations();
    EXPECT_EQ(Screen::WantedTurn(), ScreenTurn::Automatic) << "it is held upright";
}

TEST_F(SmallPartsTest, ASoundThatNeedsToBeActiveIsSilentOtherwise) {
    const SoundSource& speaker = *UISoundEffectManager::Instance()->AudioSource();
    // The object is switched off before the effect is added, so playOnAwake can't start the sound
    // yet and the explicit Play is the one that must be refused. Activation then makes up for it
    // through playOnAwake.
    m_object.SetActive(false);
    AddAuthored<UISoundEffect>(m_object, "{ audioClip: ui_tap, playOnAwake: true, playOnlyWhenActive: true }").Play();
    EXPECT_FALSE(speaker.Playing());
    m_object.SetActive(true);
    EXPECT_TRUE(speaker.Playing());
}

TEST_F(SmallPartsTest, TheStoreHasIconsForItsCurrenciesAndMakesEachVideoButtonAnew) {
    const auto& store = Make("store_appearance").Get<StoreEntryAppearanceManager>();
    EXPECT_EQ(store.GetVirtualCurrencySprite(PaymentMethod::Gems)->Name(), "icon_gem");
    EXPECT_FALSE(store.GetVirtualCurrencySprite(PaymentMethod::None));
    EXPECT_TRUE(store.GetButtonStateForCurrency(StoreEntryButtonState::VirtualCurrency));
    // There is no shared button for videos, which is why GetNewVideoInstance makes one below the
    // given parent.
    EXPECT_FALSE(store.GetButtonStateForCurrency(StoreEntryButtonState::Video));
    EXPECT_EQ(store.GetNewVideoInstance(m_object, false, "Revive").GetObject().Parent(), m_object);
    RunFrames(1);
}

}
