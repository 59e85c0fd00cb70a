#include "progress/rewards/RewardParticleSystem.h"
#include "core/logging/QVOutput.h"
#include "engine/graphics/Camera.h"
#include "engine/maths/CosmeticChance.h"
#include "engine/scene/SpawnPool.h"
#include "engine/text/Strings.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/Image.h"
#include "engine/ui/Rectangle.h"
#include "progress/characters/cards/CharacterCardImageLoader.h"

REGISTER_TYPE(RewardParticleSystem);

namespace {

using Report = RewardParticleSystem::Report;

constexpr float moveSpeedMultiplier = 1000;

void PutBelow(Object& object, Object& parent, Vector2 position = {}) {
    object.SetParent(parent, Keep::Local);
    object.SetLocalScale(Vector3(1));
    Rectangle::Of(object).SetAnchoredPosition(position);
}

void RemoveFirst(std::vector<Report>& callbacks, Report callback, bool failSilently) {
    const auto found = std::ranges::find(callbacks, callback);
    if (found != callbacks.end()) callbacks.erase(found);
    else if (!failSilently) QVOutput::LogError("Cannot remove callback as callbackList does not contain callback");
}

// Loops over a copy of the list, because a callback may remove itself.
void Tell(const std::vector<Report>& callbacks, RewardParticleType kind, float seconds) {
    for (const Report& callback : PooledList<Report>(callbacks.begin(), callbacks.end())) callback(kind, seconds);
}

float Within(Vector2 range) { return CosmeticChance().NextFloat(range.x, range.y); }

float ShareOfKeys(const Curve& curve, float time) {
    return curve.Keys().empty() ? 0 : InverseLerp(curve.Keys().front().time, curve.EndTime(), time);
}

}

RewardParticleType RewardParticleSystem::GetCardRewardType(CharacterCardRarity rarity) {
    switch (rarity) {
    case CharacterCardRarity::Rare: return Kind::CardRare;
    case CharacterCardRarity::Epic: return Kind::CardEpic;
    case CharacterCardRarity::Legendary: return Kind::CardLegendary;
    default: return Kind::CardCommon;
    }
}

void RewardParticleSystem::OnCreate() {
    MonoSingleton::OnCreate();
    m_particlePool = GetObject().Add<SpawnPool>();
    m_particleTemplate->SetActive(false);
    for (int index = 0; RewardParticle & settings : m_particles)
        settings.iconTemplate = MakeIconTemplate(settings, index++);

    m_particleTemplate->Get<Image>().RemoveNow(); // the copies that are made below need no image
    Object& templates = MakeHolder("Particle Templates");
    for (RewardParticle& settings : m_particles) {
        PutBelow(*settings.iconTemplate, templates);
        settings.container = MakeHolder(settings.name);
        settings.container->Add<Canvas>();
    }
    m_particleTemplate->Destroy();
    Show();
}

Object& RewardParticleSystem::MakeIconTemplate(const RewardParticle& settings, int index) const {
    Object& icon = m_particleTemplate->Copy(GetObject());
    icon.SetName(fmt::format("Reward Particle {}", index));
    if (settings.particleType == ParticleTypes::Prefab) {
        settings.particlePrefab->Copy(icon);
        return icon;
    }
    icon.Get<Image>().SetSprite(settings.particleSprite);
    icon.Get<Image>().SetMaterial(settings.particleMaterial);
    return icon;
}

Object& RewardParticleSystem::MakeHolder(std::string name) const {
    Object& holder = m_particleTemplate->Copy(GetObject());
    holder.SetName(std::move(name));
    PutBelow(holder, GetObject());
    holder.SetActive(true);
    return holder;
}

void RewardParticleSystem::Show() { m_canvasGroup->SetAlpha(1); }

void RewardParticleSystem::Hide() { m_canvasGroup->SetAlpha(0); }

void RewardParticleSystem::DespawnAllParticles() {
    StopRoutines();
    if (m_particlePool) m_particlePool->ReturnAll();
    for (const Ref<Object>& icon : m_unpooledParticles)
        if (icon) icon->Destroy();
    m_unpooledParticles.clear();
    for (RewardParticle& settings : m_particles) settings.animating = false;
}

void RewardParticleSystem::AddStartParticleCallback(Kind kind, Report callback) {
    if (Has(kind)) m_particles[int(kind)].startCallbacks.push_back(callback);
}

void RewardParticleSystem::AddTargetParticleCallback(Kind kind, Report callback) {
    if (Has(kind)) m_particles[int(kind)].targetCallbacks.push_back(callback);
}

void RewardParticleSystem::RemoveStartParticleCallback(Kind kind, Report callback, bool failSilently) {
    if (Has(kind)) RemoveFirst(m_particles[int(kind)].startCallbacks, callback, failSilently);
}

void RewardParticleSystem::RemoveTargetParticleCallback(Kind kind, Report callback, bool failSilently) {
    if (Has(kind)) RemoveFirst(m_particles[int(kind)].targetCallbacks, callback, failSilently);
}

void RewardParticleSystem::SetSource(Kind kind, Vector2 point) {
    if (Has(kind)) m_particles[int(kind)].source = point;
}

void RewardParticleSystem::SetParticleDestinationFromLocalPosition(Kind kind, Vector2 point) {
    if (Has(kind)) m_particles[int(kind)].destination = point;
}

void RewardParticleSystem::SetParticleRotation(Kind kind, Quaternion rotation) {
    if (Has(kind)) m_particles[int(kind)].rotation = rotation;
}

Vector2 RewardParticleSystem::ScreenPointToLocal(Vector2 point) const {
    return Rectangle::Of(*this).ScreenToLocal(point);
}

