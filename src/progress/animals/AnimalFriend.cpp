/*
 * Runs an animal's animation: an idle clip plays for a random time, then an action, then idle
 * again, unless a request or a forced clip breaks in. SetupPlayData picks a clip, and Apply starts
 * it, either at once or from OnUpdate after a random delay. m_current holds a copy of what plays,
 * and its extra decides what happens when the clip ends. m_forced halts the idle and action cycle
 * until OnDisable clears it. Initialise must come first, since playing relies on the data and
 * positions it stores.
 */
#include "progress/animals/AnimalFriend.h"
#include "core/logging/QVOutput.h"
#include "engine/animation/ClipPlayer.h"
#include "engine/graphics/renderers/SkinnedRenderer.h"
#include "engine/maths/CosmeticChance.h"
#include "progress/animals/AnimalFriendData.h"

REGISTER_TYPE(AnimalFriend);
REGISTER_TYPE(AnimalFriendProxy);

using Resolution = AnimationResolutionAtEnd;

void AnimalFriend::Initialise(const AnimalFriendData& data) {
    if (IsInitialised()) return;
    m_animalFriendData = &data;
    m_initLocalPosition = GetObject().LocalPosition();
    m_offsetFromRootBone = m_rootBone->LocalPosition();
    m_initRootBoneRotation = m_rootBone->LocalRotation();
    for (const AnimalFriendAnimationData& ofType : data.Animation().animationData)
        for (const AnimationClipChance& clip : ofType.animationClipChances) Learn(clip);
    PlayRandomIdleAnimation();
}

// Makes sure that the animal's ClipPlayer has this clip. Adding a clip allocates memory, so do it before the clip is
// needed.
void AnimalFriend::Learn(const AnimationClipBase& clip) {
    if (clip.animationClip && !m_animation->HasClip(clip.animationClip->Name()))
        m_animation->AddClip(*clip.animationClip);
}

void AnimalFriend::ParentTransformUnderRoot(Object& object) const {
    if (m_rootBone) object.SetParent(m_rootBone);
}

void AnimalFriend::OnEnable() {
    if (!IsInitialised()) return;
    StopAnimation(/*stopAdditional=*/true);
    GetObject().SetLocalPosition(m_initLocalPosition);
    m_rootBone->SetLocalPosition(m_offsetFromRootBone);
    m_rootBone->SetLocalRotation(m_initRootBoneRotation);
    m_skinnedMeshRenderer->SetEnabled(true);
    // OnDisable clears m_forced, so a value here was set while the animal was disabled, and that
    // request starts now.
    if (m_forced) Force(*m_forced, /*crossFade=*/true);
    else PlayRandomIdleAnimation();
}

void AnimalFriend::OnDisable() {
    if (m_current.extra) m_current.extra->StopAnimation();
    m_current = {};
    m_forced.reset();
    m_delayedPlayData.reset();
    m_excludeAnimationClips.clear();
    // An override that a clip brought in afterwards ends here. A different one, set by other code,
    // survives, and so do the entries in m_extras.
    if (m_overriddenAnimation == m_lastOverriddenAnimationAfterwards) m_overriddenAnimation = nullptr;
}

std::optional<float> AnimalFriend::PlayRandomAnimation(AnimationType type, bool onlyAdditional) {
    if (!CanPlayAnimationIfNotForced(type) || !m_canCurrentAnimationClipBeInterrupted) return std::nullopt;
    return Play(type, onlyAdditional);
}

bool AnimalFriend::ForcePlayRandomAnimation(AnimationType type, bool crossFadeFromPreviousAnimation) {
    // Types without data are refused before m_forced is set. Otherwise OnUpdate would halt the
    // idle cycle with no new clip to take its place.
    if (!CanPlayAnimation(type) || !m_animalFriendData->Animation().ExistsAnimationDefaultData(type)) return false;
    Force(type, crossFadeFromPreviousAnimation);
    return true;
}

bool AnimalFriend::ForcePlayAnimationClipBase(AnimationClipBase clip, bool crossFadeFromPreviousAnimation) {
    if (!IsInitialised() || !clip.animationClip) return false;
    Force(clip, crossFadeFromPreviousAnimation);
    return true;
}

void AnimalFriend::Force(Forced forced, bool crossFade) {
    // Set this before playing, because Apply reads it to make the clip loop.
    m_forced = forced;
    if (!crossFade) StopAnimation(/*stopAdditional=*/true);
    if (const AnimationType* type = std::get_if<AnimationType>(&forced)) return PlayOwn(*type);
    Apply({.type = AnimationType::ForcedSpecialAnimationClip, .clip = {std::get<AnimationClipBase>(forced)}});
}

