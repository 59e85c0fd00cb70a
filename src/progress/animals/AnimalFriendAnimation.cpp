/*
 * Holds the rules for choosing clips and checking their data. Lookups go by animation type and
 * take the first match, then GetRandomAnimationClipBase draws one clip by weight from the animal's
 * own clips and the extras. An extra can also start an animation and particles on other objects,
 * once it is initialised. The Validate functions append texts to one shared list and carry on, so
 * a single run can report several mistakes.
 */
#include "progress/animals/AnimalFriendAnimation.h"
#include "core/logging/QVOutput.h"
#include "engine/animation/ClipPlayer.h"
#include "engine/maths/CosmeticChance.h"
#include "engine/particles/ParticleEffect.h"

REGISTER_TYPE(AnimalFriendOverriddenAnimation);

using AnimationType = AnimalFriendAnimationType;

namespace {

template <class Data> const Data* FindOfType(const std::vector<Data>& list, AnimationType type) {
    const auto found = std::ranges::find(list, type, &Data::type);
    return found == list.end() ? nullptr : &*found;
}

template <class Data> void ValidateEachType(const std::vector<Data>& list, AnimationMistakes& mistakes) {
    if (list.empty()) mistakes.push_back("AnimalFriendAnimation - There's no animation data!");
    for (const Data& data : list) {
        // A repeated type finds its first entry, not itself: with Idle, Action, Idle, only the
        // third entry is reported. Lookups would never reach it.
        if (FindOfType(list, data.type) != &data)
            mistakes.push_back(fmt::format("AnimalFriendAnimation - Type {} is used twice!", NameOf(data.type)));
        data.Validate(mistakes);
    }
}

}

void LoadAuthored(AnimationClipChance& chance, const Authored& data, Loader& loader) {
    // Plain text names just the clip, so chance, canBeInterrupted and loopCount keep the values
    // they have.
    if (data.IsText()) loader.Load(chance.animationClip, data);
    else loader.LoadPlainly(chance, data);
}

void LoadAuthored(AdditionalAnimationClipChance& extra, const Authored& data, Loader& loader) {
    loader.LoadPlainly(extra, data);
}

void AdditionalAnimationClipChance::Initialise() {
    if (std::exchange(m_isInitialised, true))
        QVOutput::LogError(
            "AdditionalAnimationClipChance - You cannot initialise additional animation clip chance more than once!");
}

void AdditionalAnimationClipChance::PlayAnimation() const {
    if (m_isInitialised && m_animationToPlayInSync) m_animationToPlayInSync->PlayDefault();
}

void AdditionalAnimationClipChance::StopAnimation() const {
    if (m_isInitialised && m_animationToPlayInSync) m_animationToPlayInSync->StopAll();
}

void AdditionalAnimationClipChance::PlayParticleEffect() const {
    if (!m_isInitialised || !m_particleEffectToPlayInSync) return;
    // The delay must be set before Play. A 4 s clip with a start at 0.25 delays each effect by 1
    // s.
    for (const Ref<ParticleEffect>& effect : m_particleEffectToPlayInSync->GetObject().FindAllBelow<ParticleEffect>())
        effect->SetDelay(animationClip->Length() * m_particleEffectStartDelayNormalizedTime);
    m_particleEffectToPlayInSync->Play();
}

void AdditionalAnimationClipChance::StopParticleEffect() const {
    if (m_isInitialised && m_particleEffectToPlayInSync) m_particleEffectToPlayInSync->StopAndClear();
}

// Sums the weights, then walks the same candidates again and keeps the last whose range begins at
// or below draw * total. With weights 1, 2, 1 and a draw of 0.5, the target is 2 and the ranges
// begin at 0, 1 and 3, so the second clip wins.
AnimalFriendAnimationData::Choice
AnimalFriendAnimationData::GetRandomAnimationClipBase(float draw, std::span<const AdditionalAnimationClipChance> extras,
                                                      bool onlyAdditional, std::span<const Ref<Clip>> excluded) const {
    const auto forEachCandidate = [&](const auto& visit) {
        const auto offer = [&](const AnimationClipChance& clip, const AdditionalAnimationClipChance* extra) {
            // Skipping null clips here lets Play read the clip's length without a check.
            if (clip.animationClip && std::ranges::find(excluded, clip.animationClip) == excluded.end())
                visit(Choice{&clip, extra});
        };
        if (!onlyAdditional || extras.empty())
            for (const AnimationClipChance& own : animationClipChances) offer(own, nullptr);
        for (const AdditionalAnimationClipChance& extra : extras) offer(extra, &extra);
    };

    float total = 0;
    forEachCandidate([&](Choice candidate) { total += candidate.clip->chance; });

    Choice chosen;
    float begin = 0;
    forEachCandidate([&](Choice candidate) {
        // Weight 0 must be skipped: with weights 1, 0 and a draw of 1, the second range begins at
        // 1 and would otherwise win.
        if (candidate.clip->chance > 0 && begin <= draw * total) chosen = candidate;
        begin += candidate.clip->chance;
    });
    // There is no choice if no candidate has a weight above 0. SetupPlayData then returns nullopt
    // and nothing new plays.
    QVOutput::LogError(!chosen.clip, "AnimalFriendAnimationData - It should never happen, there's an error in the "
                                     "setup of the animation clip chances");
    return chosen;
}

