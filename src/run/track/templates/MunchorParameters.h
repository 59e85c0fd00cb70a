#pragma once
#include "core/systems/MonoSingleton.h"
#include "services/tuning/GameData.h"

// Settings for power-ups and power pills while the Munchor content is active. Has default values until the server's
// tuning data arrives. Lives on the object "GameplayTemplates".
class MunchorParameters : public MonoSingleton<MunchorParameters> {
public:
    static constexpr std::string_view MunchorContentSet = "munchor_content_set";
    static constexpr std::string_view MsMunchorContentSet = "msmunchor_content_set";

    static bool IsMunchorContent();
    static bool ShouldDropPowerpill();
    static float GetVriskFillAmount(); // fraction of the boost meter that one power pill fills
    static float GetBaseSeparationMultiplier();
    static float GetBaseChanceMultiplier();

protected:
    void OnStart() override;

private:
    static const GameData_Munchor* ActiveTuning(); // null unless the Munchor content is active
    void Event_GameDataUpdated(GameData& gameData, GameData::GameDataTypes type);

    GameData_Munchor m_gameDataMunchor;

    DESCRIBE(MunchorParameters, MonoSingleton<MunchorParameters>)
};
