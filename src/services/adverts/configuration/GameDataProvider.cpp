/*
 * Looks up game data by class and skips null entries; asking for the base class means that none is
 * needed, so null is returned without an error.
 */
#include "services/adverts/configuration/GameDataProvider.h"
#include "services/adverts/providers/Utility.h"

namespace Quovell::Advertisement {

REGISTER_TYPE(GameData);
REGISTER_TYPE(BannerProviderGameData);

Ref<GameData> GameDataProvider::GetGameData(const Type& type) const {
    if (IsGameDataType(type)) return {};
    for (const Ref<GameData> data : m_gameData)
        if (data && data->GetType().IsA(type)) return data;
    Utility::LogError(fmt::format("Can't find game data of type {}.", type.ShortName()));
    return {};
}

}
