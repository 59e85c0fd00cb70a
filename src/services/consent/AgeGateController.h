#pragma once
#include "core/systems/MonoSingleton.h"
#include "engine/text/Date.h"

class ActiveProperties;
class GameData;
enum class GameDataTypes : int;

// Turns the access flow's verdict and the tuning's age gate into the status of the AgeRestriction, and remembers when
// the player last told his age. Lives in the global scene.
class AgeGateController : public MonoSingleton<AgeGateController> {
public:
    static constexpr std::string_view TimesTriggeredProperty = "AgeGate_NumberOfTimesTriggered";

    static int UserAge();
    static bool UserHasEnteredAValidAge();
    static void ShowAgeGateDialogNow(); // from the options

    bool AgeGatingEnabled() const { return m_ageGateData && m_ageGateData->enabled; }
    bool CooldownIsActive() const; // the age may not be told again yet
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
    DateTime m_userTimeOfDeclaration; // by the device's local clock

    DESCRIBE(AgeGateController, MonoSingleton<AgeGateController>)
};
