/*
 * Passes play and stop requests on to the ClipPlayer that m_animation refers to.
 */
#include "spare/common/ui/timing/AnimationTrigger.h"
#include "engine/animation/ClipPlayer.h"

REGISTER_TYPE(AnimationTrigger);

void AnimationTrigger::Action_Play(std::string_view clipName) { m_animation->Play(clipName); }

void AnimationTrigger::Action_Stop() { m_animation->StopAll(); }
