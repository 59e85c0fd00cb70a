#pragma once
#include "run/cameras/GameCameraType.h"
#include "run/player/states/MotionState.h"
#include "run/track/entities/TrackEntity.h"

// Leads through the phases of a boss battle.
// Stand-in: a battle has no phases, and never begins.
class BossBattleSystem {
public:
    static bool IsEnabled() { return false; }
    static bool CanAttackBoss() { return false; }
    // For the runner's looks while he attacks the boss.
    struct HitPoint {
        Ref<Object> target;
        float attackTime = 0, recoilTime = 0;
    };
    static HitPoint CurrentHitPoint() { return {}; }
    static bool IsAttackTimerRunning() { return false; }

    static bool IsGestureValid(MotionState::GestureType) { return true; }
    static bool IsGestureStrafeFlipped() { return false; }
    static void UpdateSystem(float /*trackPosition*/) {}

    // For the track, which gives every phase its length.
    struct Phase {
        ENUMERATION(Types, Arrive, Intro, TransitionToAttack1, Attack1Intro, Attack1, TransitionToAttack2, Attack2,
                    TransitionToVulnerable, Vulnerable, Leave, Finish)
        Types type = Types::Arrive;
        GameCameraType cameraType = GameCameraType::Behind;
        bool enabled = true, hasTrack = true;
        float duration = 0, trackDistance = 0;
        TrackEntity::Kind excludedEntities{};
        std::uint32_t excludedTemplates = 0;
        int startIndex = 0, templateCount = 0; // among the templates for boss battles
    };
    static Phase* GetPhase(int /*index*/) { return nullptr; }
    static int GetNextPhaseIndex(int index) { return index + 1; }
    static void SetDifficulty() {}
    static void Enable() {}
};
