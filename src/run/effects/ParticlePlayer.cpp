#include "run/effects/ParticlePlayer.h"
#include "common/AppModes.h"
#include "common/events/EventDispatch.h"

REGISTER_TYPE(ParticlePlayer);

namespace {

struct Slots {
    explicit Slots(std::size_t count) : limit(count) { taken.reserve(count); }

    std::size_t limit;
    std::vector<Ref<ParticleEffect>> taken;
};

struct Playing {
    // The effects that are playing: first the important ones, then the others.
    std::array<Slots, 2> slots{Slots(ParticlePlayer::ImportantConcurrentEffects),
                               Slots(ParticlePlayer::NonEssentialConcurrentEffects)};
};

// Deactivates the effects that are over. Doesn't use iterators, because SetActive(false) may start other effects and
// change the list.
template <class Condition> void ReleaseIf(const Condition& isOver) {
    for (Slots& slots : Shared<Playing>().slots) {
        for (std::size_t i = slots.taken.size(); i-- > 0;) {
            const Ref<ParticleEffect> effect = slots.taken[i];
            if (effect && !isOver(*effect)) continue;
            slots.taken.erase(slots.taken.begin() + i);
            if (effect) effect->GetObject().SetActive(false);
        }
    }
}

}

void ParticlePlayer::OnCreate() {
    MonoSingleton::OnCreate();
    for (const Ref<ParticleEffect>& effect : GetObject().FindAllBelow<ParticleEffect>())
        m_particleSystems[effect->Name()] = effect;
}

void ParticlePlayer::OnStart() {
    constexpr auto last = EventDispatch::Priority::Lowest;
    EventDispatch::RegisterInterest("ResetGameState", this, &ParticlePlayer::Event_ResetGameState, last);
    EventDispatch::RegisterInterest("CharacterUnloadStart", this, &ParticlePlayer::Event_CharacterUnloadStart, last);
}

void ParticlePlayer::OnUpdate() {
    ReleaseIf([](const ParticleEffect& effect) { return !effect.GetObject().Active() || !effect.IsPlaying(); });
}

Ref<ParticleEffect> ParticlePlayer::GetParticleSystem(std::string_view name) {
    if (IsNull()) return {};
    const auto& known = Instance()->m_particleSystems;
    const auto found = known.find(name);
    return found == known.end() ? nullptr : found->second;
}

void ParticlePlayer::Play(Ref<ParticleEffect> effect, Important important) {
    if (!effect) return;
    Slots& slots = Shared<Playing>().slots[int(important)];
    if (std::ranges::count(slots.taken, effect) == 0) { // an effect that is already playing keeps its place
        if (slots.taken.size() >= slots.limit) return;
        slots.taken.push_back(effect);
    }
    effect->GetObject().SetActive(true);
    effect->Clear();
    effect->Play();
}

void ParticlePlayer::Stop(Ref<ParticleEffect> effect) {
    if (!effect || !effect->IsPlaying()) return;
    effect->Stop();
    effect->GetObject().SetActive(false);
}

void ParticlePlayer::Event_ResetGameState(AppMode mode) {
    if (mode != AppMode::Menu || std::exchange(m_groupsRestarted, true)) return;
    for (const Ref<Object>& group : m_particleGroups) {
        if (!group) continue;
        group->SetActive(false);
        group->SetActive(true);
    }
}

void ParticlePlayer::Event_CharacterUnloadStart() {
    ReleaseIf([](const ParticleEffect&) { return true; });
}
