#pragma once
#include "core/systems/MonoSingleton.h"

class ActiveProperties;
class OverlayFTUE;

ENUMERATION(FTUEPhase, INVALID = -1, FirstBuild, PlayedAfterFirstBuild, PressBackInBuilder, FirstPostTutorialRun,
            BuilderDialogShow, COUNT)

// The one-off steps by which a new player is led through the menus after the tutorial: which are complete, and which
// one is active. The screens concerned drive them. Lives in the global scene; without it every phase is complete.
class FTUEManager : public MonoSingleton<FTUEManager> {
public:
    static constexpr std::string_view PropertyStoreID = "FTUE";

    static bool Initialised() { return NotNull() && Instance()->m_initialised; } // the save has been read
    // Most extras of the menus wait for this.
    static bool AllowNormalGameplay() { return IsPhaseComplete(FTUEPhase::FirstPostTutorialRun); }
    static bool IsTrackTutorialComplete();

    static bool IsPhaseComplete(FTUEPhase phase) {
        return IsNull() || Instance()->m_ftueData.m_completedPhase.at(int(phase)) > 0;
    }
    static bool IsPhaseActive(FTUEPhase phase) { return ActivePhase() == phase; }
    static bool AnyPhaseActive() { return ActivePhase() != FTUEPhase::INVALID; }

    static void ActivatePhase(FTUEPhase phase); // in the place of any other
    static void DeactivatePhase(FTUEPhase phase);
    static void MarkPhaseComplete(FTUEPhase phase, bool performSave);
    static void QZMarkPhaseComplete(FTUEPhase phase, bool performSave); // without an event; the active phase stays

    // Points at an element of a screen. The delay is real time, the rotation degrees; the blocker keeps touches from
    // all else.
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
