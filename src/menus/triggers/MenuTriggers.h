#pragma once

#include <functional>
#include <string>

#include "common/AppModes.h"
#include "common/messages/Enumerations.h"
#include "core/Engine.h"
#include "core/systems/MonoSingleton.h"
#include "engine/text/Date.h"
#include "progress/store/StoreEntry.h"
#include "progress/store/StorePurchases.h"
#include "shell/stacks/BackButtonHandler.h"

// What the buttons call that start, restart, resume and quit a run. A start from the menus closes the curtain, loads
// what the run needs, and opens the curtain on the runner; touches and the back key are dead meanwhile. Lives in the
// interface scene.
class MenuTriggers : public MonoSingleton<MenuTriggers>, public IBackButtonRequirement {
public:
    static constexpr double TransitionOutDelay = 0.3; // from the runner's first frame on the track

    bool ProcessingPurchase() const { return m_processingPurchase; }
    bool TrackResetInProgress() const { return m_trackResetInProgress; }

    void StartGame();
    void Trigger_GameOverRestartGame() { StartGame(); }
    void Trigger_RestartGame(); // behind the loading screen
    void Trigger_ResumeGame();
    // Lays a fresh track behind the closed curtain, for the run after this one.
    void Trigger_TrackReset() { StartRoutine(ResetTrack()); }
    void Trigger_QuitGame();
    void Trigger_QuitMidGame();
    void Trigger_FillBoosters();
    void DisplayAchievements();

    bool CanProcessBackButton() override { return !AppModes::PreparingGame(); }

protected:
    void OnStart() override;

private:
    Routine PrepareGame();
    bool NeedsNewTrack(TrackZone zone) const;
    bool IsTrackOfToday() const;
    Routine StartSequence();
    Routine ResetTrack();

    // Each is false if something is missing. The player has then been told.
    RoutineOf<bool> LoadCharacterAndContent(TrackZone zone);
    RoutineOf<bool> LoadCharacter(std::string characterID);
    RoutineOf<bool> LoadContent(std::string characterID, TrackZone zone);
    // False if the player has closed the dialog.
    template <class Dialog, class Loader>
    RoutineOf<bool> WatchLoad(Ref<Loader> loader, std::function<void()> showDialog);
    void OnDownloadDialogClosed() { m_downloadDialogClosed = true; }

    void Event_ResetTrackState();
    void Event_OnStorePurchaseStarted(const StoreEntry*) { m_processingPurchase = true; }
    void Event_OnStorePurchaseCompleted(const StoreEntry*, StorePurchases::Result) { m_processingPurchase = false; }

    DateTime m_trackMadeUtc;
    bool m_processingPurchase = false, m_trackResetInProgress = false;
    bool m_downloadDialogClosed = false, m_finishedOpening = false;

    DESCRIBE(MenuTriggers, MonoSingleton<MenuTriggers>, StartGame, Trigger_GameOverRestartGame, Trigger_RestartGame,
             Trigger_ResumeGame, Trigger_TrackReset, Trigger_QuitGame, Trigger_QuitMidGame, Trigger_FillBoosters,
             DisplayAchievements)
};
