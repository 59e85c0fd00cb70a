#include "run/hud/gestures/GesturesHUD.h"
#include "common/audio/Audio.h"
#include "engine/animation/ClipPlayer.h"
#include "run/hud/display/HudDisplay.h"

REGISTER_TYPE(GesturesHUD);

Ref<ClipPlayer> GesturesHUD::Current() const {
    return std::array{m_upGesture, m_rightGesture, m_downGesture, m_leftGesture, Ref<ClipPlayer>()}.at(
        int(m_direction));
}

void GesturesHUD::ShowGesture(CartesianDir direction) {
    if (!s_instance || !HudDisplay::DisplayHud()) return;
    SetHidden(true);
    s_instance->m_direction = direction;
    s_instance->m_savedTime = 0;
    SetHidden(false);
    if (s_instance->Current()) Audio::PlayClip(s_instance->m_sfx, /*loop=*/false);
}

void GesturesHUD::SetHidden(bool hidden) {
    const Ref<ClipPlayer> gesture = s_instance ? s_instance->Current() : nullptr;
    if (!gesture || gesture->GetObject().Active() != hidden) return;
    const Ref<ClipState> clip = gesture->State(gesture->DefaultName());
    if (hidden) s_instance->m_savedTime = clip->Time();
    gesture->GetObject().SetActive(!hidden);
    if (!hidden && gesture->PlayDefault()) clip->SetTime(s_instance->m_savedTime);
}
