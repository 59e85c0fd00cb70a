#pragma once
#include "common/AppModes.h"

class GameData;
enum class GameDataTypes : int;

// The second half of the boot. AppFlow has loaded the game's scenes; now follow the player's consent, the save, the
// server and the adverts, all behind the loading screen of the first reset. The GameState owns it.
class GameBoot : public Tracked {
public:
    Routine Run(Callback<void()> onSaveLoaded);

    // Waits for the gatekeeper's settings and a valid age, and raises "AgeConfirmed" once.
    Routine ConfirmAge();
    bool IsAgeConfirmed() const { return m_isAgeConfirmed; }

private:
    Routine InitialiseServer();

    void Event_LegalAccessGranted() { m_legalAccessGranted = true; }
    void Event_GameDataUpdated(const GameData&, GameDataTypes typeUpdated);
    void Event_ResetGameState(AppMode) { m_hasReloaded = true; }

    bool m_legalAccessGranted = false, m_gameDataGatekeeperReady = false;
    bool m_hasReloaded = false, m_isAgeConfirmed = false;
};
