#pragma once
#include "core/Engine.h"

class MotionMonitor;
class ParticleControllerScript;
class SplineTracker;
class ZoltAnimationControl;
class ZoltAudioControl;
class ZoltController;
class ZoltHandling;
class ZoltMenuAnimationsControl;
class ZoltRenderManager;
class ZoltSplineTracker;
struct MovementInfo;

// Where the rest of the game finds the parts of the loaded character. Each reads none while there is no such part.
class Zolt {
public:
    using BoneTable = std::map<std::string, Ref<Object>, std::less<>>;

    // Finds the lasting holder and the tuning on it.
    static void Initialise();
    // Finds the parts of the character that now hangs below the holder.
    static void FixupZolt();
    // Forgets the character; holder, tuning and listeners stay.
    static void Clear();

    static Ref<Object> TopLevelZolt() { return Get().topLevelZolt; }
    static Ref<ZoltHandling> Handling() { return Get().handling; }
    static Ref<Object> ScoreAnchor() { return Get().scoreAnchor; }
    static Ref<Object> MeshTransform() { return Get().meshTransform; }

    static Ref<Object> Transform() { return Get().character.root; }
    static Ref<ZoltSplineTracker> Tracker() { return Get().character.tracker; }
    static Ref<ZoltController> Controller() { return Get().character.controller; }
    static Ref<ZoltMenuAnimationsControl> MenuAnimationControl() { return Get().character.menuAnimationControl; }
    static Ref<ZoltAnimationControl> AnimationControl() { return Get().character.animationControl; }
    static Ref<ZoltAudioControl> AudioControl() { return Get().character.audioControl; }
    static Ref<ZoltRenderManager> RenderManager() { return Get().character.renderManager; }
    static Ref<ParticleControllerScript> ParticleController() { return Get().character.particleController; }
    static Ref<MotionMonitor> GetMotionMonitor() { return Get().character.motionMonitor; }
    static const BoneTable& Bones() { return Get().character.bones; }
    static Ref<Object> FindBone(std::string_view name);

    // In every frame in which the runner is on the track.
    static Listeners<const MovementInfo&>& OnMovementCallback() { return Get().onMovement; }
    // After his tracker was put onto another lane.
    static Listeners<const SplineTracker&>& OnStrafeCallback() { return Get().onStrafe; }
    static void FireMovementEvent(const MovementInfo& movement) { Get().onMovement(movement); }
    static void FireStrafeEvent(const SplineTracker& newSplineTracker) { Get().onStrafe(newSplineTracker); }

    // By the boost or by a head start: every rule of the runner treats the two alike.
    static bool IsBoosting();

private:
    struct Character {
        Ref<Object> root;
        Ref<ZoltSplineTracker> tracker;
        Ref<ZoltController> controller;
        Ref<ZoltMenuAnimationsControl> menuAnimationControl;
        Ref<ZoltAnimationControl> animationControl;
        Ref<ZoltAudioControl> audioControl;
        Ref<ZoltRenderManager> renderManager;
        Ref<ParticleControllerScript> particleController;
        Ref<MotionMonitor> motionMonitor;
        BoneTable bones;
    };
    struct Registry {
        Ref<Object> topLevelZolt, scoreAnchor, meshTransform;
        Ref<ZoltHandling> handling;
        Character character;
        Listeners<const MovementInfo&> onMovement;
        Listeners<const SplineTracker&> onStrafe;
    };

    static Registry& Get() { return Shared<Registry>(); }
};
