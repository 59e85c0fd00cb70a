#pragma once

#include "menus/toasts/Toast.h"

namespace engine {
class ClipPlayer;
class Image;
}
class LocalisedStringProperties;

// A picture on a toast, and its copy that flies to a button of the main menu.
struct ImageSet {
    void Initialise();
    void SetEnabled(bool enabled) const { m_mainGroup->SetActive(enabled); }
    void UpdateSprite(Ref<Sprite> sprite) const;
    Vector2 StartPosition() const;

    Ref<Object> m_mainGroup, m_codeAnimatedGroup;
    Ref<Image> m_mainImage, m_codeAnimatedImage; // set by Initialise() from m_mainGroup and m_codeAnimatedGroup

    DESCRIBE(ImageSet, void, m_mainGroup, m_codeAnimatedGroup)
};

// Shows the notifications (toasts) of one type. Each plays an animation clip, during which its pictures fly to a button
// of the main menu.
class ToastUI : public Component {
public:
    bool FlipRotation() const { return m_flipRotation; }

    virtual void Initialise();
    virtual void PerformToast(const Toast& toast, float rotation, Callback<void()> onFinished);
    // Makes the toast's pictures fly to a button of the main menu. Called by the toast's animation clip.
    void Action_AnimateParticles();
    // Called by the toast's animation clip at its end.
    void Action_ToastFinished();

protected:
    virtual Routine AnimateToastParticles(Ref<Rectangle> target);
    virtual void OnAnimateParticlesEndCallback();
    void HandleAnimationEnd();

    std::vector<ImageSet> Images;

private:
    void ShowPictures(const std::vector<Ref<Sprite>>& sprites);

    Ref<Image> MainImage;
    Ref<LocalisedStringProperties> LocalisedText;
    Ref<Object> ImageGroup; // parent of the pictures that fly to the menu button
    Curve MovementX = Curve::Line(0, 0, 1, 1), MovementY = MovementX, ScaleCurve = Curve::Constant(0, 1, 1);
    float MovementDuration = 2;
    Vector2 TargetOffset;
    bool m_flipRotation = true, MirrorAnimation = false;
    std::vector<Ref<Object>> MirrorRoots;
    Ref<ClipPlayer> m_toastAnimation;

    Toast m_toast;
    Callback<void()> m_toastFinishedCallback;
    int m_animationCount = 0; // 0 to 2: the clip and the flying pictures each count as one until they have finished

    DESCRIBE(ToastUI, Component, Images, MainImage, LocalisedText, ImageGroup, MovementX, MovementY, ScaleCurve,
             MovementDuration, TargetOffset, m_flipRotation, MirrorAnimation, MirrorRoots, m_toastAnimation,
             Action_AnimateParticles, Action_ToastFinished)
};
