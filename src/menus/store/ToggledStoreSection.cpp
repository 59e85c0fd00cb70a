#include "menus/store/ToggledStoreSection.h"
#include "services/server/VriskServer.h"

REGISTER_TYPE(ToggledStoreSection);

void ToggledStoreSection::OnCreate() {
    EventDispatch::RegisterInterest("GameDataUpdated", this, &ToggledStoreSection::Event_GameDataUpdated);
    Event_GameDataUpdated(ProcessManager::GetSystem<VriskServer>()->GetGameData(), GameData::GameDataTypes::Server);
}

void ToggledStoreSection::Event_GameDataUpdated(const GameData& data, GameData::GameDataTypes type) {
    if (type != GameData::GameDataTypes::Server) return;
    const auto& sections = data.StoreSections();
    const auto tuning = std::ranges::find(sections, m_identifier, &GameData_StoreSection::sectionIdentifier);
    GetObject().SetActive(tuning == sections.end() || tuning->enabled);
}