// With stopAdditional, this also drops m_current.extra, so a teleport or hide that was due at the
// end of the clip no longer happens in the next Apply.
void AnimalFriend::StopAnimation(bool stopAdditional) {
    m_animation->StopAll();
    m_uninterruptibleState = nullptr;
    m_canCurrentAnimationClipBeInterrupted = true;
    if (!stopAdditional || !m_current.extra) return;
    m_current.extra->StopAnimation();
    m_current.extra.reset();
}

void AnimalFriend::IncreaseAnimationClipChances(AnimationType type,
                                                std::span<const AdditionalAnimationClipChance> extras) {
    if (!CanPlayAnimationIfNotForced(type)) return;
    for (const AdditionalAnimationClipChance& extra : extras) Learn(extra);
    // try_emplace keeps the list already stored for this type, so callers must remove it before
    // adding another.
    if (m_extras.try_emplace(type, extras.begin(), extras.end()).second) return;
    QVOutput::LogError("AnimalFriend - There are already additional animation clip chances for animation type {0}!",
                       NameOf(type));
}

void AnimalFriend::RemoveAdditionalAnimationClipChances(AnimationType type) {
    if (CanPlayAnimationIfNotForced(type)) m_extras.erase(type);
}

void AnimalFriend::OverrideAnimation(Ref<AnimalFriendOverriddenAnimation> overridden, bool restartAnimationBehaviour) {
    if (!IsInitialised() || overridden == m_overriddenAnimation) return;
    m_overriddenAnimation = overridden;
    if (!restartAnimationBehaviour) return;
    StopAnimation(/*stopAdditional=*/true);
    PlayRandomIdleAnimation();
}

// Plays a random clip of this type. Interrupts the current clip, even if `canBeInterrupted` is false for it.
void AnimalFriend::PlayOwn(AnimationType type) {
    if (IsInitialised()) Play(type, /*onlyAdditional=*/false);
}

std::optional<float> AnimalFriend::Play(AnimationType type, bool onlyAdditional) {
    const std::optional<PlayData> play = SetupPlayData(type, onlyAdditional);
    if (!play) return std::nullopt;
    // The current clip goes on during the delay. A later delayed play replaces this one, and Apply
    // drops it.
    if (play->delaySeconds > 0) m_delayedPlayData = play;
    else Apply(*play);
    // Counts a single pass: a 2 s clip with a 0.5 s delay gives 2.5, even if loopCount is 3.
    return play->clip.animationClip->Length() + play->delaySeconds;
}

std::optional<AnimalFriend::PlayData> AnimalFriend::SetupPlayData(AnimationType type, bool onlyAdditional) const {
    const AnimalFriendAnimationDefaultData* defaults = m_animalFriendData->Animation().GetAnimationDefaultData(type);
    if (!defaults) return std::nullopt;
    const AnimalFriendAnimationData* overridden =
        m_overriddenAnimation ? m_overriddenAnimation->GetAnimationOverriddenData(type) : nullptr;
    std::span<const AdditionalAnimationClipChance> extras;
    if (const auto found = m_extras.find(type); found != m_extras.end()) extras = found->second;

    const auto [clip, extra] = (overridden ? *overridden : *defaults)
                                   .GetRandomAnimationClipBase(CosmeticChance().NextFloat(0, 1), extras, onlyAdditional,
                                                               m_excludeAnimationClips);
    if (!clip) return std::nullopt;

    // Copies the choice, because the pointers lead into lists such as m_extras, which may change
    // while the clip plays or waits.
    PlayData play{.type = type, .clip = *clip};
    if (extra) play.extra = *extra;
    // Return `play` without a start delay if the current clip ends with a teleport: a delay would postpone the teleport
    // too.
    if (m_current.ResolutionAtEnd() == Resolution::Teleport) return play;
    play.normalizedTime = defaults->GetRandomStartOffsetNormalized();
    play.delaySeconds = defaults->GetRandomStartDelaySeconds();
    return play;
}

