#pragma once
#include "run/lanes/Track.h"
#include "run/track/objects/SpawnableObject.h"
#include "run/track/objects/SpringType.h"

class Spring;

// The TV that floats above a spring. Stores where the spring leads, and shows a picture of the destination.
class SpringTV : public SpawnableObject {
public:
    using Type = SpringType;
    FLAG_ENUMERATION(CreateFlags, None = 0, BossBattle = 1)
    static constexpr int sheetColumns = 5, sheetRows = 3;

    int SpringDestination() const { return m_destination; } // a zone index
    Type SpringType() const { return m_type; }
    CreateFlags SpringCreateFlags() const { return m_createFlags; }

    void Place(OnEvent onDestroy, Ref<Track> track, Ref<Spline> spline) override;
    // Attaches this TV to a spring. `icon` selects the picture, for example Random for a surprise. `logic` is the real
    // type of the next track, for example Boss. `destination` is the index of the next track's zone.
    void PlaceOnSpring(Spring& spring, Type icon, Type logic, int destination, CreateFlags createFlags);
    // If the spring is in an outer lane, moves the TV sideways by m_sideLaneOffset: towards the middle lane, or
    // outwards if the offset is negative.
    void PlaceForLane(Track::Lane lane);

    void ShowTVType(Type type, int destination);
    void ShowTVType(int column, int row);
    void ShowTVType(int index) { ShowTVType(index % sheetColumns, index / sheetColumns); }

protected:
    void OnCreate() override;
    void OnEnable() override;
    void OnUpdate() override;
    void OnDisable() override;

private:
    float BobPeriod() const { return m_verticalBob.EndTime(); }
    // Updates the picture on the TV, because the old picture may show a boss that isn't in the new content set. A
    // surprise now shows its real type.
    void Event_OnContentSetLoaded() { ShowTVType(m_type, m_destination); }

    float m_sideLaneOffset = 1.2f;
    Ref<Renderer> m_tvScreen;
    Curve m_verticalBob;

    Track::Lane m_currentLane = Track::Lane::Left;
    int m_destination = 0;
    Type m_type = Type::SetPiece;
    CreateFlags m_createFlags = CreateFlags::None;

    Vector3 m_bobOrigin;
    float m_bobTimer = 0, m_bobSpeed = 0;

    DESCRIBE(SpringTV, SpawnableObject, m_sideLaneOffset, m_tvScreen, m_verticalBob)
};
