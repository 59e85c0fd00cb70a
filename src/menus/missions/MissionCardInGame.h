#pragma once
#include "menus/missions/MissionCardBase.h"

// The card on the pages around a run: a mission under way, a completed one, or the time until the next. A change of
// state plays a clip, and counts from that clip's call of Action_UpdateVisual; there is one change at a time.
class MissionCardInGame : public MissionCardBase {
public:
    // Only the card of the menu has the last.
    ENUMERATION(State, InProgressState, CompletedState, CooldownState, SwapMissionState)

    std::optional<State> CurrentState() const { return m_currentState; }

protected:
    void OnUpdate() override;
    void OnDisable() override;
    void SetupMissionCard() override;
    void UpdateTrackedMission() override;
    void UpdateDisplay() override;
    void UpdateContent() override;

    std::optional<State> PendingState() const { return m_pendingState; }
    void SetPendingState(State state, std::string_view clip);
    // As a count-down reads; at zero without a trusted clock, that there is no connection.
    static std::string GetTimeText(TimeSpan time, Strings format = Strings::NONE);

private:
    struct StateRoot {
        std::vector<Ref<Object>> objectsToHide, objectsToDisplay;

        DESCRIBE(StateRoot, void, objectsToHide, objectsToDisplay)
    };

    State EvaluateInitialMissionState() const;
    void UpdateRootObjects();
    void UpdateCooldownTime();

    // Authored
    Ref<Text> m_title, m_cooldownTime;
    std::vector<StateRoot> m_stateRoots; // by state

    std::optional<State> m_pendingState, m_currentState;
    std::optional<std::pair<int, bool>> m_shownCooldown; // its minutes, and whether the clock was trusted

    DESCRIBE(MissionCardInGame, MissionCardBase, m_title, m_cooldownTime, m_stateRoots)
};