float AnimalFriendAnimationDefaultData::GetRandomStartOffsetNormalized() const {
    return CosmeticChance().NextFloat(minStartOffsetNormalized, maxStartOffsetNormalized);
}

float AnimalFriendAnimationDefaultData::GetRandomStartDelaySeconds() const {
    return CosmeticChance().NextFloat(minStartDelaySeconds, maxStartDelaySeconds);
}

const AnimalFriendAnimationDefaultData* AnimalFriendAnimation::GetAnimationDefaultData(AnimationType type) const {
    return FindOfType(animationData, type);
}

float AnimalFriendAnimation::GetRandomIdleDuration() const {
    return CosmeticChance().NextFloat(idleMinDurationSeconds, idleMaxDurationSeconds);
}

const AnimalFriendAnimationData* AnimalFriendOverriddenAnimation::GetAnimationOverriddenData(AnimationType type) const {
    return FindOfType(m_animationOverriddenData, type);
}

void AnimationClipBase::Validate(AnimationMistakes& mistakes) const {
    if (!animationClip) mistakes.push_back("AnimationClipBase - Animation clip is not assigned!");
}

void AnimationClipChance::Validate(AnimationMistakes& mistakes) const {
    AnimationClipBase::Validate(mistakes);
    // A chance of 0 is allowed and means that the clip is never drawn.
    if (chance < 0) mistakes.push_back("AnimationClipChance - Chance cannot be negative!");
    // With 0 loops, MayStartNextClip would let the next clip start at once.
    if (loopCount <= 0) mistakes.push_back("AnimationClipChance - You cannot set a loop count equal or negative to 0!");
}

void AdditionalAnimationClipChance::Validate(AnimationMistakes& mistakes) const {
    AnimationClipChance::Validate(mistakes);
    const auto refuse = [&](bool wrong, std::string_view text) {
        if (wrong) mistakes.push_back(fmt::format("AdditionalAnimationClipChance - {}", text));
    };
    // UpdateBehaviour tries the forced clip first and returns, so the override would never take
    // effect.
    refuse(m_forceAnimationClipAfterwards.animationClip && m_overrideAnimationAfterwards,
           "You cannot choose different actions (force and override) to take afterwards!");
    if (m_animationToPlayInSync) {
        refuse(m_animationToPlayInSync->PlaysAutomatically(), "The animation to play in sync starts by itself!");
        refuse(m_animationToPlayInSync->DefaultName().empty(), "The animation to play in sync has no default clip!");
    }
    if (!m_particleEffectToPlayInSync) return;
    for (const Ref<ParticleEffect>& effect :
         m_particleEffectToPlayInSync->GetObject().FindAllBelow<ParticleEffect>(Include::Inactive))
        refuse(effect->PlaysAutomatically(), "The particle effect to play in sync starts by itself!");
}

void AnimalFriendAnimationData::Validate(AnimationMistakes& mistakes) const {
    // Invalid stands for no type, and Force uses ForcedSpecialAnimationClip for a given clip
    // without looking up any list.
    if (type == AnimationType::Invalid || type == AnimationType::ForcedSpecialAnimationClip)
        mistakes.push_back(fmt::format("AnimalFriendAnimationData - Type {} cannot have clips!", NameOf(type)));
    if (animationClipChances.empty())
        mistakes.push_back(fmt::format("AnimalFriendAnimationData - Type {} has no clips!", NameOf(type)));
    for (const AnimationClipChance& clip : animationClipChances) {
        clip.Validate(mistakes);
        const auto first =
            std::ranges::find(animationClipChances, clip.animationClip, &AnimationClipBase::animationClip);
        // `first` always exists, since the clip finds at least itself. Clips A, B, A report the
        // third as already used by element 0. Unassigned clips aren't counted as repeats, because
        // clip.Validate reports them.
        if (clip.animationClip && &*first != &clip)
            mistakes.push_back(fmt::format("AnimalFriendAnimationData - Clip {} is already used by element {}!",
                                           clip.animationClip->Name(), first - animationClipChances.begin()));
    }
}

void AnimalFriendAnimationDefaultData::Validate(AnimationMistakes& mistakes) const {
    AnimalFriendAnimationData::Validate(mistakes);
    if (minStartOffsetNormalized < 0 || minStartOffsetNormalized > maxStartOffsetNormalized)
        mistakes.push_back("AnimalFriendAnimationDefaultData - The start offsets must be 0 or more, the lower first!");
    if (minStartDelaySeconds < 0 || minStartDelaySeconds > maxStartDelaySeconds)
        mistakes.push_back("AnimalFriendAnimationDefaultData - The start delays must be 0 or more, the lower first!");
}

void AnimalFriendAnimation::Validate(AnimationMistakes& mistakes) const {
    // Unlike the start offsets and delays, equal bounds are refused here. The defaults 3 and 7
    // pass.
    if (idleMinDurationSeconds <= 0 || idleMinDurationSeconds >= idleMaxDurationSeconds)
        mistakes.push_back(
            "AnimalFriendAnimation - The idle durations must be above 0, the minimum below the maximum!");
    // Validate isn't virtual. The list's element type picks the version that also checks start
    // offsets and delays.
    ValidateEachType(animationData, mistakes);
}

void AnimalFriendOverriddenAnimation::Validate(AnimationMistakes& mistakes) const {
    // These entries are plain AnimalFriendAnimationData, so only their types and clips are
    // checked. SetupPlayData takes offsets and delays from the default data.
    ValidateEachType(m_animationOverriddenData, mistakes);
}
