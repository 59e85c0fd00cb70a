#pragma once
#include "common/messages/CharacterCardRarity.h"
#include "core/systems/MonoSingleton.h"
#include "engine/graphics/assets/Material.h"
#include "engine/graphics/assets/Sprite.h"
#include "engine/ui/CanvasGroup.h"

struct CardCollection;
namespace engine {
class SpawnPool;
}

ENUMERATION(RewardParticleType, Invalid = -1, XP, GoldRing, Prismor, Hearts, Gems, GoldRingBanking, PrismorBanking,
            GemsBanking, CardCommon, CardRare, CardEpic, CardLegendary, Count)

// Shows a reward as icons that fly from the place where the player earned it to a counter on the screen.
class RewardParticleSystem : public MonoSingleton<RewardParticleSystem> {
public:
    using Kind = RewardParticleType;
    // Called when icons start to fly, and when the first of them lands. Gets the kind of reward, and the seconds until
    // the last icon lands.
    using Report = Callback<void(RewardParticleType, float)>;

    ENUMERATION(ParticleTypes, Sprite, Prefab)
    // The area in which reward icons spread before they fly to their counter. CircleOut: a circle around the source.
    // CircleProject: the same circle, moved towards the counter. CircleArcProject: the half of the first circle that
    // faces the counter.
    ENUMERATION(SpawnType, CircleOut, CircleProject, CircleArcProject)

    static Kind GetCardRewardType(CharacterCardRarity rarity);

    void Show();
    void Hide();
    void DespawnAllParticles();

    // True while reward icons of this kind fly to their counter and none has arrived yet.
    static bool AnimatingParticle(Kind kind) {
        return NotNull() && Instance()->Has(kind) && Instance()->m_particles[int(kind)].animating;
    }
    static bool AnimatingCardParticle() { return AnimatingParticle(Kind::CardCommon); }

    void AddStartParticleCallback(Kind kind, Report callback);
    void AddTargetParticleCallback(Kind kind, Report callback);
    void RemoveStartParticleCallback(Kind kind, Report callback, bool failSilently = false);
    void RemoveTargetParticleCallback(Kind kind, Report callback, bool failSilently = false);

    void SetParticleSourceFromScreenPosition(Kind kind, Vector2 point) { SetSource(kind, ScreenPointToLocal(point)); }
    void SetParticleSourceFromWorldPosition(Kind kind, Vector3 point) { SetSource(kind, WorldPointToLocal(point)); }
    // `position` is the world position of a UI element.
    void SetParticleSourceFromUIPosition(Kind kind, Vector3 position) {
        SetSource(kind, GetUIPositionToLocalPosition(position));
    }
    // Sets where icons of this kind land. Icons that are already flying change their course.
    void SetParticleDestinationFromLocalPosition(Kind kind, Vector2 point);
    void SetParticleDestinationFromScreenPosition(Kind kind, Vector2 point) {
        SetParticleDestinationFromLocalPosition(kind, ScreenPointToLocal(point));
    }
    void SetParticleDestinationFromWorld(Kind kind, Vector3 point) {
        SetParticleDestinationFromLocalPosition(kind, WorldPointToLocal(point));
    }
    void SetParticleDestinationFromUIPosition(Kind kind, Vector3 position) {
        SetParticleDestinationFromLocalPosition(kind, GetUIPositionToLocalPosition(position));
    }
    Vector2 GetUIPositionToLocalPosition(Vector3 position) const { return GetObject().ToLocal(position); }
    void SetParticleRotation(Kind kind, Quaternion rotation);

