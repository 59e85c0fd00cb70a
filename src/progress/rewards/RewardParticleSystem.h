#pragma once
#include "common/messages/Enumerations.h"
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

// Shows rewards as icons that burst out where they were earned and then fly to their counter. Screens set the two
// points of each kind, and hear when a burst starts and when its first icon lands. One for the whole game, on a canvas
// of its own; points are local to its rectangle. A kind without settings, such as Invalid, is ignored everywhere.
class RewardParticleSystem : public MonoSingleton<RewardParticleSystem> {
public:
    using Kind = RewardParticleType;
    // With the seconds until the burst's last icon lands.
    using Report = Callback<void(RewardParticleType, float)>;

    ENUMERATION(ParticleTypes, Sprite, Prefab)
    // All around the source; the same, shifted towards the destination; that, but within the radius.
    ENUMERATION(SpawnType, CircleOut, CircleProject, CircleArcProject)

    static Kind GetCardRewardType(CharacterCardRarity rarity);

    void Show();
    void Hide();
    void DespawnAllParticles();

    // From the start of a burst to its first landing.
    static bool AnimatingParticle(Kind kind) {
        return NotNull() && Instance()->Has(kind) && Instance()->m_particles[int(kind)].animating;
    }
    static bool AnimatingCardParticle() { return AnimatingParticle(Kind::CardCommon); }

    void AddStartParticleCallback(Kind kind, Report callback);
    void AddTargetParticleCallback(Kind kind, Report callback);
    void RemoveStartParticleCallback(Kind kind, Report callback, bool failSilently = false);
    void RemoveTargetParticleCallback(Kind kind, Report callback, bool failSilently = false);

    // A world position is one in the game's scene, a UI position that of an element's object.
    void SetParticleSourceFromScreenPosition(Kind kind, Vector2 point) { SetSource(kind, ScreenPointToLocal(point)); }
    void SetParticleSourceFromWorldPosition(Kind kind, Vector3 point) { SetSource(kind, WorldPointToLocal(point)); }
    void SetParticleSourceFromUIPosition(Kind kind, Vector3 position) {
        SetSource(kind, GetUIPositionToLocalPosition(position));
    }
    // A new destination also steers the icons that are on their way.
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

    // Cards show the character of that id.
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
    // The look and the state of one kind.
    struct RewardParticle {
        std::string name;
        ParticleTypes particleType = ParticleTypes::Sprite;
        Ref<Object> particlePrefab;
        Ref<Sprite> particleSprite;
        Ref<Material> particleMaterial;
        bool pooled = false;
        Curve spawnScaleCurve = Curve::Ease(0, 0, 500, 50);        // icons by the amount
        Curve circleSpawnRadiusCurve = Curve::Constant(0, 1, 100); // by the amount's share of that curve
        SpawnType spawnType = SpawnType::CircleOut;
        Vector2 scaleVariance{1, 1}, endRotationVariation; // from, to
        Curve overrideScaleCurve, rotationCurve;           // over an icon's life; may be empty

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
    // What chance has given one icon.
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

    std::vector<RewardParticle> m_particles; // by kind
    Ref<Object> m_particleTemplate;          // with an image; it goes once it has been copied
    Ref<CanvasGroup> m_canvasGroup;
    Curve m_particleSpawnMovementCurve = Curve::Ease(0, 0, 1, 1), m_particleMovementCurve = Curve::Ease(0, 0, 1, 1);
    Curve m_particleScaleCurve = Curve::Ease(0, 0, 1, 1);
    float m_particleSpawnTime = 1;
    float m_particleDurationMinVariance = 0.9f, m_particleDurationMaxVariance = 1.1f;
    float m_moveSpeedPixelsPerSecond = 1; // in thousands

    Ref<SpawnPool> m_particlePool;
    std::vector<Ref<Object>> m_unpooledParticles;

    DESCRIBE(RewardParticleSystem, MonoSingleton<RewardParticleSystem>, m_particles, m_particleTemplate, m_canvasGroup,
             m_particleSpawnMovementCurve, m_particleMovementCurve, m_particleScaleCurve, m_particleSpawnTime,
             m_particleDurationMinVariance, m_particleDurationMaxVariance, m_moveSpeedPixelsPerSecond, Show, Hide)
};
