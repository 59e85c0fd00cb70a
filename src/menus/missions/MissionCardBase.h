#pragma once
#include "progress/missions/MissionSystem.h"

namespace engine {
class Image;
class Text;
}
class UnscaledTimeAnimation;

// The view of one mission slot. It takes the slot's mission when it is enabled, so it is authored inactive; its clips
// call Action_UpdateVisual at the moment at which a change may be seen.
class MissionCardBase : public Component {
public:
    Ref<Mission> GetMission() const { return m_mission; }
    void Action_UpdateVisual() { UpdateDisplay(); }

protected:
    static MissionSystem& Missions() { return MissionSystem::Instance(); }

    void OnEnable() override { SetupMissionCard(); }
    virtual void SetupMissionCard() { UpdateTrackedMission(); }
    virtual void UpdateTrackedMission() { m_mission = Missions().GetMission(m_trackedSlotIndex); }
    virtual void UpdateDisplay() { UpdateContent(); }
    virtual void UpdateContent();

    // Authored
    int m_trackedSlotIndex = 0;
    Ref<UnscaledTimeAnimation> m_animation;
    Ref<Image> m_icon, m_progressBar;
    Ref<Text> m_progressText;

    Ref<Mission> m_mission;

    DESCRIBE(MissionCardBase, Component, m_trackedSlotIndex, m_animation, m_icon, m_progressBar, m_progressText,
             Action_UpdateVisual)
};
