#pragma once
#include "run/lanes/Track.h"
#include "run/track/objects/SpawnableObject.h"
#include "run/track/objects/SpringType.h"

class Spring;

// The screen that floats above a spring. It knows where the spring leads, and shows it as one tile of a picture sheet.
class SpringTV : public SpawnableObject {
public:
    using Type = SpringType;
    FLAG_ENUMERATION(CreateFlags, None = 0, BossBattle = 1)
    static constexpr int sheetColumns = 5, sheetRows = 3;

    int SpringDestination() const { return m_destination; } // a zone
    Type SpringType() const { return m_type; }
    CreateFlags SpringCreateFlags() const { return m_createFlags; }

    void Place(OnEvent onDestroy, Ref<Track> track, Ref<Spline> spline) override;
    // Icon and logic differ for a spring that keeps its way a secret.
    void PlaceOnSpring(Spring& spring, Type icon, Type logic, int destination, CreateFlags createFlags);
    // Beside the spring, leaning towards the middle of the track.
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
    void Event_OnContentSetLoaded() { ShowTVType(m_icon, m_destination); } // now the next boss's picture is known

    float m_sideLaneOffset = 1.2f;
    Ref<Renderer> m_tvScreen;
    Curve m_verticalBob;

    Track::Lane m_currentLane = Track::Lane::Left;
    int m_destination = 0;
    Type m_icon = Type::SetPiece, m_type = Type::SetPiece;
    CreateFlags m_createFlags = CreateFlags::None;

    Vector3 m_bobOrigin;
    float m_bobTimer = 0, m_bobSpeed = 0;

    DESCRIBE(SpringTV, SpawnableObject, m_sideLaneOffset, m_tvScreen, m_verticalBob)
};
