/*
 * Checks how a button answers fingers: its look, its clicks and the attempts it refuses. The
 * fixture places one button and records clicks and attempts separately, so a refusal can be told
 * from a touch that never counted. Tests move fingers, run frames and then read these records or
 * the face, the part of the button that is scaled and shaken. Input takes effect only as frames
 * run, hence the frames after each change.
 */
#include "common/localisation/Languages.h"
#include "common/ui/buttons/QVButton.h"
#include "common/ui/buttons/QVSelectable.h"
#include "engine/device/Input.h"
#include "engine/device/Screen.h"
#include "engine/graphics/assets/Sprite.h"
#include "engine/ui/CanvasGroup.h"
#include "engine/ui/Image.h"
#include "engine/ui/Rectangle.h"
#include "engine/ui/Text.h"
#include "engine/ui/pointers/HitTest.h"
#include "menus/widgets/WidgetTest.h"
#include <gmock/gmock.h>
#include <vector>

namespace {

using enum QVSelectable::SelectionState;
using testing::ElementsAre;

class ButtonTest : public WidgetTest {
protected:
    ButtonTest() {
        m_button.OnClick().Add(m_button, [this] { ++m_clicks; });
        m_button.OnButtonClickAttempt().Add(m_button, [this](bool accepted) { m_attempts.push_back(accepted); });
        RunFrames(2);
    }

    // At rest means at full size and without an offset; any remainder of a bounce or shake fails
    // the exact comparison.
    void ExpectAtRest() {
        EXPECT_EQ(m_face.LocalScale(), Vector3(1));
        EXPECT_EQ(Rectangle::Of(m_face).AnchoredPosition(), Vector2());
    }

