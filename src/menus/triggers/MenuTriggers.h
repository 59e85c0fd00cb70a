#pragma once

#include "common/AppModes.h"
#include "core/Engine.h"
#include "core/systems/MonoSingleton.h"
#include "progress/store/StoreEntry.h"
#include "progress/store/StorePurchases.h"
#include "shell/stacks/BackButtonHandler.h"
#include <functional>
#include <string>

namespace GameServerAPI {
enum class TrackZone : int;
}
using GameServerAPI::TrackZone;

// Operations for the buttons that start, restart, resume and quit a run. Touches and the back key are blocked while a
// run is being prepared.
class MenuTriggers : public MonoSingleton<MenuTriggers>, public IBackButtonRequirement {
public:
    // Seconds until the transition curtain opens, once the runner is on the track.
    static constexpr double TransitionOutDelay = 0.3;

    bool ProcessingPurchase() const { return m_processingPurchase; }
    bool TrackResetInProgress() const { return m_trackResetInProgress; }

    void StartGame();
    void Trigger_GameOverRestartGame() { StartGame(); }
    void Trigger_RestartGame(); // starts a new run, behind the loading screen
    void Trigger_ResumeGame();
    // Generates a new track for the next run, behind the closed transition curtain.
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
    Routine StartSequence();
    Routine ResetTrack();

    // Returns false if loading has failed or the player has cancelled it. Tells the player about a failure.
    RoutineOf<bool> LoadCharacterAndContent(TrackZone zone);
    RoutineOf<bool> LoadCharacter(std::string characterID);
    RoutineOf<bool> LoadContent(std::string characterID, TrackZone zone);
    // Waits until the loader has finished. Shows a dialog if this needs a download, and returns false if the player
    // closes the dialog.
    template <class Dialog, class Loader>
    RoutineOf<bool> WatchLoad(Ref<Loader> loader, std::function<void()> showDialog);
    void OnDownloadDialogClosed() { m_downloadDialogClosed = true; }

    void Event_OnStorePurchaseStarted(const StoreEntry*) { m_processingPurchase = true; }
    void Event_OnStorePurchaseCompleted(const StoreEntry*, StorePurchases::Result) { m_processingPurchase = false; }

    bool m_processingPurchase = false, m_trackResetInProgress = false;
    bool m_downloadDialogClosed = false, m_finishedOpening = false;

    DESCRIBE(MenuTriggers, MonoSingleton<MenuTriggers>, StartGame, Trigger_GameOverRestartGame, Trigger_RestartGame,
             Trigger_ResumeGame, Trigger_TrackReset, Trigger_QuitGame, Trigger_QuitMidGame, Trigger_FillBoosters,
             DisplayAchievements)
};
