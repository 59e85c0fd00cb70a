/*
 * Runs the screen above a spring: stores the spring's type, destination and flags, shows a
 * matching picture from a sheet of tiles, and bobs. Place must come before PlaceOnSpring, because
 * it records the lane that decides the sideways offset.
 */
#include "run/track/objects/SpringTV.h"
#include "common/events/EventDispatch.h"
#include "engine/graphics/assets/Material.h"
#include "run/bosses/BossState.h"
#include "run/content/BossContentManager.h"
#include "run/track/generation/TrackGenerator.h"
#include "run/track/objects/Spring.h"
#include "run/track/zones/ZoneInfo.h"

REGISTER_TYPE(SpringTV);

namespace {

constexpr Vector2 tileSize{1.0f / SpringTV::sheetColumns, 1.0f / SpringTV::sheetRows};

}

void SpringTV::OnCreate() {
    SpawnableObject::OnCreate();
    // One tile fills the screen; ShowTVType chooses the tile by moving the offset.
    m_tvScreen->OwnMaterial().SetTextureScale(mainTextureProperty, tileSize);
}

void SpringTV::OnEnable() {
    EventDispatch::RegisterInterest("OnContentSetLoaded", this, &SpringTV::Event_OnContentSetLoaded);
}

void SpringTV::OnDisable() { EventDispatch::UnregisterInterest("OnContentSetLoaded", this); }

void SpringTV::Place(OnEvent onDestroy, Ref<Track> track, Ref<Spline> spline) {
    SpawnableObject::Place(onDestroy, track, spline);
    m_currentLane = track->GetLaneOfSpline(spline);
}

void SpringTV::PlaceOnSpring(Spring& spring, Type icon, Type logic, int destination, CreateFlags createFlags) {
    // Sets the parent first, because the local positions below and in OnUpdate are relative to it.
    spring.SetTV(*this);
    PlaceForLane(m_currentLane);
    m_destination = destination;
    m_type = logic;
    m_createFlags = createFlags;
    // The picture comes from `icon`, while m_type keeps `logic`, so the screen can show something
    // other than the spring's real type.
    ShowTVType(icon, destination);

    m_bobTimer = Random::Value() * BobPeriod();
    m_bobSpeed = Random::Range(0.85f, 1.15f);
}

void SpringTV::PlaceForLane(Track::Lane lane) {
    // A lane one below Middle gives 1 and shifts by +m_sideLaneOffset, one above gives -1, and
    // Middle gives 0.
    const int towardsMiddle = int(Track::Lane::Middle) - int(lane);
    m_bobOrigin = Direction::right * (m_sideLaneOffset * float(towardsMiddle));
    GetObject().SetLocalPosition(m_bobOrigin);
}

void SpringTV::OnUpdate() {
    if (BobPeriod() <= 0) return;
    m_bobTimer = std::fmod(m_bobTimer + Clock::FrameTime() * m_bobSpeed, BobPeriod());
    GetObject().SetLocalPosition(m_bobOrigin + Direction::up * m_verticalBob.Evaluate(m_bobTimer));
}

void SpringTV::ShowTVType(Type type, int destination) {
    if (type == Type::SetPiece) {
        ShowTVType(4, 1);
    } else if (type == Type::Random) {
        ShowTVType(3, 2);
    } else if (type == Type::Boss) {
        // A negative index leaves the previous picture on the screen.
        if (const int picture = BossContentManager::GetTVType(BossState::NextBossName()); picture >= 0)
            ShowTVType(picture);
    } else if (type == Type::ZoneChange) {
        const auto* zone = TrackGenerator::Instance()->Database().GetZoneInfo(TrackZone(destination));
        if (zone) ShowTVType(zone->tvOffsetU, zone->tvOffsetV);
    }
}

void SpringTV::ShowTVType(int column, int row) {
    // Column 4 and row 1 give the offset (4 / sheetColumns, 1 / sheetRows).
    m_tvScreen->OwnMaterial().SetTextureOffset(mainTextureProperty, Vector2(column, row) * tileSize);
}
