#pragma once
#include "core/systems/MonoSingleton.h"
#include "services/tuning/GameData.h"

// While the Munchor content is active, power-ups come more often and some of them are power pills.
// On the object "GameplayTemplates". Until the server's tuning has come, the defaults of its section hold.
class MunchorParameters : public MonoSingleton<MunchorParameters> {
public:
    static constexpr std::string_view MunchorContentSet = "munchor_content_set";
    static constexpr std::string_view MsMunchorContentSet = "msmunchor_content_set";

    static bool IsMunchorContent();
    static bool ShouldDropPowerpill();
    static float GetVriskFillAmount(); // the share of the boost meter that one pill fills
    static float GetBaseSeparationMultiplier();
    static float GetBaseChanceMultiplier();

protected:
    void OnStart() override;

private:
    static const GameData_Munchor* ActiveTuning(); // none outside that content
    void Event_GameDataUpdated(GameData& gameData, GameData::GameDataTypes type);

    GameData_Munchor m_gameDataMunchor;

    DESCRIBE(MunchorParameters, MonoSingleton<MunchorParameters>)
};
