#pragma once
#include "menus/missions/MissionCardBase.h"

// The mission card on the pause page and the revive page. Shows a current mission, a completed one, or the time until
// the next.
class MissionCardInGame : public MissionCardBase {
public:
    // Only MissionCardFrontEnd uses SwapMissionState.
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
    // Returns the time as text. If `time` is zero and no server has confirmed the current time, returns a message that
    // there is no internet connection.
    static std::string GetTimeText(TimeSpan time, Strings format = Strings::NONE);

private:
    struct StateRoot {
        std::vector<Ref<Object>> objectsToHide, objectsToDisplay;

        DESCRIBE(StateRoot, void, objectsToHide, objectsToDisplay)
    };

    State EvaluateInitialMissionState() const;
    void UpdateRootObjects();
    void UpdateCooldownTime();

    Ref<Text> m_title, m_cooldownTime;
    std::vector<StateRoot> m_stateRoots; // indexed by State

    std::optional<State> m_pendingState, m_currentState;
    // The minutes until the next mission, and the result of TimeValidation::TrustedTime(). The text of m_cooldownTime
    // is only updated when they change.
    std::optional<std::pair<int, bool>> m_shownCooldown;

    DESCRIBE(MissionCardInGame, MissionCardBase, m_title, m_cooldownTime, m_stateRoots)
};
