#pragma once

// What the player could do at home now. The main menu shows it on its buttons.
namespace WaitingTasks {

int BuildablePins(); // on the sites of all zones
int CharacterUpgrades();
bool CanUnlockCharacter(); // with the cards in hand
bool HasReward();          // a spin of the wheel, or a mission to collect
bool HasHappinessReward();

}
