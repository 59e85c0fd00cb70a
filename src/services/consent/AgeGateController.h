#pragma once
#include "core/systems/MonoSingleton.h"
#include "engine/text/Date.h"

class ActiveProperties;
class GameData;
enum class GameDataTypes : int;

// Switches the AgeRestriction on or off, depending on the player's age and on the settings in GameData. Remembers when
// the player last entered an age. Lives in the global scene.
class AgeGateController : public MonoSingleton<AgeGateController> {
public:
    static constexpr std::string_view TimesTriggeredProperty = "AgeGate_NumberOfTimesTriggered";

    static int UserAge();
    static bool UserHasEnteredAValidAge();
    static void ShowAgeGateDialogNow() {} // empty: this edition asks no player for the age

    bool AgeGatingEnabled() const { return m_ageGateData && m_ageGateData->enabled; }
    bool CooldownIsActive() const; // true if the player has just entered an age and can't change it yet
    void PlayerConfirm_Age(int age, bool fromOptions);
    void SetAgeRestrictions() const;

protected:
    void OnStart() override;

private:
    struct Tuning {
        bool enabled;
        double cooldownMinutes;
    };

    void Event_OnGameDataLoaded(const ActiveProperties& properties);
    void Event_GameDataUpdated(const GameData& gameData, GameDataTypes type);
    Routine PlayerConfirm_Age_Async(bool onBoot);

    std::optional<Tuning> m_ageGateData;
    DateTime m_userTimeOfDeclaration; // in the device's local time

    DESCRIBE(AgeGateController, MonoSingleton<AgeGateController>)
};
