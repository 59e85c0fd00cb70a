#pragma once
#include "progress/missions/MissionSystem.h"

namespace engine {
class Image;
class Text;
}
class UnscaledTimeAnimation;

// Base class of the cards that show a mission. A card loads its current mission when it is activated.
class MissionCardBase : public Component {
public:
    Ref<Mission> GetMission() const { return m_mission; }
    // Called by the card's animation clips at the moment when the new content should appear.
    void Action_UpdateVisual() { UpdateDisplay(); }

protected:
    static MissionSystem& Missions() { return MissionSystem::Instance(); }

    void OnEnable() override { SetupMissionCard(); }
    virtual void SetupMissionCard() { UpdateTrackedMission(); }
    virtual void UpdateTrackedMission() { m_mission = Missions().GetMission(m_trackedSlotIndex); }
    virtual void UpdateDisplay() { UpdateContent(); }
    virtual void UpdateContent();

    int m_trackedSlotIndex = 0;
    Ref<UnscaledTimeAnimation> m_animation;
    Ref<Image> m_icon, m_progressBar;
    Ref<Text> m_progressText;

    Ref<Mission> m_mission;

    DESCRIBE(MissionCardBase, Component, m_trackedSlotIndex, m_animation, m_icon, m_progressBar, m_progressText,
             Action_UpdateVisual)
};