Vector2 RewardParticleSystem::WorldPointToLocal(Vector3 point) const {
    const Ref<Camera> camera = Camera::Main();
    return camera ? ScreenPointToLocal(camera->WorldToScreen(point)) : Vector2();
}

void RewardParticleSystem::AnimateParticles(Kind kind, int amount, std::string_view characterID) {
    if (!Has(kind)) return;
    RewardParticle& settings = m_particles[int(kind)];
    const int count = CeilToInt(settings.spawnScaleCurve.Evaluate(float(amount)));
    const float radius = settings.circleSpawnRadiusCurve.Evaluate(ShareOfKeys(settings.spawnScaleCurve, float(amount)));
    const bool showsCharacter = kind >= Kind::CardCommon && !Trimmed(characterID).empty();

    float longestMove = 0;
    for (int i = 0; i < count; ++i) {
        const Flight flight = PlanFlight(settings, radius);
        if (const auto card = showsCharacter ? flight.icon->FindBelow<CharacterCardImageLoader>() : nullptr)
            card->SetCharacterAndRefresh(characterID);
        settings.animating = true;
        settings.maxMoveDuration = longestMove = std::max(longestMove, flight.moveDuration);
        StartRoutine(Fly(kind, flight));
    }
    Tell(settings.startCallbacks, kind, longestMove + m_particleSpawnTime);
}

void RewardParticleSystem::AnimateParticles(Kind kind, const CardCollection& cards) {
    AnimateParticles(kind, cards.Quantity, cards.CharacterID);
}

void RewardParticleSystem::AnimateParticles(Kind kind, int amount, Vector3 uiPosition) {
    SetParticleSourceFromUIPosition(kind, uiPosition);
    AnimateParticles(kind, amount);
}

Routine RewardParticleSystem::LaunchAfter(float delay, Kind kind, int amount, Vector3 worldPoint) {
    if (delay > 0) co_await Seconds(delay);
    SetParticleSourceFromWorldPosition(kind, worldPoint);
    AnimateParticles(kind, amount);
}

Object& RewardParticleSystem::SpawnIcon(const RewardParticle& settings) {
    Object& icon = settings.pooled ? *m_particlePool->Spawn(settings.iconTemplate)
                                   : *m_unpooledParticles.emplace_back(settings.iconTemplate->Copy(settings.container));
    PutBelow(icon, *settings.container, settings.source);
    icon.SetActive(true);
    return icon;
}

RewardParticleSystem::Flight RewardParticleSystem::PlanFlight(const RewardParticle& settings, float radius) {
    const float duration =
        Distance(settings.source, settings.destination) / (m_moveSpeedPixelsPerSecond * moveSpeedMultiplier);
    return {.icon = SpawnIcon(settings),
            .start = settings.source,
            .spreadEnd = settings.source + Spread(settings, radius),
            .moveDuration = duration * Within({m_particleDurationMinVariance, m_particleDurationMaxVariance}),
            .size = Within(settings.scaleVariance),
            .startRotation = settings.rotation,
            .endRotation = FromEuler(0, 0, Within(settings.endRotationVariation))};
}

Vector2 RewardParticleSystem::Spread(const RewardParticle& settings, float radius) {
    const float angle = Within({0, 2 * pi});
    const Vector2 inCircle = Vector2(std::cos(angle), std::sin(angle)) * std::sqrt(Within({0, 1}));
    if (settings.spawnType == SpawnType::CircleOut) return inCircle * radius;

    const Vector2 projected = inCircle + Normalised(settings.destination - settings.source);
    if (settings.spawnType == SpawnType::CircleProject || SquaredLength(projected) <= 1) return projected * radius;
    return Normalised(projected) * Within({0.25f, 1}) * radius;
}

Routine RewardParticleSystem::Fly(Kind kind, Flight flight) {
    for (float age = 0; age < m_particleSpawnTime + flight.moveDuration; age += Clock::FrameTime()) {
        Pose(m_particles[int(kind)], flight, age);
        co_await NextFrame();
    }
    Land(kind, flight);
}

void RewardParticleSystem::Pose(const RewardParticle& settings, const Flight& flight, float age) const {
    const float flown = age - m_particleSpawnTime;
    Rectangle::Of(*flight.icon)
        .SetAnchoredPosition(flown < 0 ? LerpUnclamped(flight.start, flight.spreadEnd,
                                                       m_particleSpawnMovementCurve.Evaluate(age / m_particleSpawnTime))
                                       : LerpUnclamped(flight.spreadEnd, settings.destination,
                                                       m_particleMovementCurve.Evaluate(flown / flight.moveDuration)));

    const float life = age / (m_particleSpawnTime + flight.moveDuration);
    const Curve& scale =
        settings.overrideScaleCurve.KeyCount() > 0 ? settings.overrideScaleCurve : m_particleScaleCurve;
    flight.icon->SetLocalScale({Vector2(scale.Evaluate(life) * flight.size), 1});
    const float turned = settings.rotationCurve.KeyCount() > 0 ? settings.rotationCurve.Evaluate(life) : life;
    flight.icon->SetLocalRotation(Lerp(flight.startRotation, flight.endRotation, turned));
}

void RewardParticleSystem::Land(Kind kind, const Flight& flight) {
    RewardParticle& settings = m_particles[int(kind)];
    if (settings.pooled) {
        m_particlePool->Return(flight.icon);
    } else {
        std::erase(m_unpooledParticles, flight.icon);
        flight.icon->Destroy();
    }
    if (!std::exchange(settings.animating, false)) return;
    Tell(settings.targetCallbacks, kind, std::exchange(settings.maxMoveDuration, 0) - flight.moveDuration);
}
