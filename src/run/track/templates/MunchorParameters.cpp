#include "run/track/templates/MunchorParameters.h"
#include "common/events/EventDispatch.h"
#include "run/content/ContentRequirements.h"

REGISTER_TYPE(MunchorParameters);

void MunchorParameters::OnStart() {
    EventDispatch::RegisterInterest("GameDataUpdated", this, &MunchorParameters::Event_GameDataUpdated);
}

void MunchorParameters::Event_GameDataUpdated(GameData& gameData, GameData::GameDataTypes type) {
    if (type == GameData::GameDataTypes::Server) m_gameDataMunchor = gameData.Munchor();
}

bool MunchorParameters::IsMunchorContent() {
    const Ref<ContentRequirements> content = ContentRequirements::Instance();
    return content &&
           (content->IsActiveContentSet(MunchorContentSet) || content->IsActiveContentSet(MsMunchorContentSet));
}

const GameData_Munchor* MunchorParameters::ActiveTuning() {
    return NotNull() && IsMunchorContent() ? &Instance()->m_gameDataMunchor : nullptr;
}

bool MunchorParameters::ShouldDropPowerpill() {
    const GameData_Munchor* tuning = ActiveTuning();
    return tuning && Random::Value() * 100 < tuning->powerPillDropFrequencyPercent;
}

float MunchorParameters::GetVriskFillAmount() {
    const GameData_Munchor* tuning = ActiveTuning();
    return tuning ? tuning->powerPillFillPercent / 100 : 0;
}

float MunchorParameters::GetBaseSeparationMultiplier() {
    const GameData_Munchor* tuning = ActiveTuning();
    return tuning ? tuning->powerPillBaseSeparationMultiplier : 1;
}

float MunchorParameters::GetBaseChanceMultiplier() {
    const GameData_Munchor* tuning = ActiveTuning();
    return tuning ? tuning->powerPillChanceMultiplier : 1;
}
