#pragma once

// Rewards, upgrades and building tasks that wait for the player. The main menu shows them on its buttons.
namespace WaitingTasks {

int BuildablePins(); // number of things that the player can build in the selected zone; ignores their price
int CharacterUpgrades();
bool CanUnlockCharacter(); // with the cards that the player has
bool HasReward();          // true if the player can spin the wheel of fortune, or collect a mission's reward
bool HasHappinessReward();

}
