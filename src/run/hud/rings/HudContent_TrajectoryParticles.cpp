#include "run/hud/rings/HudContent_TrajectoryParticles.h"
#include "common/AppModes.h"
#include "common/events/EventDispatch.h"
#include "engine/graphics/Camera.h"
#include "engine/ui/Image.h"
#include "engine/ui/Rectangle.h"
#include "run/hud/display/HudDisplay.h"
#include "run/player/Zolt.h"
#include "shell/stacks/OverlaySystem.h"

REGISTER_TYPE(HudContent_TrajectoryParticles);

namespace {

constexpr float degreesBetweenCopies = 140;

}

void HudContent_TrajectoryParticles::OnStart() {
    using Self = HudContent_TrajectoryParticles;
    const auto listen = [this](EventName name, auto handler) { EventDispatch::RegisterInterest(name, this, handler); };
    listen("PrepareHudNewGame", &Self::Event_PrepareHudNewGame);
    listen("PauseGameState", &Self::Event_PauseGameState);
    listen("OnZoltDeath", &Self::Event_OnZoltDeath);
    listen("OnZoltResurrection", &Self::Event_OnZoltResurrection);

    m_itemsPool.resize(m_poolSize);
    for (int i = 0; i < m_poolSize; ++i) {
        Image& image = i == 0 ? *m_sourceObject : CopyOf(*m_sourceObject, m_sourceObject->GetObject().Parent());
        if (i > 0) image.GetObject().SetLocalRotation(FromEuler(0, 0, degreesBetweenCopies * float(i - 1)));
        image.GetObject().SetActive(false);
        m_itemsPool[i].m_image = image;
    }
}

Ref<Object> HudContent_TrajectoryParticles::Target() const {
    if (m_targetObject) return m_targetObject;
    const Ref<OverlayRoot> overlay = OverlaySystem::Instance().FindOverlayRoot(m_referenceOverlayID);
    return overlay ? overlay->GetNamedReference(m_referenceObjectID) : nullptr;
}

void HudContent_TrajectoryParticles::OnUpdate() {
    if (!AppModes::InGame() || !HudDisplay::DisplayHud()) return;
    CheckItemsToRelease();
    if (m_itemsToRelease > 0) ReleaseDueItems();
    const Ref<Object> target = m_flying > 0 ? Target() : nullptr;
    if (!target) return;
    for (PoolEntry& entry : m_itemsPool)
        if (!entry.m_free) Move(entry, *target);
}

void HudContent_TrajectoryParticles::ReleaseDueItems() {
    const int waiting = FloorToInt(m_itemsToRelease);
    m_itemsToRelease = std::max(m_itemsToRelease - m_bankingSpeed * Clock::FrameTime(), 0.0f);
    const Ref<Object> bone = Zolt::FindBone(m_boneID), target = Target();
    if (!bone || !target || !Camera::Main()) return;
    for (int due = waiting - FloorToInt(m_itemsToRelease); due > 0; --due) {
        m_currentEntry = (m_currentEntry + 1) % m_itemsPool.size();
        Launch(m_itemsPool[m_currentEntry], *bone, *target);
    }
}

// Lets the image of `entry` fly from `bone`, a part of the runner's body, to `target`, an element of the HUD.
void HudContent_TrajectoryParticles::Launch(PoolEntry& entry, const Object& bone, const Object& target) {
    if (std::exchange(entry.m_free, false)) ++m_flying;
    entry.m_timeTravelling = 0;
    entry.m_origin = Vector3(Rectangle::Of(*this).ScreenToLocal(Camera::Main()->WorldToScreen(bone.Position())), 0);
    entry.m_destiny = GetObject().ToLocal(target.Position());
    BuildTrajectory(entry);
    entry.m_image->SetEnabled(true);
    entry.m_image->GetObject().SetActive(true);
}

void HudContent_TrajectoryParticles::Move(PoolEntry& entry, const Object& target) {
    if (const Vector3 destiny = GetObject().ToLocal(target.Position()); destiny != entry.m_destiny) {
        entry.m_destiny = destiny;
        BuildTrajectory(entry);
    }
    entry.m_timeTravelling += Clock::FrameTime();
    if (entry.m_timeTravelling * m_travelSpeed >= 1) return Land(entry);

    const float theta = entry.m_speed * entry.m_timeTravelling;
    const Vector3 along(std::cos(entry.m_phi), std::sin(entry.m_phi), 0), across(-along.y, along.x, 0);
    entry.m_image->GetObject().SetLocalPosition(entry.m_center + along * (entry.m_a * std::cos(theta)) +
                                                across * (entry.m_b * std::sin(theta)));
}

void HudContent_TrajectoryParticles::Land(PoolEntry& entry) {
    entry.m_free = true;
    entry.m_image->GetObject().SetActive(false);
    --m_flying;
}

void HudContent_TrajectoryParticles::SetVisible(bool visible) {
    for (const PoolEntry& entry : m_itemsPool) entry.m_image->SetEnabled(visible);
}

void HudContent_TrajectoryParticles::Event_PrepareHudNewGame() {
    for (PoolEntry& entry : m_itemsPool)
        if (!entry.m_free) Land(entry);
    m_currentEntry = 0;
    m_itemsToRelease = 0;
}
