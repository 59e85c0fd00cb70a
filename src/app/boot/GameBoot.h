#pragma once
#include "common/AppModes.h"

class GameData;
enum class GameDataTypes : int;

// The second half of the start-up. Waits for the player's consent, loads the save, and prepares the server and the
// adverts. AppFlow is the first half. Owned by the GameState.
class GameBoot : public Tracked {
public:
    Routine Run(Callback<void()> onSaveLoaded);

    // Waits until the server "Gatekeeper" has sent its settings and the player has entered a valid age. Then sends the
    // event "AgeConfirmed", but only once.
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
