#pragma once

#include "menus/toasts/Toast.h"

namespace engine {
class ClipPlayer;
class Image;
}
class LocalisedStringProperties;

// One picture of a toast, and the copy of it that flies. Each is the first child of its group.
struct ImageSet {
    void Initialise();
    void SetEnabled(bool enabled) const { m_mainGroup->SetActive(enabled); }
    void UpdateSprite(Ref<Sprite> sprite) const;
    Vector2 StartPosition() const;

    Ref<Object> m_mainGroup, m_codeAnimatedGroup;
    Ref<Image> m_mainImage, m_codeAnimatedImage;

    DESCRIBE(ImageSet, void, m_mainGroup, m_codeAnimatedGroup)
};

// The view of one kind of toast. Its clip calls Action_AnimateParticles when the pictures are to fly, and
// Action_ToastFinished at its end. Their arrival raises "ToastParticlesEnd"; the toast ends when both are over.
class ToastUI : public Component {
public:
    bool FlipRotation() const { return m_flipRotation; }

    virtual void Initialise();
    virtual void PerformToast(const Toast& toast, float rotation, Callback<void()> onFinished);
    void Action_AnimateParticles();
    void Action_ToastFinished();

protected:
    virtual Routine AnimateToastParticles(Ref<Rectangle> target);
    virtual void OnAnimateParticlesEndCallback();
    void HandleAnimationEnd();

    std::vector<ImageSet> Images; // authored

private:
    void ShowPictures(const std::vector<Ref<Sprite>>& sprites);

    // Authored
    Ref<Image> MainImage;
    Ref<LocalisedStringProperties> LocalisedText;
    Ref<Object> ImageGroup; // of the copies
    Curve MovementX = Curve::Line(0, 0, 1, 1), MovementY = MovementX, ScaleCurve = Curve::Constant(0, 1, 1);
    float MovementDuration = 2;
    Vector2 TargetOffset;
    bool m_flipRotation = true, MirrorAnimation = false;
    std::vector<Ref<Object>> MirrorRoots;
    Ref<ClipPlayer> m_toastAnimation;

    Toast m_toast;
    Callback<void()> m_toastFinishedCallback;
    int m_animationCount = 0; // of the clip and the flight, those that still run

    DESCRIBE(ToastUI, Component, Images, MainImage, LocalisedText, ImageGroup, MovementX, MovementY, ScaleCurve,
             MovementDuration, TargetOffset, m_flipRotation, MirrorAnimation, MirrorRoots, m_toastAnimation,
             Action_AnimateParticles, Action_ToastFinished)
};