    QVButton& m_button = Place("button").Get<QVButton>();
    // Taken from m_button, so it has to be declared after it.
    Object& m_face = m_button.TargetTransform();
    int m_clicks = 0;
    std::vector<bool> m_attempts;
};

TEST_F(ButtonTest, LooksPressedInTheFrameOfTheTouch) {
    Input::PutFingerDown(0, middle);
    RunFrames(1);
    EXPECT_LT(m_face.LocalScale().x, 0.98f);
    EXPECT_EQ(m_clicks, 0);
}

TEST_F(ButtonTest, ADoubleTapCountsOnceAndLeavesNoTrace) {
    Tap();
    Tap();
    // The second tap comes during the cool-down: it is reported as an attempt but refused.
    EXPECT_THAT(m_attempts, ElementsAre(true, false));
    RunSeconds(0.5);
    ExpectAtRest();

    m_button.SimulateClick();
    // One click from the first tap and one from this call, so the button works again after the
    // cool-down.
    EXPECT_EQ(m_clicks, 2);
}

TEST_F(ButtonTest, CoolsDownWhileTheGameStandsStill) {
    // With the game's time at a standstill, the cool-down and the bounce must run on unscaled
    // time, or the second tap would be refused and the face would stay pressed.
    Clock::SetScale(0);
    for (int i = 0; i < 3; ++i) {
        Tap();
        RunSeconds(0.25);
    }
    EXPECT_EQ(m_clicks, 3);
    ExpectAtRest();
}

TEST_F(ButtonTest, IgnoresASecondFinger) {
    // This finger rests beside the button and stays down, so the tap comes from a second one and
    // is not even an attempt.
    Input::PutFingerDown(7, {0.1f, 0.1f});
    Tap();
    EXPECT_TRUE(m_attempts.empty());
}

TEST_F(ButtonTest, AFingerLiftedElsewhereDoesNotClick) {
    Input::PutFingerDown(0, middle);
    RunSeconds(0.2);
    Input::MoveFinger(0, {0.1f, 0.1f});
    RunFrames(1);
    Input::LiftFinger(0);
    RunFrames(1);
    EXPECT_TRUE(m_attempts.empty());
    ExpectAtRest();
}

TEST_F(ButtonTest, AFingerThatHasPressedAnotherButtonDoesNotHighlightThisOne) {
    Object& other = Place("button");
    // Moved away so that the two buttons do not cover each other and each can be touched alone.
    Rectangle::Of(other).SetAnchoredPosition({0, 500});
    RunFrames(1);
    const Vector2 onTheOther = TouchPointOf(other).value() / Screen::Size();
    // A finger that went down on the other button belongs to it, so this one stays Normal. One
    // that went down on an empty place highlights it on arrival.
    for (const auto& [pressedAt, state] : {std::pair(onTheOther, Normal), {Vector2(0.1f, 0.1f), Highlighted}}) {
        Input::PutFingerDown(0, pressedAt);
        RunFrames(1);
        Input::MoveFinger(0, middle);
        RunFrames(1);
        EXPECT_EQ(m_button.CurrentSelectionState(), state);
        Input::LiftFinger(0);
        RunFrames(1);
    }
}

TEST_F(ButtonTest, ARefusalShakesAroundItsPresentPlace) {
    m_button.SetInteractable(false);
    Rectangle& face = Rectangle::Of(m_face);
    face.SetAnchoredPosition({50, 0});
    // The second refusal comes while the face is still shaken. If the shake took the place of that
    // moment as its centre, the face would not end at exactly 50.
    for (int i = 0; i < 2; ++i) {
        Tap();
        RunFrames(1);
        EXPECT_NE(face.AnchoredPosition().x, 50);
    }
    RunSeconds(0.5);
    EXPECT_EQ(face.AnchoredPosition(), Vector2(50, 0));
    EXPECT_THAT(m_attempts, ElementsAre(false, false));
}

TEST_F(ButtonTest, SwitchedOffWhilePressedItComesBackAtRest) {
    Input::PutFingerDown(0, middle);
    RunSeconds(0.2);
    // The finger is still down here, so the button has to drop its pressed state and scale by
    // itself.
    m_button.GetObject().SetActive(false);
    m_button.GetObject().SetActive(true);
    RunFrames(2);
    EXPECT_EQ(m_button.CurrentSelectionState(), Normal);
    ExpectAtRest();
}

TEST_F(ButtonTest, ChangesItsLookOnceWhenAGroupForbidsIt) {
    Image& face = m_face.Get<Image>();
    m_page.Get<CanvasGroup>().SetInteractable(false);
    EXPECT_TRUE(face.OverrideSprite());
    // Removed by hand as a probe: if the button applied its look again without a change of state,
    // the sprite would be back.
    face.SetOverrideSprite({});
    m_button.NoteValuesWritten(); // an animation clip does the same in every frame
    EXPECT_FALSE(face.OverrideSprite());

    // The other way round: a sprite is put in by hand, and becoming interactable again must clear
    // it.
    face.SetOverrideSprite(Sprite::Plain());
    m_page.Get<CanvasGroup>().SetInteractable(true);
    EXPECT_FALSE(face.OverrideSprite());
}

TEST_F(ButtonTest, BouncesBackWhenItsOwnClickDisablesIt) {
    // Joins the handler that counts clicks, so the button is disabled in the middle of its own
    // click.
    m_button.OnClick().Add(m_button, [this] { m_button.SetInteractable(false); });
    Tap();
    RunFrames(4);
    // Above 1 the face is in the overshoot of its bounce, so being disabled has not cut the
    // animation short.
    EXPECT_GT(m_face.LocalScale().x, 1);
    RunSeconds(0.5);
    ExpectAtRest();
}

TEST_F(ButtonTest, KeepsALabelThatCodeHasWritten) {
    m_button.SetLabel("250");
    // Loading another language rewrites localised texts; a label set by code must be left out of
    // that.
    LoadPackagedTexts(Languages::ChineseSimplified);
    RunFrames(3);
    EXPECT_EQ(m_face.FindBelow<Text>()->GetText(), "250");
}

}
