#include "run/player/WorldContainers.h"
#include "run/lanes/WorldCollector.h"
#include "run/track/generation/TrackGenerator.h"

namespace {

void Gather(Object& container, const auto& objects) {
    for (const Ref<Object>& object : objects)
        if (object && object->Parent() != container) object->SetParent(container);
}

}

void WorldContainers::CreateWorldTransform() {
    if (!m_world) m_world = Object::Make(std::string(rootObjectName));
    SetHeight(0);
    m_world->DetachChildren();
    Gather(*m_world, WorldCollector::FindAllMovableObjects());
}

void WorldContainers::EnsureYOnlyWorld() {
    if (m_yOnlyWorld) return;
    m_yOnlyWorld = Object::Make(std::string(yOnlyRootObjectName));
    Gather(*m_yOnlyWorld, WorldCollector::FindAllMovableOnlyInYObjects());
}

void WorldContainers::AdoptNewObjects() {
    if (WorldCollector::IsRescanRequired()) Gather(*m_world, WorldCollector::FindAllWhitelistedObjects());
}

void WorldContainers::SetHeight(float height) { m_world->SetPosition({0, height, 0}); }

void WorldContainers::TurnTrack(float heading) {
    Object& track = TrackGenerator::Instance()->GetObject();
    if (!m_gameStartTrackRotation) m_gameStartTrackRotation = track.Rotation();
    track.SetRotation(FromEuler(0, heading, 0) * *m_gameStartTrackRotation);
}

void WorldContainers::Follow(Vector3 runnerPosition) {
    if (m_yOnlyWorld) m_yOnlyWorld->SetPosition({runnerPosition.x, 0, runnerPosition.z});
}