void AnimalFriend::Apply(PlayData play) {
    // UpdateDelay passes *m_delayedPlayData, so `play` must stay a by-value parameter, or this
    // reset would destroy it.
    m_delayedPlayData.reset();
    ResolveEndOfClip();

    const Clip& clip = *play.clip.animationClip;
    // Initialise learns only the animal's own clips, so one from an override or a forced request
    // may be new here.
    Learn(play.clip);
    const Ref<ClipState> previous = std::exchange(m_state, m_animation->State(clip.Name()));
    // Set the wrap mode on the ClipState, not on the Clip, because other animals use the same Clip.
    m_state->SetWrap(m_forced || play.clip.loopCount > 1 ? Wrap::Loop : clip.GetWrap());
    // After a teleport or hide nothing plays any more, so the fade length is 0 and the old pose
    // isn't blended in.
    m_animation->CrossFade(clip.Name(), m_animation->IsPlayingAny() ? CrossFadeLength : 0);
    m_state->SetNormalisedTime(play.normalizedTime);
    if (play.extra) {
        play.extra->PlayAnimation();
        play.extra->PlayParticleEffect();
    }

    // If the outgoing clip can't be interrupted, the block stays until that clip has faded out.
    // UpdateInterruption then takes the value of the new clip.
    if (m_canCurrentAnimationClipBeInterrupted) m_canCurrentAnimationClipBeInterrupted = play.clip.canBeInterrupted;
    else m_uninterruptibleState = previous;
    if (play.type == AnimationType::Idle)
        m_idleDurationSeconds = m_animalFriendData->Animation().GetRandomIdleDuration();
    m_current = std::move(play);
}

void AnimalFriend::ResolveEndOfClip() {
    const Resolution resolution = m_current.ResolutionAtEnd();
    if (resolution == Resolution::Invalid) return;
    m_animation->StopAll();
    // The next clip still starts, but unseen. In this class, only OnEnable turns the renderer on
    // again.
    if (resolution == Resolution::Hide) return m_skinnedMeshRenderer->SetEnabled(false);

    // Moves the object by as much as the clip moved the root bone, then puts the bone back, so the
    // animal stays where it is seen. With an offset of (0, 1, 0) and a bone at (0, 1, 3), the
    // object moves to its local point (0, 0, 3).
    GetObject().SetPosition(GetObject().ToWorld(m_rootBone->LocalPosition() - m_offsetFromRootBone));
    m_rootBone->SetLocalPosition(m_offsetFromRootBone);
    // The extra clip belonged to the place just left, so it isn't chosen again until OnDisable
    // clears the list.
    m_excludeAnimationClips.push_back(m_current.clip.animationClip);
}

void AnimalFriend::OnUpdate() {
    if (!IsInitialised()) return;
    // A waiting clip comes before the check of m_forced, because a forced type can have a delay
    // too. Meanwhile the idle time stands still.
    if (m_delayedPlayData) return UpdateDelay();
    if (m_forced) return;
    UpdateInterruption();
    UpdateBehaviour();
}

void AnimalFriend::UpdateDelay() {
    m_delayedPlayData->delaySeconds -= Clock::FrameTime();
    if (m_delayedPlayData->delaySeconds <= 0) Apply(*m_delayedPlayData);
}

void AnimalFriend::UpdateInterruption() {
    if (!m_uninterruptibleState || m_uninterruptibleState->Enabled()) return;
    m_uninterruptibleState = nullptr;
    m_canCurrentAnimationClipBeInterrupted = m_current.clip.canBeInterrupted;
}

void AnimalFriend::UpdateBehaviour() {
    if (m_current.type == AnimationType::Idle) {
        m_idleDurationSeconds -= Clock::FrameTime();
        if (m_idleDurationSeconds <= 0) PlayOwn(AnimationType::Action);
        return;
    }
    if (!MayStartNextClip()) return;
    if (m_current.extra) {
        if (ForcePlayAnimationClipBase(m_current.extra->ForceAnimationClipAfterwards(), true)) return;
        if (const auto overridden = m_current.extra->OverrideAnimationAfterwards()) {
            m_lastOverriddenAnimationAfterwards = overridden;
            OverrideAnimation(overridden, /*restartAnimationBehaviour=*/false);
        }
    }
    PlayRandomIdleAnimation();
}

// True if the next clip may start. Usually that is shortly before the current clip ends, so that the clips cross-fade.
bool AnimalFriend::MayStartNextClip() const {
    if (!m_state || !m_state->Enabled()) return true;
    // Don't cross-fade if the animal teleports or disappears at the end of the clip.
    const float fade = m_current.ResolutionAtEnd() == Resolution::Invalid ? CrossFadeLength : 0;
    // Looks one frame ahead, so that the next clip starts before this one runs out. A 2 s clip
    // with loopCount 3 and a 0.3 s fade gives way at 5.7 s, less one frame.
    return m_state->Time() + Clock::FrameTime() >= m_state->Length() * float(m_current.clip.loopCount) - fade;
}
