#pragma once

#include "core/Engine.h"

namespace engine {
class Image;
class Rectangle;
class Text;
}
class ButtonState;
class CanvasGroupFader;

// The main menu's way to the news. It shows whether something is unread, and can widen into a banner with one line.
class NewsfeedMainMenuButton : public Component {
public:
    static constexpr float AnnouncementWidth = 450, FloatingPointTolerance = 0.01f;

    void SetNewsfeedButtonEnabled(bool enabled) { m_newsfeedGroupRoot->SetActive(enabled); }
    bool ButtonHighlightActive() const;
    void SetButtonHighlightState(bool highlight);

    // For so many seconds; 0 keeps it out, and less leaves the time that it had.
    void ShowAnnouncement(std::string_view textID, float popOutTime);
    void HideAnnouncement();
    void ImmediateHideAnnouncement(bool highlight);
    void StartHideAnnouncementTimer(float seconds);
    bool AnnouncementTextVisible() const { return m_announcementWasDisplayed; } // when the main menu was left

protected:
    void OnDisable() override;

private:
    Routine SlideOut();
    Routine SlideIn();
    Routine Widen(float from, float to);
    void PutAway();

    // Authored
    Ref<Object> m_newsfeedGroupRoot;
    Ref<Object> m_buttonLeftHalf, m_buttonRightHalf; // the later one is in front
    Ref<ButtonState> m_buttonState;
    Ref<Rectangle> m_buttonRoot; // as wide as the banner
    float m_animationLength = 0.3f;
    Curve m_animationCurve = Curve::Ease(0, 0, 1, 1);
    Ref<Text> m_announcementText;
    Ref<CanvasGroupFader> m_textFader;
    Ref<Object> m_newsfeedButtonAlert;
    Ref<Image> m_megaphoneActiveVisual;

    Ref<Running> m_animation, m_hideTimer;
    bool m_announcementHidden = true, m_announcementWasDisplayed = false;

    DESCRIBE(NewsfeedMainMenuButton, Component, m_newsfeedGroupRoot, m_buttonLeftHalf, m_buttonRightHalf, m_buttonState,
             m_buttonRoot, m_animationLength, m_animationCurve, m_announcementText, m_textFader, m_newsfeedButtonAlert,
             m_megaphoneActiveVisual)
};
