/*
 * Plays one toast: PerformToast fills the pictures and starts the animation,
 * Action_AnimateParticles sends copies of the pictures to the target, and Action_ToastFinished
 * marks the end of the toast's own animation. m_animationCount holds the number of parts still
 * running, so the finished callback waits for the animation and the flight, whichever ends last.
 */
#include "menus/toasts/ToastUI.h"
#include "common/events/EventDispatch.h"
#include "common/localisation/LocalisedStringProperties.h"
#include "engine/animation/ClipPlayer.h"
#include "engine/ui/Image.h"
#include "engine/ui/Rectangle.h"

REGISTER_TYPE(ToastUI);

namespace {

Ref<Image> PictureIn(Ref<Object> group) {
    return group && group->FirstChild() ? group->FirstChild()->Find<Image>() : nullptr;
}

}

void ImageSet::Initialise() {
    m_mainImage = PictureIn(m_mainGroup);
    m_codeAnimatedImage = PictureIn(m_codeAnimatedGroup);
    if (m_codeAnimatedGroup) m_codeAnimatedGroup->SetActive(false);
}

void ImageSet::UpdateSprite(Ref<Sprite> sprite) const {
    m_mainImage->SetSprite(sprite);
    m_codeAnimatedImage->SetSprite(sprite);
}

Vector2 ImageSet::StartPosition() const { return m_mainImage->GetObject().Position(); }

void ToastUI::Initialise() {
    for (ImageSet& slot : Images) slot.Initialise();
}

void ToastUI::PerformToast(const Toast& toast, float rotation, Callback<void()> onFinished) {
    m_toast = toast;
    m_toastFinishedCallback = onFinished;
    // Stands for the toast's own animation. A flight raises the count to 2; the two ends bring it
    // to 1 and then to 0, which finishes the toast.
    m_animationCount = 1;

    if (MainImage && toast.MainSprite) {
        MainImage->SetSprite(toast.MainSprite);
        ShowPictures({toast.MainSprite});
    }
    // If a toast has both, the list replaces the main sprite in the slots.
    if (!toast.Sprites.empty()) ShowPictures(toast.Sprites);
    if (ImageGroup) ImageGroup->SetActive(false); // the flying pictures of a cancelled toast may still be visible
    for (const Ref<Object> root : MirrorRoots) root->SetLocalScale({MirrorAnimation ? -1 : 1, 1, 1});
    GetObject().SetLocalRotation(FromEuler(0, 0, m_flipRotation ? -rotation : rotation));

    GetObject().SetActive(true);
    if (!toast.LocalisationId.empty()) LocalisedText->SetLocalisationIDAndUpdateText(toast.LocalisationId);
    m_toastAnimation->RewindAll();
    m_toastAnimation->PlayDefault();
}

void ToastUI::ShowPictures(const std::vector<Ref<Sprite>>& sprites) {
    for (std::size_t slot = 0; slot < Images.size(); ++slot) {
        const Ref<Sprite> sprite = slot < sprites.size() ? sprites[slot] : nullptr;
        Images[slot].UpdateSprite(sprite);
        Images[slot].SetEnabled(bool(sprite));
    }
}

void ToastUI::Action_AnimateParticles() {
    // Raised before the routine starts, since ToastCardsUI can end its flight at once.
    ++m_animationCount;
    StartRoutine(AnimateToastParticles(m_toast.TargetRect));
}

Routine ToastUI::AnimateToastParticles(Ref<Rectangle> target) {
    // The pictures fly from the toast to a button. Remember their start positions, because the toast leaves the screen
    // meanwhile.
    PooledList<Vector2> starts;
    for (const ImageSet& slot : Images) {
        // Slots that ShowPictures left without a sprite get no visible copy.
        slot.m_codeAnimatedGroup->SetActive(bool(slot.m_codeAnimatedImage->GetSprite()));
        starts.push_back(slot.StartPosition());
    }
    ImageGroup->SetActive(true);

    for (float timer = 0; timer < MovementDuration; co_await NextFrame()) {
        // The time is added before the pictures move, so the last pass reaches a progress of 1.
        // With a duration of 1 and frames of 0.4, the progress is 0.4, 0.8 and 1.
        timer += Clock::FrameTime();
        const float progress = Clamp01(timer / MovementDuration);
        // Read again in each frame, so that the flight follows a button that moves.
        const Vector2 end = Vector2(target->GetObject().Position()) + TargetOffset;
        const Vector2 share{MovementX.Evaluate(progress), MovementY.Evaluate(progress)};
        for (std::size_t slot = 0; slot < Images.size(); ++slot) {
            Object& copy = *Images[slot].m_codeAnimatedGroup;
            copy.SetPosition({starts[slot] + (end - starts[slot]) * share, 0});
            copy.SetLocalScale({Vector2(ScaleCurve.Evaluate(progress)), 1});
        }
    }
    ImageGroup->SetActive(false);
    OnAnimateParticlesEndCallback();
}

void ToastUI::OnAnimateParticlesEndCallback() {
    EventDispatch::GenerateEvent("ToastParticlesEnd", ToastType(m_toast.type));
    HandleAnimationEnd();
}

void ToastUI::Action_ToastFinished() { HandleAnimationEnd(); }

void ToastUI::HandleAnimationEnd() {
    // An end that arrives after the overlay has hidden this view doesn't call back.
    if (--m_animationCount > 0 || !GetObject().Active()) return;
    // Hidden before the callback, because the callback can start the next toast in this same view,
    // which must then stay visible.
    GetObject().SetActive(false);
    m_toastFinishedCallback();
}