    // Starts reward icons that fly to the counter for this kind of reward. If `kind` is a card, the icons show the
    // character `characterID`.
    void AnimateParticles(Kind kind, int amount, std::string_view characterID = {});
    void AnimateParticles(Kind kind, const CardCollection& cards);
    void AnimateParticles(Kind kind, int amount, Vector3 uiPosition);
    void AnimateParticlesDelayed(Kind kind, int amount, Vector3 worldPoint, float delay) {
        StartRoutine(LaunchAfter(delay, kind, amount, worldPoint));
    }

protected:
    void OnCreate() override;
    void OnDisable() override { DespawnAllParticles(); }

private:
    // Settings and state of the icons that fly to a counter for one kind of reward, such as gems.
    struct RewardParticle {
        std::string name;
        ParticleTypes particleType = ParticleTypes::Sprite;
        Ref<Object> particlePrefab;
        Ref<Sprite> particleSprite;
        Ref<Material> particleMaterial;
        bool pooled = false;
        Curve spawnScaleCurve = Curve::Ease(0, 0, 500, 50); // x: amount of the reward, y: number of icons
        // Radius of the circle in which reward icons spread before they fly to their counter. x is the size of the
        // reward: 0 for the smallest, 1 for the largest.
        Curve circleSpawnRadiusCurve = Curve::Constant(0, 1, 100);
        SpawnType spawnType = SpawnType::CircleOut;
        Vector2 scaleVariance{1, 1}, endRotationVariation; // random ranges: minimum, maximum
        Curve overrideScaleCurve, rotationCurve;           // optional; x: 0 when the icon appears, 1 when it lands

        // Positions in the local coordinates of the RewardParticleSystem
        Vector2 source, destination;
        Quaternion rotation = noRotation;
        Ref<Object> iconTemplate, container;
        bool animating = false;
        float maxMoveDuration = 0;
        std::vector<Report> startCallbacks, targetCallbacks;

        DESCRIBE(RewardParticle, void, name, particleType, particlePrefab, particleSprite, particleMaterial, pooled,
                 spawnScaleCurve, circleSpawnRadiusCurve, spawnType, scaleVariance, endRotationVariation,
                 overrideScaleCurve, rotationCurve, source, destination)
    };
    // The flight of one reward icon to a counter on the screen. Duration, size and rotation are partly random.
    struct Flight {
        Ref<Object> icon;
        Vector2 start, spreadEnd;
        float moveDuration, size;
        Quaternion startRotation, endRotation;
    };

    bool Has(Kind kind) const { return std::size_t(kind) < m_particles.size(); }
    void SetSource(Kind kind, Vector2 point);
    Vector2 ScreenPointToLocal(Vector2 point) const;
    Vector2 WorldPointToLocal(Vector3 point) const;

    Object& MakeIconTemplate(const RewardParticle& settings, int index) const;
    Object& MakeHolder(std::string name) const;
    Object& SpawnIcon(const RewardParticle& settings);
    Flight PlanFlight(const RewardParticle& settings, float radius);
    static Vector2 Spread(const RewardParticle& settings, float radius);
    Routine LaunchAfter(float delay, Kind kind, int amount, Vector3 worldPoint);
    Routine Fly(Kind kind, Flight flight);
    void Pose(const RewardParticle& settings, const Flight& flight, float age) const;
    void Land(Kind kind, const Flight& flight);

    std::vector<RewardParticle> m_particles; // indexed by RewardParticleType
    Ref<Object> m_particleTemplate;          // copied for each kind of reward, then destroyed
    Ref<CanvasGroup> m_canvasGroup;
    Curve m_particleSpawnMovementCurve = Curve::Ease(0, 0, 1, 1), m_particleMovementCurve = Curve::Ease(0, 0, 1, 1);
    Curve m_particleScaleCurve = Curve::Ease(0, 0, 1, 1);
    float m_particleSpawnTime = 1;
    float m_particleDurationMinVariance = 0.9f, m_particleDurationMaxVariance = 1.1f;
    float m_moveSpeedPixelsPerSecond = 1; // in thousands of pixels per second

    Ref<SpawnPool> m_particlePool;
    std::vector<Ref<Object>> m_unpooledParticles;

    DESCRIBE(RewardParticleSystem, MonoSingleton<RewardParticleSystem>, m_particles, m_particleTemplate, m_canvasGroup,
             m_particleSpawnMovementCurve, m_particleMovementCurve, m_particleScaleCurve, m_particleSpawnTime,
             m_particleDurationMinVariance, m_particleDurationMaxVariance, m_moveSpeedPixelsPerSecond, Show, Hide)
};
