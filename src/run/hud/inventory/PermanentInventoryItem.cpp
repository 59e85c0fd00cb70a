/*
 * Plays the "intro" and "outro" clips of a counter, whose object stays active from Intro until
 * Action_OutroFinished switches it off.
 */
#include "run/hud/inventory/PermanentInventoryItem.h"
#include "engine/animation/ClipPlayer.h"

REGISTER_TYPE(PermanentInventoryItem);

void PermanentInventoryItem::Intro(bool instant) {
    m_outroInProgress = false;
    GetObject().SetActive(true);
    PlayIntro(instant);
}

void PermanentInventoryItem::PlayIntro(bool instant) const {
    if (!m_animation->Play("intro")) return;
    m_animation->State("intro")->SetNormalisedTime(instant ? 1 : 0);
    m_animation->Sample();
}

void PermanentInventoryItem::Outro(bool instant) {
    // Without a playing clip nothing would call Action_OutroFinished later, so the next line then
    // calls it directly.
    m_outroInProgress = !instant && Active() && m_animation->Play("outro");
    if (!m_outroInProgress) Action_OutroFinished();
}

void PermanentInventoryItem::Action_OutroFinished() {
    m_outroInProgress = false;
    GetObject().SetActive(false);
}
