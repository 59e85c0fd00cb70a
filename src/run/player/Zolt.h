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

// Gives access to the loaded character's components. A getter returns null while its component is missing.
class Zolt {
public:
    using BoneTable = std::map<std::string, Ref<Object>, std::less<>>;

    // Finds the objects that all characters share: TopLevelZolt() and Handling().
    static void Initialise();
    // Finds the character's components. Called when another character has been loaded.
    static void FixupZolt();
    // Called when the character has been removed. Sets the character's components to null, but keeps the listeners.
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

    // These listeners are called in every frame in which the runner is on the track.
    static Listeners<const MovementInfo&>& OnMovementCallback() { return Get().onMovement; }
    // These listeners are called when the runner has been put onto another lane.
    static Listeners<const SplineTracker&>& OnStrafeCallback() { return Get().onStrafe; }
    static void FireMovementEvent(const MovementInfo& movement) { Get().onMovement(movement); }
    static void FireStrafeEvent(const SplineTracker& newSplineTracker) { Get().onStrafe(newSplineTracker); }

    // True during a boost or a head start.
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
