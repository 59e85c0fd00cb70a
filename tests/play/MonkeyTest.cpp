#include <gtest/gtest.h>

#include "app/loading/LoadingScreenFlow.h"
#include "app/modes/GameState.h"
#include "app/stacks/DialogStack.h"
#include "app/stacks/MenuStack.h"
#include "app/stacks/ScreenBlockController.h"
#include "common/ui/buttons/QVButton.h"
#include "engine/device/Input.h"
#include "engine/device/Screen.h"
#include "engine/ui/pointers/HitTest.h"
#include "meta/frontend/ZoneTransitionOverlay.h"
#include "support/BootedGameTest.h"

// Somebody who taps, drags and presses the back key at random. He finds new buttons by himself.
namespace {

constexpr int framesASecond = 60, longestStandstill = 10 * framesASecond;

bool IsAtTheMainMenu() {
    return GameState::InMenu() && MenuStack::GetCurrentPageEnum() == MenuEnums::menu_main &&
           !DialogStack::IsDialogShown() && !ZoneTransitionOverlay::IsActive() && FindTouchPoint("PlayButton");
}

class MonkeyTest : public BootedGameTest {
protected:
    int Below(int limit) { return m_chance.Next(limit); }
    // In shares of the screen.
    Vector2 AnyPoint() { return {m_chance.NextFloat(0, 1), m_chance.NextFloat(0, 1)}; }

    Vector2 AnyButton() {
        std::vector<Vector2> points;
        for (const Ref<QVButton> button : Scene::FindAll<QVButton>())
            if (const auto point = TouchPointOf(button->GetObject())) points.push_back(*point / Screen::Size());
        return points.empty() ? AnyPoint() : points[Below(int(points.size()))];
    }

    void Wait(int frames) {
        for (int i = 0; i < frames && !m_game->HasQuit(); ++i, ++m_frames) {
            m_game->Frame();
            if (m_game->HasQuit()) return;
            // The pages after a run stand on the closed curtain.
            const bool isHidden =
                ZoneTransitionOverlay::IsActive() && GameState::GetMode() != GameState::Mode::PauseMenu;
            const bool isStuck = isHidden || ScreenBlockController::Instance()->IsBlocked() ||
                                 LoadingScreenFlow::IsLoadingScreenActive();
            m_standstill = isStuck ? m_standstill + 1 : 0;
        }
    }

    void Drag(int finger, Vector2 from, Vector2 to, int frames) {
        Input::PutFingerDown(finger, from);
        for (int i = 1; i <= frames; ++i) {
            Wait(1);
            Input::MoveFinger(finger, glm::mix(from, to, float(i) / float(frames)));
        }
        Input::LiftFinger(finger);
    }
    void Tap(int finger, Vector2 point) { Drag(finger, point, point, 1 + Below(4)); }

    void DoAnything() {
        if (m_game->HasQuit()) ASSERT_TRUE(Boot());
        const int roll = Below(100);
        if (roll < 40) {
            Tap(0, AnyButton());
        } else if (roll < 50) {
            Tap(0, AnyPoint());
        } else if (roll < 75) {
            const Vector2 from = Below(2) ? AnyButton() : AnyPoint();
            Drag(0, from, AnyPoint(), 3 + Below(12));
        } else if (roll < 88) {
            Input::PutFingerDown(0, AnyButton());
            Tap(1, AnyButton());
            Input::LiftFinger(0);
        } else {
            Input::PressKey(KeyName::Escape);
            Input::ReleaseKey(KeyName::Escape);
        }
        // Mostly in a hurry; now and then long enough for the runner to come to grief.
        Wait(Below(25) == 0 ? 15 * framesASecond : 1 + Below(30));
    }

    RandomGenerator m_chance{7};
    int m_frames = 0, m_standstill = 0;
};

TEST_F(MonkeyTest, TenMinutesLeaveNothingStuck) {
    ASSERT_TRUE(Boot());
    std::set<MenuEnums> pages;
    const auto minutes = [this] { return m_frames / (60 * framesASecond); };
    // The results lie behind a death and two more pages, which may take him longer.
    while (minutes() < (pages.contains(MenuEnums::menu_game_over) ? 10 : 60)) {
        ASSERT_NO_FATAL_FAILURE(DoAnything());
        ASSERT_LT(m_standstill, longestStandstill) << "on " << MenuStack::GetMenuShown() << " in frame " << m_frames;
        if (!m_game->HasQuit()) pages.insert(MenuStack::GetCurrentPageEnum());
    }
    for (const MenuEnums page : {MenuEnums::menu_options, MenuEnums::menu_pause, MenuEnums::menu_game_over})
        EXPECT_TRUE(pages.contains(page)) << "he never saw " << ToText(page);

    for (int tries = 0; m_game->HasQuit() || !IsAtTheMainMenu(); ++tries) {
        ASSERT_LT(tries, 500) << "no way home from " << MenuStack::GetMenuShown();
        ASSERT_NO_FATAL_FAILURE(DoAnything());
    }
}

}
