#pragma once

#include "core/Engine.h"

namespace engine {
class Image;
class Rectangle;
class Text;
}
class ButtonState;
class CanvasGroupFader;

// The main menu's button that opens the news page. Highlights unread news, and can widen into a banner with one line of
// text.
class NewsfeedMainMenuButton : public Component {
public:
    static constexpr float AnnouncementWidth = 450, FloatingPointTolerance = 0.01f;

    void SetNewsfeedButtonEnabled(bool enabled) { m_newsfeedGroupRoot->SetActive(enabled); }
    bool ButtonHighlightActive() const;
    void SetButtonHighlightState(bool highlight);

    // Shows the text for popOutTime seconds. 0 shows it without a time limit; a negative value keeps the current time
    // limit.
    void ShowAnnouncement(std::string_view textID, float popOutTime);
    void HideAnnouncement();
    void ImmediateHideAnnouncement(bool highlight);
    void StartHideAnnouncementTimer(float seconds);
    // True if the text was visible when the main menu was last left.
    bool AnnouncementTextVisible() const { return m_announcementWasDisplayed; }

protected:
    void OnDisable() override;

private:
    Routine SlideOut();
    Routine SlideIn();
    Routine HideAfter(float seconds);
    Routine Widen(float from, float to);
    void PutAway();

    Ref<Object> m_newsfeedGroupRoot;
    // Must be siblings, because MoveLast() brings one half in front of the other.
    Ref<Object> m_buttonLeftHalf, m_buttonRightHalf;
    Ref<ButtonState> m_buttonState;
    Ref<Rectangle> m_buttonRoot; // as wide as the visible part of the banner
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
