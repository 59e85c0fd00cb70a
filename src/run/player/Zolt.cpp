#include "run/player/Zolt.h"
#include "core/maths/Utils.h"
#include "engine/base/StartupTask.h"
#include "progress/characters/CharacterContentManager.h"
#include "run/player/ZoltHandling.h"
#include "run/player/ZoltSplineTracker.h"
#include "run/player/input/ZoltController.h"
#include "run/player/looks/MotionMonitor.h"
#include "run/player/looks/ParticleControllerScript.h"
#include "run/player/looks/ZoltAnimationControl.h"
#include "run/player/looks/ZoltAudioControl.h"
#include "run/player/looks/ZoltMenuAnimationsControl.h"
#include "run/player/looks/ZoltRenderManager.h"
#include "run/powerups/monitors/RushMonitor.h"

namespace {

const StartupTask listen(StartupTask::BeforeFirstScene, [] {
    CharacterContentManager::OnScene().onPlaced.Add(&Zolt::FixupZolt);
    CharacterContentManager::OnScene().onRemoved.Add(&Zolt::Clear);
});

// If two bones have the same name, the first is kept.
Zolt::BoneTable GatherBones(Ref<Object> mesh) {
    Zolt::BoneTable bones;
    if (const Ref<Object> root = mesh ? Utils::FindTagInChildren(*mesh, "BoneRoot") : nullptr)
        root->Walk(Include::Inactive, [&](Object& bone) { return bones.try_emplace(bone.Name(), bone), true; });
    return bones;
}

}

void Zolt::Initialise() {
    Registry& registry = Get();
    if (!registry.topLevelZolt) registry.topLevelZolt = Scene::FindByTag("TopLevelZolt");
    if (registry.topLevelZolt) registry.handling = registry.topLevelZolt->FindBelow<ZoltHandling>(Include::Inactive);
}

void Zolt::FixupZolt() {
    Registry& registry = Get();
    const Object& holder = *registry.topLevelZolt;
    registry.scoreAnchor = Utils::FindTagInChildren(holder, "ZoltScoreAnchor");
    if (registry.scoreAnchor) registry.scoreAnchor->SetActive(false);
    registry.meshTransform = Utils::FindTagInChildren(holder, "CharacterMesh");

    using Utils::GetComponentInChildren;
    registry.character = {.root = Utils::FindTagInChildren(holder, "CharacterImportRoot"),
                          .tracker = GetComponentInChildren<ZoltSplineTracker>(holder),
                          .controller = GetComponentInChildren<ZoltController>(holder),
                          .menuAnimationControl = GetComponentInChildren<ZoltMenuAnimationsControl>(holder),
                          .animationControl = GetComponentInChildren<ZoltAnimationControl>(holder),
                          .audioControl = GetComponentInChildren<ZoltAudioControl>(holder),
                          .renderManager = GetComponentInChildren<ZoltRenderManager>(holder),
                          .particleController = GetComponentInChildren<ParticleControllerScript>(holder),
                          .motionMonitor = GetComponentInChildren<MotionMonitor>(holder),
                          .bones = GatherBones(registry.meshTransform)};
}

void Zolt::Clear() { Get().character = {}; }

Ref<Object> Zolt::FindBone(std::string_view name) {
    const auto bone = Bones().find(name);
    return bone == Bones().end() ? nullptr : bone->second;
}

bool Zolt::IsBoosting() { return RushMonitor::IsRushing(); }
