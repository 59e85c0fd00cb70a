#pragma once
#include "core/systems/MonoSingleton.h"

class ActiveProperties;
class OverlayFTUE;

ENUMERATION(FTUEPhase, INVALID = -1, FirstBuild, PlayedAfterFirstBuild, PressBackInBuilder, FirstPostTutorialRun,
            BuilderDialogShow, COUNT)

// Guides a new player through the menus, phase by phase. Screens start and complete the phases. Lives in the global
// scene.
class FTUEManager : public MonoSingleton<FTUEManager> {
public:
    static constexpr std::string_view PropertyStoreID = "FTUE";

    static bool Initialised() { return NotNull() && Instance()->m_initialised; } // true once the save has been read
    // True after a new player's first run that isn't the tutorial. Until then, the menus hide most of their extras.
    static bool AllowNormalGameplay() { return IsPhaseComplete(FTUEPhase::FirstPostTutorialRun); }
    static bool IsTrackTutorialComplete();

    static bool IsPhaseComplete(FTUEPhase phase) {
        return IsNull() || Instance()->m_ftueData.m_completedPhase.at(int(phase)) > 0;
    }
    static bool IsPhaseActive(FTUEPhase phase) { return ActivePhase() == phase; }
    static bool AnyPhaseActive() { return ActivePhase() != FTUEPhase::INVALID; }

    static void ActivatePhase(FTUEPhase phase); // replaces the active phase
    static void DeactivatePhase(FTUEPhase phase);
    static void MarkPhaseComplete(FTUEPhase phase, bool performSave);
    // Like MarkPhaseComplete, but raises no event, and the active phase stays active.
    static void QZMarkPhaseComplete(FTUEPhase phase, bool performSave);

    // Points at an element of a screen. `visualDelay` is in real seconds, `rotation` in degrees. `enableBlocker` blocks
    // touches on everything else.
    static void EnableHighlight(Ref<Object> target, float visualDelay, bool enableSpotlight, bool enablePointer,
                                bool enableBlocker, float rotation);
    static void DisableHighlight();
    static bool HighlightActive();
    void Init(Ref<OverlayFTUE> overlay) { m_overlayFTUE = overlay; }

protected:
    void OnCreate() override;

private:
    struct FTUEData {
        std::vector<int> m_completedPhase = std::vector<int>(int(FTUEPhase::COUNT));

        DESCRIBE(FTUEData, void, m_completedPhase)
    };

    static FTUEPhase ActivePhase() { return NotNull() ? Instance()->m_activePhase : FTUEPhase::INVALID; }
    static Ref<OverlayFTUE> Overlay() { return NotNull() ? Instance()->m_overlayFTUE : nullptr; }

    void Event_OnGameDataLoaded(const ActiveProperties& properties);
    void Event_OnGameDataSaveRequest();

    FTUEData m_ftueData;
    FTUEPhase m_activePhase = FTUEPhase::INVALID;
    Ref<OverlayFTUE> m_overlayFTUE;
    bool m_initialised = false;

    DESCRIBE(FTUEManager, MonoSingleton<FTUEManager>)
};
